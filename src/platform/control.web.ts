import type { KeyboardEvent, MouseEvent } from 'react';

/** For what only a finger or a mouse needs: others find the same elsewhere. */
export const pointersOnly = { 'aria-hidden': true, tabIndex: -1 as const };

/** A browser reads the button itself. */
export function buttonLabel(_text: string): string | undefined {
  return undefined;
}

export function buttonState(on: boolean) {
  return { 'aria-pressed': on };
}

/** For words that can be pressed: they are no button to a browser. */
export const pressesWithEnter = {
  onKeyDown({ key, repeat, currentTarget }: KeyboardEvent<HTMLElement>) {
    if (key === 'Enter' && !repeat) currentTarget.click();
  },
};

let byKey = false;
const follow = ({ type }: Event) => {
  byKey = type === 'keydown';
};
document.addEventListener('keydown', follow, true);
document.addEventListener('pointerdown', follow, true);

/** By the menu key or Shift+F10. The mouse keeps the browser's own menu. */
export function offersHold(onHold: () => void, _label: string) {
  return {
    onContextMenu(event: MouseEvent) {
      if (!byKey || document.activeElement !== event.currentTarget) return;
      event.preventDefault();
      onHold();
    },
  };
}

/** Where Enter went down. */
let pressed: EventTarget | null = null;

/** Enter opens it, as it presses a button: once the key is let go. */
export function opensByKey(onHold: () => void) {
  return {
    tabIndex: 0 as const,
    role: 'article' as const,
    onKeyDown(event: KeyboardEvent) {
      pressed = event.key === 'Enter' ? event.target : null;
    },
    onKeyUp(event: KeyboardEvent) {
      // Not for a link or button inside.
      const opens = event.key === 'Enter' && event.target === event.currentTarget && event.target === pressed;
      pressed = null;
      if (opens) onHold();
    },
  };
}
