import type { PollDraft } from '#/core/records/polls';
import type { SlashCommand, SlashContext } from './slash/types';

/** Somebody whom a message can mention. */
export interface Mentionable {
  id: string;
  name: string;
  handle: string;
  kind: 'human' | 'agent';
  /** People only. */
  photo?: string | null;
  /** Agents only. */
  purpose?: string | null;
  /** Agents only: its computer can't be reached. */
  offline?: boolean;
}

/** The agent that answers in a room when nobody is mentioned. */
export interface Answers {
  name: string;
  handle: string;
  /** Why it won't answer the person. */
  note?: string;
}

/** Whom a message can mention, in the order in which they are offered. */
export interface Mentionables {
  agents: Mentionable[];
  /** The first people with this part of a handle or name. They may be thousands: only "@" asks for them. */
  findPeople: (part: string, most: number) => Mentionable[];
}

/** Why nothing can be attached where the workspace keeps no files. */
export const NO_FILE_STORAGE = "File storage isn't set up. Ask a workspace owner.";

/** A part of the text, in UTF-16 units; empty at a cursor. */
export interface Selection {
  start: number;
  end: number;
}

/** What the composer needs to offer slash commands and to run them instead of sending them. */
export interface SlashHost {
  commands: readonly SlashCommand[];
  context: SlashContext;
  run(text: string, hooks: SlashHooks): Promise<SlashOutcome>;
  /** Null where polls can't be made. */
  polls: { where: string; post(draft: PollDraft): Promise<void> } | null;
}

export type PollStart = Pick<PollDraft, 'question' | 'options'>;

/** How a command opens what belongs to the composer and its screen. */
export interface SlashHooks {
  attach(): void;
  clip(video: boolean): void;
  search(query: string): void;
  poll(start?: PollStart): void;
}

type NextOutcome = Promise<SlashOutcome>;

/** What a command answers. Choosing and confirming lead on to the next answer. */
export type SlashOutcome =
  | { kind: 'done' }
  | { kind: 'error'; message: string; sendAsText?: string }
  | {
      kind: 'pick';
      title: string;
      note?: string;
      options: { id: string; label: string; detail?: string; agent?: boolean }[];
      choose(id: string): NextOutcome;
    }
  | { kind: 'confirm'; text: string; action: string; confirm(): NextOutcome }
  | { kind: 'preview'; where: string; body: string; note?: string; action: string; confirm(): NextOutcome }
  | PrivateAnswer
  | { kind: 'result'; title: string; text: string; insertable: boolean; icon?: string }
  | { kind: 'help'; query: string };

/** The answers that are shown until the person is done with them. */
export type ShownOutcome = Exclude<SlashOutcome, { kind: 'done' | 'await' }>;

/** What an agent works on for the person alone. */
export interface PrivateAnswer {
  kind: 'await';
  /** The run's private result will be the answer. */
  runId: string;
  title: string;
  /** "insert": the answer goes into the message box by itself. */
  mode: 'show' | 'insert';
  /** The title of the shown answer. */
  done: string;
  insertable: boolean;
}
