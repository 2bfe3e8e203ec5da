/*
 * Checks the texts that describe a token and the end that a choice of expiry gives. The tables
 * change a few fields of one plain token each, including values that the types don't know and
 * times that are missing. The clock is faked because the lines depend on how far away a date is.
 */
import type { ApiToken } from '#/core/records/account';
import { expiresAt, lifeLine, scopeLine } from './choices';

const NOW = new Date(2027, 2, 10, 12);

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
});
afterEach(() => {
  jest.useRealTimers();
});

test('an end is so many days away to the millisecond, or never comes', () => {
  // Given in UTC, so the result is the same in every time zone: March 1 and 7 days make March 8,
  // with the 7 ms kept.
  expect(expiresAt('7', Date.UTC(2027, 2, 1, 9, 30, 0, 7))).toBe('2027-03-08T09:30:00.007Z');
  expect(expiresAt('never')).toBeNull();
});

test.each<[Partial<ApiToken>, string]>([
  [{ access: 'read', areas: [] }, 'Read only · All areas'],
  [{ access: 'write', areas: undefined }, 'Read and write · All areas'],
  // In the order in which they were picked.
  [{ access: 'write', areas: ['messages', 'rooms'] }, 'Read and write · Messages, Rooms'],
  [{ access: 'owner' as 'admin', areas: ['canvases' as 'files'] }, 'owner · canvases'],
])('what a token reaches: %j', (fields, line) => {
  expect(scopeLine({ ...TOKEN, ...fields })).toBe(line);
});

/**
 * May stand below the test that uses it, as test bodies run after the whole module has loaded.
 */
const TOKEN: ApiToken = {
  id: 'token',
  name: 'Deploy',
  hint: 'k3x9',
  memberId: 'ana',
  access: 'write',
  state: 'active',
  createdAt: new Date(2027, 2, 5).toISOString(),
  expiresAt: null,
};
/**
 * Must stand above the next table, which is built at once. It lies in the year before `NOW`, so
 * the year is written out.
 */
const ended = new Date(2026, 11, 30).toISOString();

test.each<[Partial<ApiToken>, string]>([
  [{}, 'Made Mar 5 · Never used · No expiry'],
  [
    {
      lastUsedAt: new Date(2027, 2, 10, 11, 59, 30).toISOString(),
      expiresAt: new Date(2028, 0, 2).toISOString(),
    },
    'Made Mar 5 · Used just now · Expires Jan 2, 2028',
  ],
  [{ lastUsedAt: new Date(2027, 2, 10, 9).toISOString() }, 'Made Mar 5 · Used 3 h ago · No expiry'],
  [{ state: 'expired', expiresAt: ended }, 'Expired Dec 30, 2026'],
  [{ state: 'revoked', revokedAt: ended, revokedBy: 'ana' }, 'Revoked Dec 30, 2026'],
  [{ state: 'revoked', revokedAt: ended, revokedBy: 'ben' }, 'Revoked Dec 30, 2026 by Ben'],
  [{ state: 'revoked', revokedBy: 'gone' }, 'Revoked — by someone'],
])('how a token lives: %j', (fields, line) => {
  const nameOf = (id: string) => (id === 'ben' ? 'Ben' : 'someone');
  expect(lifeLine({ ...TOKEN, ...fields }, nameOf, new Date())).toBe(line);
});
