import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { compareNames } from '#/core/text/collation';
import { memberOption, type PickOption } from '#/ui/choices';

/** Whom a page can be for: everyone, or the people of one room. */
export function roomOptions(conversations: ReadonlyMap<string, ConversationRecord>): PickOption[] {
  const rooms = [...conversations.values()].filter(({ kind, archivedAt }) => kind === 'room' && !archivedAt);
  return [
    { value: '', label: 'Everyone' },
    ...rooms
      .sort((a, b) => compareNames(a.name ?? '', b.name ?? ''))
      .map(({ id, name, private: isPrivate }) => ({
        value: id,
        label: `#${name ?? ''}${isPrivate ? ' (private)' : ''}`,
      })),
  ];
}

/** Who can look after a page or a fact. */
export function keeperOptions(people: readonly Member[], me: Member): PickOption[] {
  return people.map((person) =>
    person.id === me.id ? { value: me.id, label: 'You' } : memberOption(person),
  );
}
