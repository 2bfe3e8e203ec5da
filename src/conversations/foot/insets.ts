import { useComposerInset } from '#/composer/inset';

/**
 * How much less than the keyboard's height the foot rises: the keyboard covers the space below it as well.
 */
export function useKeyboardOffset(): number {
  return useComposerInset() - 8;
}
