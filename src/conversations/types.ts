import type { MessageRecord } from '#/core/records/messages';

/** A message on its way to the server, or one that didn't get there. */
export interface PendingMessage {
  /** Unique for as long as the app runs, across all screens. */
  id: string;
  body: string;
  fileNames: string[];
  /** The thread's root; null at the top level. */
  parentId: string | null;
  status: 'sending' | 'failed';
  /** From 0 to 1 while files of the phone go up; absent when there are none. */
  progress?: number;
  /** Why it failed. */
  error?: string;
}

/** One row of a message list. Its key is unique there and stays with it from one list to the next. */
export type ListRow = { key: string } & (
  | { kind: 'day'; label: string }
  | { kind: 'system'; message: MessageRecord }
  | { kind: 'message'; message: MessageRecord; grouped: boolean }
  | { kind: 'replies'; count: number }
  | { kind: 'pending'; pending: PendingMessage }
);
