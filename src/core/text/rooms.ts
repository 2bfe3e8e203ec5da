/** A room that `#name` can refer to. */
export interface RoomRef {
  id: string;
  name: string;
  private: boolean;
  /** The user is in it. */
  joined: boolean;
}

const MOST_OPTIONS = 8;

/** A "#" and what was typed of a name, at the very end. */
const PARTIAL = /#[A-Za-z0-9-]{0,40}$/;
const PARTIAL_REFERENCE = /(?<![\w#&/=?])#([A-Za-z0-9-]{0,40})$/;

/** Sorted by name. Names are plain small letters, so the phone's own order, which is slow, isn't needed. */
export function roomRefs(
  own: { id: string; name: string; private: boolean }[],
  open: { id: string; name: string }[],
): RoomRef[] {
  const ownIds = new Set(own.map((room) => room.id));
  return [
    ...own.map(({ id, name, private: closed }) => ({ id, name, private: closed, joined: true })),
    ...open
      .filter((room) => !ownIds.has(room.id))
      .map(({ id, name }) => ({ id, name, private: false, joined: false })),
  ].sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));
}

/**
 * The rooms to offer for a part of a name, the likeliest first. Equally likely ones stay sorted by name, as
 * they come: to compare thousands of names with every key takes a phone too long.
 */
export function roomOptions(rooms: RoomRef[], query: string): RoomRef[] {
  const part = query.toLowerCase();
  return rooms
    .filter((room) => room.name.includes(part))
    .sort(
      (a, b) =>
        Number(b.name.startsWith(part)) - Number(a.name.startsWith(part)) ||
        Number(b.joined) - Number(a.joined),
    )
    .slice(0, MOST_OPTIONS);
}

/** The part of a room's name being typed at the cursor: "see #Gen" gives "gen", a bare "#" gives "". */
export function roomQuery(text: string, cursor: number): string | null {
  const before = text.slice(0, cursor);
  const inCode = before.split('`').length % 2 === 0;
  if (inCode) return null;
  return PARTIAL_REFERENCE.exec(before)?.[1]?.toLowerCase() ?? null;
}

/** Puts a room's name in place of the part typed at the cursor. */
export function insertRoom(text: string, cursor: number, name: string): { text: string; cursor: number } {
  const before = text.slice(0, cursor).replace(PARTIAL, '');
  const gap = /\w$/.test(before) ? ' ' : '';
  const upToCursor = `${before}${gap}#${name} `;
  return { text: upToCursor + text.slice(cursor), cursor: upToCursor.length };
}
