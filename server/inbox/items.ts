/*
 * Works out what concerns a member from the messages themselves, on each call, and keeps no inbox
 * of its own. One pass gathers entries with their reasons and unread state, newest first; filters,
 * pages and counts are all cut from that list. A change to a mark, a thread or a membership
 * therefore shows at the next call without anything to update here. The price is that even a small
 * page goes through the member's whole history.
 */
import type { InboxCounts, InboxFilter, InboxItem, InboxReason } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { placeLabel, workOf } from '../agents/runs';
import { isAt, isUnread, mentions, seatOf } from '../conversations/conversations';
import type { Conversation, Seat, Space } from '../state/space';
import { savedBy } from './saved';
import { followOf, placesOf } from './threads';

/** A message that concerns a member. */
export interface Entry {
  message: MessageRecord;
  conversation: Conversation;
  /** At least one; the first says it best. */
  reasons: InboxReason[];
  unread: boolean;
}

/** What concerns a member, newest first. */
export function entriesFor(space: Space, me: Member): Entry[] {
  // Gathered once before the loop, so that each message needs only a lookup to tell whether it
  // answers this member's request.
  const answers = new Set<string>();
  for (const run of workOf(space).runs.values()) {
    if (run.requestedBy === me.id && run.replyMessageId) answers.add(run.replyMessageId);
  }
  const entries: Entry[] = [];
  for (const conversation of placesOf(space, me)) {
    const seat = seatOf(conversation, me.id);
    for (const message of conversation.messages) {
      if (message.kind !== 'message' || message.deleted || message.authorMemberId === me.id) continue;
      const reasons = reasonsFor(space, { me, conversation, seat, message, answers });
      // A message without a reason is no entry, so plain talk in a room never reaches the list or
      // its counts.
      if (reasons.length === 0) continue;
      entries.push({ message, conversation, reasons, unread: isUnread(seat, message, me.id) });
    }
  }
  return entries.sort((a, b) => place(b).localeCompare(place(a)));
}

interface Question {
  me: Member;
  conversation: Conversation;
  seat: Seat;
  message: MessageRecord;
  /** The answers that agents gave to the member. */
  answers: Set<string>;
}

function reasonsFor(space: Space, { me, conversation, seat, message, answers }: Question): InboxReason[] {
  const { kind, purpose } = conversation.record;
  const follow = message.parentId ? followOf(space, me.id, message.parentId) : null;
  // The order of the pushes is the order of the reasons. A mention in a followed thread of a
  // direct conversation gives mention, dm, thread.
  const reasons: InboxReason[] = mentions(seat, message, me) ? ['mention'] : [];
  // Out of a thread that was muted or left, only mentions come through.
  if (follow === 'muted' || follow === 'left') return reasons;
  if (kind === 'dm' && purpose !== 'agent_pair') reasons.push('dm');
  // An answer that the member asked for counts in whatever conversation it stands; in a
  // conversation of kind agent, what its agent writes counts without a request.
  if (
    answers.has(message.id) ||
    (kind === 'agent' && message.authorMemberId === conversation.record.agentId)
  ) {
    reasons.push('agent');
  }
  if (follow === 'following') reasons.push('thread');
  return reasons;
}

/** Orders entries by time, and tells where a page ended whatever has come or gone since. */
const place = ({ message }: Entry) => `${message.createdAt} ${message.id}`;

/**
 * Typed as a full record, so a new filter doesn't compile until it has a test here.
 */
const IS_IN: Record<InboxFilter, (entry: Entry) => boolean> = {
  all: () => true,
  me: ({ reasons }) => reasons.includes('mention'),
  unread: ({ unread }) => unread,
  agents: ({ reasons }) => reasons.includes('agent'),
};

export function isFilter(value: string): value is InboxFilter {
  // Own keys only: with "in", a query such as "toString" would pass as a filter.
  return Object.hasOwn(IS_IN, value);
}

export function filtered(entries: Entry[], filter: InboxFilter): Entry[] {
  return entries.filter(IS_IN[filter]);
}

export function pageOf(
  space: Space,
  me: Member,
  { filter, before, limit }: { filter: InboxFilter; before: string | null; limit: number },
): { items: InboxItem[]; next: string | null } {
  // Without a place to start from, the page begins at the newest entry. The bound is strict, so
  // the last entry of one page doesn't open the next.
  const rest = filtered(entriesFor(space, me), filter).filter((entry) => !before || place(entry) < before);
  const page = rest.slice(0, limit);
  // Seven entries with a limit of 3 leave 7, 4 and 1 in rest; at the third page nothing is left
  // over and next is null. An empty page has no last entry and gives null as well.
  const last = page.at(-1);
  const saved = savedBy(space, me.id);
  return {
    items: page.map(({ message, conversation, reasons, unread }) => ({
      message,
      reasons,
      unread,
      saved: saved.has(message.id),
      where: placeLabel(space, conversation),
      ...(message.parentId && { threadRoot: space.messages.get(message.parentId) }),
      ...(message.bot && { relayUpdate: true }),
    })),
    next: last && rest.length > page.length ? place(last) : null,
  };
}

export function countsFor(space: Space, me: Member): InboxCounts {
  // Apart from saved, the counts are about unread entries only.
  const unread = filtered(entriesFor(space, me), 'unread');
  // Counts threads, not replies: two unread replies in one followed thread make 2 in all, but 1
  // here.
  const threads = new Set(
    unread.flatMap(({ message, reasons }) => (reasons.includes('thread') ? (message.parentId ?? []) : [])),
  );
  return {
    all: unread.length,
    me: filtered(unread, 'me').length,
    threads: threads.size,
    saved: [...savedBy(space, me.id)].filter(
      ([id, { doneAt }]) => !doneAt && isAt(space, space.messages.get(id)?.roomId, me),
    ).length,
    agents: filtered(unread, 'agents').length,
  };
}
