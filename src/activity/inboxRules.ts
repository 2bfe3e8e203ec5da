import type { ConversationRecord } from '#/core/records/conversations';
import type { InboxCounts, InboxItem, InboxReason } from '#/core/records/inbox';

/** What waits for the person apart from the server's inbox. */
export interface InboxNeeds {
  /** Runs that wait for the person's OK. */
  approvals: number;
  /** What agents ask to be allowed. */
  permissions: number;
  todos: number;
}

export const NO_NEEDS: InboxNeeds = { approvals: 0, permissions: 0, todos: 0 };

export const TABS = [
  { id: 'all', label: 'All' },
  { id: 'me', label: '@me' },
  { id: 'unread', label: 'Unread' },
  { id: 'threads', label: 'Threads' },
  { id: 'saved', label: 'Saved' },
  { id: 'agents', label: 'Agents' },
] as const;

export type InboxTab = (typeof TABS)[number]['id'];

/** The number on a tab's chip: 0 until the counts are known. */
export function tabCount(tab: InboxTab, counts: InboxCounts | null, needs: InboxNeeds): number {
  if (!counts) return 0;
  if (tab === 'unread') return counts.all;
  if (tab !== 'agents') return counts[tab];
  return counts.agents + needs.approvals + needs.permissions + needs.todos;
}

/** The badge leaves out to-dos: they have a place of their own. */
export function badgeCount(counts: InboxCounts | null, { approvals, permissions }: InboxNeeds): number {
  return (counts?.all ?? 0) + approvals + permissions;
}

/** What the author did, for the line under the name. */
export function reasonLine({ message, reasons, relayUpdate }: InboxItem, isAgent: boolean): string {
  const [reason = 'thread'] = reasons;
  const inThread = message.parentId ? ' in a thread' : '';
  if (relayUpdate) return `posted an update${inThread}`;
  switch (reason) {
    case 'mention':
      return `mentioned ${message.roomMention ? 'the room' : 'you'}${inThread}`;
    case 'dm':
      if (inThread) return 'replied in a thread';
      return isAgent ? 'wrote to you' : 'sent you a message';
    case 'agent':
      return 'answered you';
    case 'thread':
      return 'replied in a thread';
    default:
      // A newer server may give other reasons.
      reason satisfies never;
      return '';
  }
}

const TAGS: Record<InboxReason, string> = {
  mention: 'Mention',
  dm: 'Direct',
  agent: 'Agent',
  thread: 'Thread',
};

export function reasonTag(reasons: InboxReason[], isUpdate = false): { label: string; tone: InboxReason } {
  if (isUpdate) return { label: 'Update', tone: 'thread' };
  const [tone = 'thread'] = reasons;
  return { label: TAGS[tone], tone };
}

/** The heading under which a time stands, counted in days back from today. */
export function dayGroup(time: string, now: Date): string {
  // Rounded: a day has 23 or 25 hours when the clocks change.
  const days = Math.round((midnight(now) - midnight(new Date(time))) / 86_400_000);
  if (days <= 0) return 'Today';
  if (days === 1) return 'Yesterday';
  return days < 7 ? 'Earlier this week' : 'Earlier';
}

const midnight = (date: Date) => new Date(date).setHours(0, 0, 0, 0);

/** The items, each with the heading that begins with it. */
export function grouped<Item extends Pick<InboxItem, 'message'>>(
  items: Item[],
  now: Date,
): { label: string | null; item: Item }[] {
  let last: string | null = null;
  return items.map((item) => {
    const group = dayGroup(item.message.createdAt, now);
    const label = group === last ? null : group;
    last = group;
    return { label, item };
  });
}

/** When a saved message can remind of itself. */
export function reminderPresets(now: Date): { id: string; label: string; at: Date }[] {
  const later = (minutes: number) => new Date(now.getTime() + minutes * 60_000);
  const atNine = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + days, 9);
  return [
    { id: '20m', label: 'In 20 minutes', at: later(20) },
    { id: '1h', label: 'In 1 hour', at: later(60) },
    { id: '3h', label: 'In 3 hours', at: later(180) },
    { id: 'tomorrow', label: 'Tomorrow at 9:00', at: atNine(1) },
    { id: 'monday', label: 'Next Monday at 9:00', at: atNine((8 - now.getDay()) % 7 || 7) },
  ];
}

/** The items after some of them were read, or marked unread. The others are the same items. */
export function withRead(items: InboxItem[], messageIds: string[], unread: boolean): InboxItem[] {
  return items.map((item) => (messageIds.includes(item.message.id) ? { ...item, unread } : item));
}

/** Where a message was written; "" for a conversation of two, which its author names already. */
export function placeLine(
  conversation: Pick<ConversationRecord, 'kind' | 'name' | 'private' | 'memberIds'> | undefined,
  where: string,
  agentName: () => string,
): { text: string; locked: boolean } {
  if (!conversation) return { text: where, locked: false };
  const { kind, name, memberIds } = conversation;
  if (kind === 'room') return { text: `#${name ?? ''}`, locked: Boolean(conversation.private) };
  if (kind === 'agent') return { text: `your chat with ${agentName()}`, locked: false };
  return { text: memberIds.length > 2 ? 'a group message' : '', locked: false };
}
