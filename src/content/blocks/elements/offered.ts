import type { BlockElement } from '#/core/records/blocks';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';

/** Whom a menu of people offers. */
export function peopleIn(memberIds: readonly string[] | undefined, people: readonly Member[]): Member[] {
  const inside = new Set(memberIds);
  return people.filter(({ id }) => inside.has(id));
}

/** What a field offers to choose from; undefined for a field that people type into. */
function offeredIn(field: BlockElement, roomId: string, { people, rooms, state }: WorkspaceContext) {
  const kind = field.type === 'menu' && field.kind;
  if (kind === 'rooms') return rooms.map(({ id }) => id);
  if (kind === 'people')
    return peopleIn(state.conversations.get(roomId)?.memberIds, people).map(({ id }) => id);
  return 'options' in field && Array.isArray(field.options)
    ? field.options.map((option) => option?.value)
    : undefined;
}

/**
 * What the person picked in a field, without options that it no longer offers: they don't show as picked
 * either. But a relay's initial value for options of its own stays as it was given.
 */
export function stillOffered(
  field: BlockElement,
  picked: unknown,
  roomId: string,
  workspace: WorkspaceContext,
): unknown {
  const offered = offeredIn(field, roomId, workspace);
  const isGiven = 'options' in field && 'initial' in field && picked === field.initial;
  if (!offered || isGiven) return picked;
  const isOffered = (one: unknown) => offered.some((value) => value === one);
  if (Array.isArray(picked)) return picked.filter(isOffered);
  return isOffered(picked) ? picked : null;
}
