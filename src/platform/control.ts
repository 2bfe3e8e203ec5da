import type { AccessibilityActionEvent, TextProps, ViewProps } from 'react-native';

/** For what only a finger or a mouse needs in a browser. On the phone a screen reader may well press it. */
export const pointersOnly: ViewProps = {};

/**
 * Names a button by its text. Android keeps a description until another text replaces it: a button that was
 * busy once would be called busy for good.
 */
export function buttonLabel(text: string): string | undefined {
  return text || undefined;
}

/** Says whether a button is on: to a phone it's "selected", to a browser "pressed". */
export function buttonState(on: boolean): ViewProps {
  return { 'aria-selected': on };
}

/** For words that can be pressed: only a browser needs to be told of its Enter key. */
export const pressesWithEnter: TextProps = {};

/** Offers what holding a control down does to people who can't hold it. */
export function offersHold(onHold: () => void, label: string): ViewProps {
  return {
    accessibilityActions: [{ name: 'hold', label }],
    onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) => {
      if (nativeEvent.actionName === 'hold') onHold();
    },
  };
}

/**
 * A message that is held down as a whole is no stop for a screen reader: the text in it offers the action.
 */
export function opensByKey(_onHold: () => void): ViewProps {
  return { accessible: false, focusable: false, importantForAccessibility: 'no' };
}
