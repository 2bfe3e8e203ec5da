import type { MessageRecord } from '#/core/records/messages';
import type { Unsent } from './stored';
import type { PickedFile } from './types';

/** A message on its way to the server, or one that didn't get there. */
export interface PendingMessage {
  /** Unique for as long as the app runs, across all places. */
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

/** A pending message with what only the outbox knows. */
export interface Outgoing {
  row: PendingMessage;
  picked: readonly PickedFile[];
  /**
   * The message was left by an earlier run of the app. It isn't shown. Unless it arrived, its text goes back
   * to the box, and the person is told of its files.
   */
  leftBehind: boolean;
  /**
   * The server may have this text, in a message newer than this time: a call is under way, or got no answer.
   * Null while the server surely hasn't.
   */
  after: string | null;
  calling: boolean;
  /** The server was asked since the last call, and didn't have the message. */
  missing: boolean;
  /** Messages that read the same and are known to be others. */
  others: string[];
  /** Ends when all that is under way for this message has ended. */
  turn: Promise<void>;
}

export function newOutgoing(row: PendingMessage): Outgoing {
  return {
    row,
    picked: [],
    leftBehind: false,
    after: null,
    calling: false,
    missing: false,
    others: [],
    turn: Promise.resolve(),
  };
}

export function leftBehind({ text, files = [], after, others = [] }: Unsent): Outgoing {
  const row: PendingMessage = { id: '', body: text, fileNames: files, parentId: null, status: 'failed' };
  return { ...newOutgoing(row), leftBehind: true, after: after ?? null, others };
}

export function storedAs({ row, after, others }: Outgoing): Unsent {
  const unsent = { text: row.body, files: row.fileNames };
  return after === null ? unsent : { ...unsent, after, others };
}

/** Whether the last call got no answer, and the server hasn't been asked for the message since. */
export function isUnclear({ row, after, missing }: Outgoing): boolean {
  return row.status === 'failed' && after !== null && !missing;
}

export function sayTheSame({ row: a }: Outgoing, { row: b }: Outgoing): boolean {
  return a.body.trim() === b.body.trim() && sameNames(a.fileNames, b.fileNames);
}

/** Whether a text can have become that message. */
export function mayBe({ row, after, others }: Outgoing, message: MessageRecord): boolean {
  return (
    after !== null &&
    message.createdAt > after &&
    message.body.trim() === row.body.trim() &&
    sameNames(
      (message.attachments ?? []).map(({ name }) => name),
      row.fileNames,
    ) &&
    !others.includes(message.id)
  );
}

/**
 * Tells which message each text has become, as far as that can be told. Of texts that say the same the one that is
 * being sent gets the newest message, and then the one that was sent last: it has the fewest to choose from.
 */
export function matchUp(texts: readonly Outgoing[], messages: MessageRecord[]): Map<Outgoing, MessageRecord> {
  const matched = new Map<Outgoing, MessageRecord>();
  for (const message of messages.sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1))) {
    const same = texts.filter((text) => !matched.has(text) && mayBe(text, message));
    const last = same.sort((a, b) => ((a.after ?? '') < (b.after ?? '') ? 1 : -1))[0];
    const text = same.find(({ calling }) => calling) ?? last;
    if (text) matched.set(text, message);
  }
  return matched;
}

function sameNames(a: string[], b: string[]): boolean {
  return a.length === b.length && [...a].sort().join('\n') === [...b].sort().join('\n');
}
