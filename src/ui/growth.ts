import { useWindowSize } from '#/platform/windowSize';

/** How many times its usual size a box needs, so that the phone's large letters fit in. Small ones leave it as it is. */
export function useGrowth(): number {
  return Math.max(1, useWindowSize().fontScale);
}
