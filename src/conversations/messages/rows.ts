import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { dayLabel } from '#/core/text/format';
import type { ListRow, PendingMessage } from '../types';

/** How soon a message must follow the one above it to stand under the same author line. */
const GROUP_WINDOW_MS = 300_000;

export interface RowOptions {
  /** The main list of a room or a direct message. */
  inRoom?: boolean;
  /** The list of a private agent chat, whose messages carry run tickets. */
  tickets?: boolean;
  /** The messages are a thread: its root, then its replies. */
  thread?: boolean;
  runs: ReadonlyMap<string, Run>;
  /** Messages on their way from this place, oldest first. */
  pending?: readonly PendingMessage[];
  /** What day labels are reckoned against. */
  now?: Date;
}

/** The rows of a message list, from top to bottom. `messages` are oldest first. */
export function buildRows(messages: readonly MessageRecord[], options: RowOptions): ListRow[] {
  const { inRoom = false, tickets = false, thread = false, runs, pending = [], now = new Date() } = options;
  const busyRoots = inRoom || tickets ? rootsOfUnfinishedRuns(runs) : NONE;
  const rows: ListRow[] = [];
  let above: MessageRecord | null = null;
  let lastDay = '';

  for (const [index, message] of messages.entries()) {
    const day = dayLabel(message.createdAt, now);
    if (day !== lastDay) {
      rows.push({ kind: 'day', key: `day-${`${message.createdAt}`.slice(0, 10)}-${message.id}`, label: day });
      lastDay = day;
      above = null;
    }
    if (message.kind === 'system') {
      rows.push({ kind: 'system', key: message.id, message });
      above = null;
      continue;
    }
    const closed = above !== null && (busyRoots.has(above.id) || (inRoom && (above.replyCount ?? 0) > 0));
    const grouped = above !== null && !closed && continues(message, above);
    rows.push({ kind: 'message', key: message.id, message, grouped });
    above = message;
    if (thread && index === 0) {
      rows.push({ kind: 'replies', key: `replies-${message.id}`, count: messages.length - 1 });
      above = null;
    }
  }
  for (const sending of pending) rows.push({ kind: 'pending', key: sending.id, pending: sending });
  return rows;
}

const NONE: ReadonlySet<string> = new Set();

/** Their tickets stand under the root, so whatever follows it starts anew. */
function rootsOfUnfinishedRuns(runs: ReadonlyMap<string, Run>): ReadonlySet<string> {
  const roots = new Set<string>();
  for (const run of runs.values()) {
    if (run.threadRootId && run.status !== 'succeeded') roots.add(run.threadRootId);
  }
  return roots;
}

/** Whether a message reads as the same voice going on. */
function continues(message: MessageRecord, above: MessageRecord): boolean {
  return (
    (message.authorMemberId ?? null) === (above.authorMemberId ?? null) &&
    message.bot?.id === above.bot?.id &&
    message.formerAuthor?.displayName === above.formerAuthor?.displayName &&
    message.formerAuthor?.handle === above.formerAuthor?.handle &&
    Boolean(message.standIn) === Boolean(above.standIn) &&
    Date.parse(message.createdAt) - Date.parse(above.createdAt) < GROUP_WINDOW_MS
  );
}
