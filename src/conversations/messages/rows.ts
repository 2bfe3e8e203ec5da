import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { dayLabel } from '#/core/text/format';
import { ticketPlace } from '#/core/workspace/view';
import type { PendingMessage } from '#/core/written/outgoing';
import type { ListRow } from '../types';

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
  let day = { start: 0, end: 0 };

  for (const [index, message] of messages.entries()) {
    const time = timeOf(message);
    if (time < day.start || time >= day.end) {
      day = dayAround(time);
      rows.push(dayRowOf(message, dayLabel(time, now)));
      above = null;
    }
    if (message.kind === 'system') {
      rows.push(rowOf(message, false));
      above = null;
      continue;
    }
    const closed = above !== null && (busyRoots.has(above.id) || (inRoom && (above.replyCount ?? 0) > 0));
    const grouped = above !== null && !closed && continues(message, above);
    rows.push(rowOf(message, grouped));
    above = message;
    if (thread && index === 0) {
      rows.push({ kind: 'replies', key: `replies-${message.id}`, count: messages.length - 1 });
      above = null;
    }
  }
  for (const sending of pending) rows.push({ kind: 'pending', key: sending.id, pending: sending });
  return rows;
}

/*
 * The rows are built anew with every message. A record never changes, it is replaced: so what was worked out
 * for it holds for good. And the list doesn't draw a row again that is still the same object.
 */
const times = new WeakMap<MessageRecord, number>();
const rowsMade = new WeakMap<MessageRecord, { row: ListRow; grouped: boolean }>();

/** When the message was sent; NaN if its date can't be read. */
function timeOf(message: MessageRecord): number {
  const time = times.get(message) ?? Date.parse(message.createdAt);
  times.set(message, time);
  return time;
}

function rowOf(message: MessageRecord, grouped: boolean): ListRow {
  const made = rowsMade.get(message);
  if (made?.grouped === grouped) return made.row;
  const { id: key, kind } = message;
  // Newer servers may send further kinds.
  const row: ListRow =
    kind === 'system' ? { kind, key, message } : { kind: 'message', key, message, grouped };
  rowsMade.set(message, { row, grouped });
  return row;
}

const daysMade = new WeakMap<MessageRecord, DayRow>();
type DayRow = Extract<ListRow, { kind: 'day' }>;

/** The row above the first message of a day. */
function dayRowOf(message: MessageRecord, label: string): DayRow {
  const made = daysMade.get(message);
  if (made?.label === label) return made;
  const row: DayRow = { kind: 'day', key: `day-${message.createdAt.slice(0, 10)}-${message.id}`, label };
  daysMade.set(message, row);
  return row;
}

function dayAround(time: number): { start: number; end: number } {
  const date = new Date(time);
  const midnight = (days: number) =>
    new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime();
  return { start: midnight(0), end: midnight(1) };
}

const NONE: ReadonlySet<string> = new Set();

/** Messages with tickets of agent work below them. The message after those begins with an author line. */
function rootsOfUnfinishedRuns(runs: ReadonlyMap<string, Run>): ReadonlySet<string> {
  const roots = new Set<string>();
  for (const run of runs.values()) {
    const place = ticketPlace(run);
    if (place && run.status !== 'succeeded') roots.add(place);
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
    timeOf(message) - timeOf(above) < GROUP_WINDOW_MS
  );
}
