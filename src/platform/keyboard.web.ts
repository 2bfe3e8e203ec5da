/** Browsers see to the keyboard themselves, and make room for it. */

export const holdsWords = false;

export function useKeyboardHeight(): number {
  return 0;
}

export function askForKeyboard(_field: unknown): void {}

export function forgetKeyboard(): void {}
