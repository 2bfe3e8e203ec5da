import { useWindowSize } from '#/platform/windowSize';

/**
 * How much larger than usual a box has to be for the phone's letters: 2 for those of twice the size, and 1 for usual and
 * small ones.
 */
export function useGrowth(): number {
  return Math.max(1, useWindowSize().fontScale);
}
