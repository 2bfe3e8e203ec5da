export type StatusArgs =
  | { clear: true }
  | {
      clear: false;
      /** An emoji or ":name:"; empty for none. */
      emoji: string;
      text: string;
      until?: Date;
    };

export interface AwayArgs {
  until: Date;
  /** May be empty. */
  note: string;
}

export type DndArgs = { off: true } | { off: false; until: Date };
