import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '#/platform/keyboard';
import { useWindowSize } from '#/platform/windowSize';

/** The bar at the top of the screen, and a little air. */
const HEADER = 64;

/** How high something may grow above what is `below`: an open keyboard leaves little of a low screen. */
export function useRoomAbove(below: number): number {
  const screen = useWindowSize().height;
  const { top } = useSafeAreaInsets();
  return screen - top - HEADER - below - useKeyboardHeight();
}
