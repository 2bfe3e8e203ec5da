import type { BlockElement } from '#/core/records/blocks';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';

/** Whom a menu of people offers. */
export function peopleIn(memberIds: readonly string[] | undefined, people: readonly Member[]): Member[] {
  const inside = new Set(memberIds);
  return people.filter(({ id }) => inside.has(id));
}

/**
 * What was picked in a form's field, without the people and rooms that its menu doesn't offer any more: they don't show
 * as picked either.
 */
export function stillOffered(
  field: BlockElement,
  picked: unknown,
  roomId: string,
  { people, rooms, state }: WorkspaceContext,
): unknown {
  if (field.type !== 'menu' || (field.kind !== 'people' && field.kind !== 'rooms')) return picked;
  const offered =
    field.kind === 'rooms' ? rooms : peopleIn(state.conversations.get(roomId)?.memberIds, people);
  const isOffered = (picked: unknown) => offered.some(({ id }) => id === picked);
  if (Array.isArray(picked)) return picked.filter(isOffered);
  return isOffered(picked) ? picked : null;
}
