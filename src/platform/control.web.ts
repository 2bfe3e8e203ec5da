import type { KeyboardEvent, MouseEvent } from 'react';

/** For what only a finger or a mouse needs: keyboards and screen readers find another way to the same. */
export const pointersOnly = { 'aria-hidden': true, tabIndex: -1 as const };

/** In a browser, screen readers read the button's own text. */
export function buttonLabel(_text: string): string | undefined {
  return undefined;
}

export function buttonState(on: boolean) {
  return { 'aria-pressed': on };
}

/** For words that can be pressed. To a browser they are no button, so Enter wouldn't press them. */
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

/** The menu key and Shift+F10 do what holding down does. The mouse keeps the browser's own menu. */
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

/** Enter does what holding the message down does, once the key is let go, as on a button. */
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
