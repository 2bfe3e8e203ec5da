/*
 * Checks parseChanged against lists of forty records, built here and turned into JSON. One group
 * counts how many records come back as the very same objects, the other two hold it to giving up
 * rather than answering wrongly.
 */
import { parseChanged } from './changedList';

interface Room {
  id: string;
  name: string;
  agents: { id: string; name: string }[];
}

const room = (id: number | string, name = 'Tides'): Room => ({
  id: `r${id}`,
  name,
  // These begin as the list's records do, and one of them has the id of such a record.
  agents: [
    { id: 'scout', name: 'Scout' },
    { id: 'r3', name: `of ${id}` },
  ],
});
const plain = (id: number | string, name = 'Tides') => ({ ...room(id, name), agents: [] });
const rooms = (make: typeof room) => Array.from({ length: 40 }, (_, id) => make(id));

/** A list with something else in place of `gone` of its rooms. */
function replaced<T>(list: T[], at: number, gone: number, ...by: T[]): T[] {
  return [...list.slice(0, at), ...by, ...list.slice(at + gone)];
}

/**
 * The earlier text has to be the JSON of the very records passed along with it, so both texts are
 * made here.
 */
function read(before: unknown[], after: unknown[]) {
  const texts = [JSON.stringify(before), JSON.stringify(after)] as const;
  return parseChanged(before, ...texts);
}

// The number counts records that keep their identity. A record is compared together with the comma
// or bracket after it, so a new one at the end leaves 39: r39 was followed by "]" and now by ",",
// and is parsed again. With the last one gone, r38 changes the same way, which leaves 38.
test.each<[string, (list: Room[]) => Room[], number]>([
  ['the same', (list) => list, 40],
  ['one changed', (list) => replaced(list, 7, 1, plain(7, 'Ebb')), 39],
  ['two beside each other changed', (list) => replaced(list, 7, 2, plain(7, 'Ebb'), plain(8, 'Flow')), 38],
  ['the last one changed', (list) => replaced(list, 39, 1, plain(39, 'Ebb')), 39],
  ['one new at the top', (list) => [plain('new'), ...list], 40],
  ['one new at the end', (list) => [...list, plain('new')], 39],
  ['one gone', (list) => replaced(list, 5, 1), 39],
  ['the last one gone', (list) => list.slice(0, -1), 38],
  ['one moved to the top', (list) => [plain(20), ...replaced(list, 20, 1)], 39],
  ['a name that reads like a record', (list) => replaced(list, 3, 1, plain(3, '"},{"id":"r5"')), 39],
])('of a list with %s, what stayed is the same value', (_, change, stayed) => {
  const before = rooms(plain);
  const after = change(before);
  const list = read(before, after) as Room[];
  expect(list).toEqual(after);
  expect(list.filter((one) => before.includes(one))).toHaveLength(stayed);
});

test('a list whose records hold others like them is never read wrongly', () => {
  const before = rooms(room);
  const insideOf = (id: number, name: string) => ({ ...room(id), agents: [{ id: 'r3', name }] });
  for (const after of [
    replaced(before, 2, 1, insideOf(2, 'Ebb')),
    replaced(before, 3, 1, insideOf(3, 'Ebb')),
    replaced(before, 2, 2),
    [...before].reverse(),
  ]) {
    // Giving up is as good as the right list here; only a wrong list fails.
    expect([undefined, after]).toContainEqual(read(before, after));
  }
});

test('no list, another list and half of one are left to be parsed whole', () => {
  const before = rooms(plain);
  const text = JSON.stringify(before);
  const half = text.slice(0, text.indexOf('{"id":"r30"'));
  for (const other of [
    '{"error":"No."}',
    half,
    `${half.slice(0, -1)}`,
    JSON.stringify([...before].reverse()),
  ]) {
    // The halves don't end in "]". The reversed list passes that test, but once r0 is found at its
    // end, r1 to r11 are not found after it, and the eleventh missing record is one too many.
    expect(parseChanged(before, text, other)).toBeUndefined();
  }
});
