import type { ConversationRecord } from '#/core/records/conversations';
import { type Counters, countersOf } from './unread';

/** What the phone knows of a conversation when the server's answer comes. */
interface Known {
  /** The conversation as the phone held it when it asked. Absent: the phone didn't know it yet. */
  before: ConversationRecord | undefined;
  /** The conversation as the phone holds it now. */
  held: ConversationRecord | undefined;
  /** The phone has missed events: what it has counted may be wrong. */
  doubtful: boolean;
  /** A message of the conversation came, changed or went while the server answered. */
  hadNews: boolean;
  /** The person is reading the conversation. */
  onScreen: boolean;
  /** The server may have marked the conversation as read since the phone asked. */
  marked: boolean;
  /** The server hasn't answered yet that it has marked the conversation as read. */
  marking: boolean;
  /** The server may have marked a thread of the conversation as read since the phone asked. */
  threadMarked: boolean;
}

interface Settled {
  /** The counters that are to stand. */
  counters: Counters;
  /** The server doesn't know that the conversation was read: the phone tells it. */
  sendMark: boolean;
  /** Only another answer can tell whether these counters are right. */
  askAgain: boolean;
}

/**
 * Decides between the counters that the server answered and those that the phone has counted itself. Nobody can tell
 * whether the server had counted a message that came while it answered.
 */
export function settleCounters(answered: ConversationRecord, known: Known): Settled {
  const { before, held, doubtful, hadNews, onScreen, marked, marking, threadMarked } = known;
  const counters = countersOf(answered);
  const own = held ? countersOf(held) : { ...counters, unread: 0, mentions: 0 };
  const isRead = onScreen || marked;
  // The number alone doesn't tell: as many may have come as were read.
  const hasCounted = before && (held?.unread !== before.unread || held?.lastReadAt !== before.lastReadAt);
  const hasPinned = before && held?.pinCount !== before.pinCount;

  // Messages that came since the phone asked are unread, even where it has missed others.
  if (held && before) counters.unread = Math.max(counters.unread, held.unread - before.unread);
  if (isRead || (hasCounted && !doubtful)) {
    const { unread, mentions, lastReadAt } = own;
    Object.assign(counters, { unread, mentions, lastReadAt });
  }
  if (hasPinned && !doubtful) counters.pinCount = own.pinCount;

  const serverMissesMark = isRead && answered.unread !== own.unread;
  return {
    counters,
    sendMark: serverMissesMark && onScreen && !marking,
    askAgain: Boolean(
      // The phone counts nothing in a conversation that it doesn't know.
      (hadNews && !before) ||
        (doubtful && ((hasCounted && !isRead) || hasPinned)) ||
        (serverMissesMark && !onScreen) ||
        // The server may have counted the thread's replies before it marked them.
        (threadMarked && answered.unread > 0),
    ),
  };
}
