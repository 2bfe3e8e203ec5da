import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { compareNames } from '#/core/text/collation';
import type { PillOption } from '#/ui/pillPicker';

/** Whom a page can be for: everyone, or the people of one room. */
export function roomOptions(conversations: ReadonlyMap<string, ConversationRecord>): PillOption[] {
  const rooms = [...conversations.values()].filter(({ kind, archivedAt }) => kind === 'room' && !archivedAt);
  return [
    { id: '', label: 'Everyone' },
    ...rooms
      .sort((a, b) => compareNames(a.name ?? '', b.name ?? ''))
      .map(({ id, name, private: isPrivate }) => ({
        id,
        label: `#${name ?? ''}${isPrivate ? ' (private)' : ''}`,
      })),
  ];
}

/** Who can look after a page or a fact. */
export function keeperOptions(people: readonly Member[], me: Member): PillOption[] {
  return people.map(({ id, displayName, handle }) => ({
    id,
    label: id === me.id ? 'You' : displayName,
    detail: `@${handle}`,
  }));
}
