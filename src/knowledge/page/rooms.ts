/*
 * Builds the options for whom a page is for: everyone first, then the rooms by name.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import { compareNames } from '#/core/text/collation';
import type { PillOption } from '#/ui/pillPicker';

/** Whom a page can be for: everyone, or the people of one room. */
export function roomOptions(conversations: ReadonlyMap<string, ConversationRecord>): PillOption[] {
  // Conversations of other kinds and archived rooms are left out. `filter` makes a new array, so
  // sorting it in place below leaves the source alone.
  const rooms = [...conversations.values()].filter(({ kind, archivedAt }) => kind === 'room' && !archivedAt);
  // "Everyone" has the empty id and stays out of the sorting. A private room named "ops" becomes
  // "#ops (private)".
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
