/*
 * Checks the status against a fixed clock: an end one second later still counts, an end at that
 * very instant doesn't.
 */
import { doNotDisturb } from './doNotDisturb';

const NOW = Date.parse('2027-03-10T11:00:00Z');

test.each([
  [undefined, false],
  [{ emoji: '🌴', text: 'Away' }, false],
  [{ emoji: '🔕', text: '' }, true],
  [{ emoji: '🔕', text: '', expiresAt: null }, true],
  [{ emoji: '🔕', text: '', expiresAt: '2027-03-10T11:00:01Z' }, true],
  [{ emoji: '🔕', text: '', expiresAt: '2027-03-10T11:00:00Z' }, false],
])('%j', (status, expected) => expect(doNotDisturb(status, NOW)).toBe(expected));
