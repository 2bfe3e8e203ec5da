/*
 * Checks how rooms are listed, offered and put into a text. One list serves the first tests; in
 * the later ones "|" marks the cursor and is taken out before the call, which leaves its index
 * right.
 */
import { insertRoom, roomOptions, roomQuery, roomRefs } from './rooms';

const rooms = roomRefs(
  [
    { id: 'g', name: 'general', private: false },
    { id: 'd', name: 'design', private: true },
  ],
  [
    { id: 'o', name: 'gen-ops' },
    { id: 'g', name: 'general' },
  ],
);

test('own and open rooms make one list by name, each room once', () => {
  // "general" is in both lists and keeps its own entry, so it counts as joined. "gen-ops" comes
  // before it because "-" sorts before "e".
  expect(rooms).toEqual([
    { id: 'd', name: 'design', private: true, joined: true },
    { id: 'o', name: 'gen-ops', private: false, joined: false },
    { id: 'g', name: 'general', private: false, joined: true },
  ]);
});

test.each([
  ['gen', ['general', 'gen-ops']],
  ['Gen', ['general', 'gen-ops']],
  ['e', ['design', 'general', 'gen-ops']],
  ['', ['design', 'general', 'gen-ops']],
  ['x', []],
])('"%s" offers %j', (query, names) => {
  // Both names begin with "gen", so the joined room goes first, against the order of the list.
  expect(roomOptions(rooms, query).map((room) => room.name)).toEqual(names);
});

test('at most eight rooms are offered', () => {
  const many = Array.from({ length: 20 }, (_, n) => ({ id: `${n}`, name: `room-${n}`, private: false }));
  expect(roomOptions(roomRefs(many, []), 'room')).toHaveLength(8);
});

test.each([
  ['see #Gen|', 'gen'],
  ['#|', ''],
  ['see #ge|neral', 'ge'],
  ['(#gen-o|', 'gen-o'],
  ['a#gen|', null],
  ['/#gen|', null],
  ['##gen|', null],
  ['#gen |', null],
  ['run `x #gen|', null],
  ['run `x` #gen|', 'gen'],
])('at %s the name typed is %j', (typed, query) => {
  // An odd number of backticks before the cursor means that code is still open.
  expect(roomQuery(typed.replace('|', ''), typed.indexOf('|'))).toBe(query);
});

test.each([
  ['hello #ge|', 'hello #general |'],
  ['hello#|', 'hello #general |'],
  ['see #ge| soon', 'see #general | soon'],
  ['|', '#general |'],
])('general goes into %s', (typed, expected) => {
  const { text, cursor } = insertRoom(typed.replace('|', ''), typed.indexOf('|'), 'general');
  // "hello#" would offer no rooms, yet inserting still replaces its "#" and adds the missing
  // blank.
  expect(`${text.slice(0, cursor)}|${text.slice(cursor)}`).toBe(expected);
});
