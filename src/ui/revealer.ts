import { createContext } from 'react';
import type { TextInput, View } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

type Target = Pick<View, 'measureInWindow'>;

/** Scrolls a sheet or list so that something inside it can be seen. */
export interface Revealer {
  show(target: Target): void;
  /** For text fields, which stay in view while the keyboard comes. Null when the field has lost the focus. */
  focus(field: TextInput | null): void;
  /** Shows the focused field again. */
  showFocused(): void;
}

/** The revealer of the sheet or the list around. */
export const RevealContext = createContext<Revealer | null>(null);

interface Scroller {
  /** The visible box around the content that scrolls. */
  frame: Target;
  /** How much of the frame lies under the keyboard. */
  covered?: number;
  scrollBy: (distance: number) => void;
}

export function createRevealer(scroller: () => Scroller | undefined): Revealer {
  let focused: TextInput | null = null;

  const show = (target: Target) => {
    const around = scroller();
    around?.frame.measureInWindow((_x, top, _width, height) => {
      const body = { top, height: height - (around.covered ?? 0) };
      target.measureInWindow((_targetX, y, _targetWidth, size) => {
        const by = revealBy({ top: y, height: size }, body);
        if (by) around.scrollBy(by);
      });
    });
  };
  const showFocused = () => {
    if (focused) show(focused);
  };

  return {
    show,
    showFocused,
    focus(field) {
      focused = field;
      if (field && KeyboardController.isVisible()) setTimeout(showFocused, 60);
    },
  };
}

interface Span {
  top: number;
  height: number;
}

/** How far to scroll so that something stands clear of the body's edges: down is positive. */
export function revealBy(target: Span, body: Span): number {
  const below = target.top + target.height + 16 - (body.top + body.height);
  if (below > 0) return below;
  const above = body.top + 8 - target.top;
  return above > 0 ? -above : 0;
}
