/*
 * Runs both checks over the same ids: names of folders, empty and non-text values fail both, while
 * characters that encoding makes harmless fail only safeId.
 */
import { safeEncodedId, safeId } from './ids';

test.each([
  ['m_1-A.b', true, true],
  ['..', false, false],
  ['.', false, false],
  ['', false, false],
  [undefined, false, false],
  [['a', 'b'], false, false],
  ['../runs/r1/approve', false, true],
  ['a\\b', false, true],
  ['a?b=c', false, true],
  ['a#b', false, true],
  ['%2e%2e', false, true],
  ['a\tb', false, true],
])('%p in a path as it is: %s, encoded: %s', (id, plain, encoded) => {
  expect(safeId(id)).toBe(plain ? id : null);
  expect(safeEncodedId(id)).toBe(encoded ? id : null);
});
