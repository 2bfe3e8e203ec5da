/*
 * Works out what a conversation is called, and who else is in a direct one, from its record and
 * the member map. Rooms answer first, then the purposes with a title of their own, then the kind.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName, joinNames } from '#/core/text/format';
import { agentChatTitle } from './rules';

type Members = ReadonlyMap<string, Member>;

/** What a conversation is called for the person who reads it. */
export function conversationTitle(conversation: ConversationRecord, members: Members, me: Member): string {
  // A room may have thousands of members, whose names its own doesn't need.
  if (conversation.kind === 'room') return conversation.name ?? '';

  const nameOf = (id: string | null | undefined) => members.get(id ?? '')?.displayName;
  // A function, so that names are looked up only for the titles that list them.
  const others = () => conversation.memberIds.filter((id) => id !== me.id).map((id) => firstName(nameOf(id)));
  switch (conversation.purpose) {
    case 'relay_dm':
      return conversation.relay?.name || 'Deleted relay';
    case 'agent_chat':
      return agentChatTitle(
        (conversation.agents ?? []).map(({ memberId }) => nameOf(memberId) ?? 'Removed agent'),
      );
    case 'agent_pair':
      return `${[firstName(me.displayName), ...others()].join(' ↔ ')} · agents`;
  }
  if (conversation.kind === 'agent') return nameOf(conversation.agentId) ?? 'Removed agent';
  return joinNames(others()) || 'Just you';
}

export function dmOthers(conversation: ConversationRecord, members: Members, me: Member): Member[] {
  // Somebody missing from the map is left out: with the ids me, a and x, where x is unknown, only
  // a's record comes back.
  return conversation.memberIds.flatMap((id) => (id === me.id ? [] : (members.get(id) ?? [])));
}
