/*
 * Checks that levels are merged by their loudest, stretched, kept from going negative, or replaced
 * by 12.
 */
import { resample } from './levels';

test.each([
  [[10, 50, 30, 80], 2, [50, 80]],
  [[10, 50], 4, [10, 10, 50, 50]],
  [[1, 2, 3, 4, 5], 3, [1, 3, 5]],
  [[], 3, [12, 12, 12]],
  [[-5], 1, [0]],
])('%j in %d bars', (levels, bars, expected) => expect(resample(levels, bars)).toEqual(expected));
