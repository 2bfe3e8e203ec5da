import { useComposerInset } from '#/composer/inset';

/**
 * How much less than the keyboard's height the foot and the messages rise: above a keyboard, the foot needs
 * little of the space that it leaves below itself.
 */
export function useKeyboardOffset(): number {
  return useComposerInset() - 8;
}
