/*
 * Checks placeOf for a commit with five files, a file without a commit, and a repository alone.
 */
import { placeOf } from './factOrigin';

test.each([
  [
    { commit: '4be81c09d2aa', paths: ['a.ts', 'b.ts', 'c.ts', 'd.ts', 'e.ts'] },
    'tides@4be81c0 · a.ts, b.ts +3',
  ],
  [{ paths: ['a.ts'] }, 'tides · a.ts'],
  [{}, 'tides'],
])('a fact from %j', (context, expected) => {
  expect(placeOf({ repository: 'tides', ...context } as never)).toBe(expected);
});
