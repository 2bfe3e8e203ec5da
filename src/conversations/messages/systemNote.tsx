export interface SystemNoteProps {
  /** Who brought the agent in or removed it. */
  actor: string;
  agent: string;
  left?: boolean;
  time: string;
  /** What the agent may read, in words. */
  scope?: string;
  /** The conversation is a room. */
  room?: boolean;
}

/** An agent was brought into a conversation or removed from it. */
export function SystemNote(_: SystemNoteProps) {
  return null;
}
