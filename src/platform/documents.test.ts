/*
 * Tests the browser's document store against a small localStorage made anew for each test. Two
 * stores share it, so the tests also show that the store's name keeps their keys apart.
 */
import type { Documents } from './types';

const { openDocuments } = jest.requireActual<{ openDocuments(name: string): Documents }>('./documents.web');

beforeEach(() => {
  const kept: Record<string, string> = {};
  const methods = {
    getItem: (key: string) => kept[key] ?? null,
    setItem: (key: string, value: string) => {
      kept[key] = value;
    },
    removeItem: (key: string) => delete kept[key],
  };
  // As in a browser, the keys are the object's own and its methods aren't.
  const storage = new Proxy(kept, { get: (_, name) => methods[name as keyof typeof methods] });
  Object.defineProperty(globalThis, 'localStorage', { value: storage, configurable: true });
});

test('clearing takes the prefix to the letter and leaves other stores alone', () => {
  const documents = openDocuments('cache');
  const other = openDocuments('cache2');
  // The underscore would stand for any letter in an SQL "like", and "axb" would go too. The last
  // key holds the prefix, but not at its start.
  for (const key of ['me|a_b|1', 'me|a_b|2', 'me|axb|1', 'x|me|a_b|1']) documents.write(key, '{}', 1);
  other.write('me|a_b|1', '{}', 1);

  documents.clear('me|a_b|');

  const left = ['me|a_b|1', 'me|a_b|2', 'me|axb|1', 'x|me|a_b|1'].filter((key) => documents.read(key));
  expect(left).toEqual(['me|axb|1', 'x|me|a_b|1']);
  expect(other.read('me|a_b|1')).toBe('{}');
});

test('trimming keeps the documents written last, whatever the order of their keys', () => {
  const documents = openDocuments('cache');
  // The blank inside this text must survive, as the entry itself is parted at its first blank.
  documents.write('s|messages|a', '"a b"', 900);
  documents.write('s|messages|b', '1', 1000);
  // Compared as text, 80 would come after 900 and 1000. As a number it is the oldest of the three,
  // and goes.
  documents.write('s|messages|c', '1', 80);
  documents.write('s|workspace', '1', 1);

  documents.trim('|messages|', 2);

  expect(documents.read('s|messages|a')).toBe('"a b"');
  expect(documents.read('s|messages|b')).toBe('1');
  expect(documents.read('s|messages|c')).toBeNull();
  expect(documents.read('s|workspace')).toBe('1');
});
