/*
 * Tests the plain functions behind the cards: which addresses may be opened, how a malformed card
 * is cleaned, how fields are laid in rows, how names are joined, and how an app's page reads back
 * the message it was opened from. Most are tables of input and expected result.
 */
import { contextOf, readContext } from './appContext';
import { cleanCard, inPairs, isCompactCard, isSafeUrl, namesOf } from './rules';

test.each([
  ['https://tides.example/a?b#c', true],
  ['  HTTP://tides.example  ', true],
  ['https://', false],
  ['https://tides.example/a b', false],
  ['javascript:alert(1)//https://tides.example', false],
  ['mailto:ana@tides.example', false],
  [undefined, false],
  [['https://tides.example'], false],
])('a card may lead to %s: %s', (url, safe) => {
  expect(isSafeUrl(url)).toBe(safe);
});

test('what is malformed leaves a card and takes no place in its limits', () => {
  const url = 'https://tides.example';
  const many = <T>(count: number, item: T): T[] => Array(count).fill(item);
  // None of these fits any of the lists: the last has a title but no value, and its text and label
  // are numbers.
  const wrong = [null, 5, {}, { text: 5, label: 5, url, title: 'a' }] as never[];
  // The wrong entries come first on purpose. Were the links cut to 5 before cleaning, the five bad
  // ones in front would leave none of the seven good ones.
  const card = cleanCard({
    url: 'intent://tides',
    state: { label: 5 } as never,
    body: {} as never,
    fields: [...wrong, ...many(12, { title: 'a', value: 'b' })],
    links: [...wrong, { label: 'a', url: 'file:///a' }, ...many(7, { label: 'a', url })],
    meta: [...wrong, ...many(9, { text: 'a' })],
    items: [...wrong, ...many(11, { text: 'a', url: 'a b' })],
  });
  expect([card.fields, card.links, card.meta, card.items].map((list) => list.length)).toEqual([10, 5, 8, 10]);
  // An item with a bad address stays, but loses the address.
  expect([card.url, card.state, card.body, card.items[0]?.url]).toEqual(Array(4).fill(undefined));
  expect(isCompactCard(cleanCard({ title: 'a', state: { label: 5 } as never }))).toBe(false);
});

// A long field has a row to itself, and a short one pairs only with its direct neighbour. In
// "slss" the first stays alone, because pairing it beyond the long one would change the order.
test.each([
  ['sslss', ['ss', 'l', 'ss']],
  ['slss', ['s', 'l', 'ss']],
  ['sssl', ['ss', 's', 'l']],
])('short and long fields in rows: %s', (fields, rows) => {
  const made = [...fields].map((kind) => ({ kind, short: kind === 's' }));
  expect(inPairs(made).map((row) => row.map(({ kind }) => kind).join(''))).toEqual(rows);
});

test.each([
  ['', ''],
  ['Ana', 'Ana'],
  ['Ana Ben', 'Ana and Ben'],
  ['Ana Ben Cleo', 'Ana and 2 others'],
])('names of "%s"', (names, words) => {
  expect(namesOf(names.split(' ').filter(Boolean), (name) => name)).toBe(words);
});

const PLACE = { messageId: 'm', roomId: 'r', threadId: null };
const RECORD = { entity: 'boat', id: '7' };

// A broken record or an extra entry is left out and the rest still counts. A missing `threadId` is
// refused, since the top level has to be said with null.
test.each([
  [
    { ...PLACE, record: RECORD },
    { ...PLACE, record: RECORD },
  ],
  [{ ...PLACE, record: { entity: 'boat' }, more: 1 }, PLACE],
  [{ messageId: 'm', roomId: 'r' }, undefined],
  [{ ...PLACE, threadId: 5 }, undefined],
  [[PLACE], undefined],
  [null, undefined],
])('a page is told of its message by %j', (said, understood) => {
  expect(readContext(JSON.stringify(said))).toEqual(understood);
});

test('an app page learns where it was opened', () => {
  const message = { id: 'm', roomId: 'r', parentId: 'root' } as never;
  expect(readContext(JSON.stringify(contextOf(message, undefined)))).toEqual({ ...PLACE, threadId: 'root' });
  // Text that can't be parsed gives undefined instead of throwing.
  expect(readContext('{')).toBeUndefined();
  expect(readContext(undefined)).toBeUndefined();
});
