import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The space between what stands at a conversation's foot and the end of the screen. */
export function useComposerInset(): number {
  return Math.max(useSafeAreaInsets().bottom, 10);
}
