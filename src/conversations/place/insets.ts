import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The space between what stands at a conversation's foot and the end of the screen. */
export function useComposerInset(): number {
  return Math.max(useSafeAreaInsets().bottom, 10);
}

/** How much less than the keyboard's height the foot and the messages rise: most of that space isn't needed then. */
export function useKeyboardOffset(): number {
  return useComposerInset() - 8;
}
