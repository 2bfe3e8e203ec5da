import { useComposerInset } from '#/composer/inset';

/** How much less than the keyboard's height the foot and the messages rise: most of that space isn't needed then. */
export function useKeyboardOffset(): number {
  return useComposerInset() - 8;
}
