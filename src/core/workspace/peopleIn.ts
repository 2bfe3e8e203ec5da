import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceContext } from './context';

type Member = WorkspaceContext['member'];

/** The counts, each by its list of members, which stays the same object while nobody comes or goes. */
const counted = new WeakMap<string[], { member: Member; people: number }>();

/** How many people are in a conversation: it may be thousands, and is told in more than one place. */
export function peopleIn(
  { member }: Pick<WorkspaceContext, 'member'>,
  { memberIds }: Pick<ConversationRecord, 'memberIds'>,
): number {
  const known = counted.get(memberIds);
  if (known?.member === member) return known.people;
  const people = memberIds.filter((id) => member(id)?.kind !== 'agent').length;
  counted.set(memberIds, { member, people });
  return people;
}
