/*
 * Checks which of `isRefusal`, `isUndone` and `isGone` hold for an `ApiError`, given its status
 * and whether it is foreign.
 */
import { ApiError } from '#/core/server/request';
import { isGone, isRefusal, isUndone } from './retry';

test.each([
  ['no answer', 0, false, ''],
  ['a missing right', 403, false, 'refused undone gone'],
  ['a deleted record', 404, false, 'refused undone gone'],
  ['a conflict', 409, false, 'refused undone'],
  ['a proxy whose server restarts', 404, true, 'undone'],
  ['a slow call', 408, false, ''],
  ['too many calls', 429, false, 'undone'],
  ['a broken server', 502, true, ''],
])('%s (%i)', (_, status, foreign, expected) => {
  const failure = new ApiError('No.', status, foreign);
  // A check that doesn't hold leaves `false`, which is filtered out: 429 gives just 'undone'.
  const found = [isRefusal(failure) && 'refused', isUndone(failure) && 'undone', isGone(failure) && 'gone'];
  expect(found.filter(Boolean).join(' ')).toBe(expected);
});
