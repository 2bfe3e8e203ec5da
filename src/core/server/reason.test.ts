/*
 * Checks that only an uncoded error with words speaks for itself; coded, wordless and null
 * failures give the fallback.
 */
import { reasonOf } from './reason';
import { ApiError } from './request';

test.each([
  [new ApiError('Only owners can do that.', 403), 'Only owners can do that.'],
  [Object.assign(new Error("Call to function 'ExpoAudio.stop' has been rejected."), { code: 'ERR' }), 'No.'],
  [new Error(''), 'No.'],
  [null, 'No.'],
])('of %p', (failure, reason) => {
  expect(reasonOf(failure, 'No.')).toBe(reason);
});
