/*
 * Tests the cache over a map that plays the database. Both tests share the map and the module's
 * one open handle, and the first test needs the failing first attempt to open, so their order
 * matters.
 */
import { openDocuments } from '#/platform/documents';
import { cachedKeys, cacheKey, clearCache, readCache, trimCache, writeCache } from './cache';

jest.mock('#/platform/documents', () => ({ openDocuments: jest.fn() }));

const rows = new Map<string, { json: string; at: number }>();

beforeAll(() => {
  // The clock stands still unless a test advances it, which decides the `at` of each write.
  jest.useFakeTimers();
  // The first attempt to open fails: the next call tries again.
  jest.mocked(openDocuments).mockImplementationOnce(() => {
    throw new Error('disk full');
  });
  jest.mocked(openDocuments).mockReturnValue({
    read: (key) => rows.get(key)?.json ?? null,
    write: (key, json, at) => rows.set(key, { json, at }),
    keys: (prefix) => [...rows.keys()].filter((key) => key.startsWith(prefix)),
    clear: (prefix) => {
      for (const key of rows.keys()) if (key.startsWith(prefix)) rows.delete(key);
    },
    trim: (part, keep) => {
      const lists = [...rows].filter(([key]) => key.includes(part)).sort(([, a], [, b]) => b.at - a.at);
      for (const [key] of lists.slice(keep)) rows.delete(key);
    },
  });
});

test('a cache that does not open reads as empty, and is tried again', () => {
  expect(readCache('me|a|w')).toBeNull();
  expect(cachedKeys('')).toEqual([]);
  writeCache('me|a|w', { id: 1 });
  expect(readCache('me|a|w')).toEqual({ id: 1 });
  // Cut-off JSON makes the parser throw, which must read as a missing document.
  rows.set('me|a|w', { json: '{"id":', at: 0 });
  expect(readCache('me|a|w')).toBeNull();
});

test('forgetting a server leaves the others, and 80 message lists stay', () => {
  // One address is the beginning of the other. Only the separator that ends the prefix keeps the
  // second server's documents from being deleted with the first's.
  const [ours, theirs] = ['https://my_team.example', 'https://my_team.example:8443'];
  for (const server of [ours, theirs]) writeCache(cacheKey('me', server, 'w'), {});
  clearCache(cacheKey('me', ours, ''));
  expect(readCache(cacheKey('me', ours, 'w'))).toBeNull();
  expect(readCache(cacheKey('me', theirs, 'w'))).toEqual({});

  // Writes 81 lists, r0 to r80, a millisecond apart, so keeping 80 drops just r0. The own record
  // has no "|messages|" in its key and isn't counted.
  for (let count = 0; count <= 80; count += 1) {
    jest.advanceTimersByTime(1);
    writeCache(cacheKey(theirs, 'w', 'messages', `r${count}`), []);
  }
  trimCache();
  expect(readCache(cacheKey(theirs, 'w', 'messages', 'r0'))).toBeNull();
  expect(readCache(cacheKey(theirs, 'w', 'messages', 'r1'))).toEqual([]);
  expect(readCache(cacheKey('me', theirs, 'w'))).toEqual({});
});
