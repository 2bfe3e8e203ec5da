import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useState } from 'react';
import { Keyboard, TextInput } from 'react-native';
import { KeyboardController, KeyboardEvents } from 'react-native-keyboard-controller';
import { useOnChange } from '#/core/onChange';
import { listFrame } from '#/platform/listFrame';
import { createRevealer, type Revealer } from '#/ui/revealer';

/**
 * Keeps a field in sight while a person writes in it, such as one in a relay's form. The messages rise with
 * the keyboard, and a field in the upper half of the screen would leave it. New messages would push it out
 * too: while somebody is `writing`, the list doesn't follow its end. `newest` is the list's last row.
 */
export function useFieldsInSight(
  list: RefObject<LegendListRef | null>,
  newest: string | undefined,
): { revealer: Revealer; writing: boolean } {
  // The revealer, made once, reads the ref later; the compiler takes that for a read while drawing.
  'use no memo';
  const [writing, setWriting] = useState(false);
  const [revealer] = useState(() => {
    const made = createRevealer(() => scrollerOf(list.current));
    const focus: Revealer['focus'] = (field) => {
      made.focus(field);
      setWriting(field !== null);
    };
    return { ...made, focus };
  });
  useEffect(() => {
    const shown = KeyboardEvents.addListener('keyboardDidShow', revealer.showFocused);
    // A phone's back key hides the keyboard and leaves the field as if somebody still wrote in it. The
    // keyboard takes a moment to hide. By then the person may write in another field, such as that of a new
    // sheet.
    let left: unknown;
    const hiding = KeyboardEvents.addListener('keyboardWillHide', () => {
      left = TextInput.State.currentlyFocusedInput();
    });
    const hidden = KeyboardEvents.addListener('keyboardDidHide', () => {
      if (left === undefined || left === TextInput.State.currentlyFocusedInput()) Keyboard.dismiss();
      left = undefined;
    });
    return () => {
      shown.remove();
      hiding.remove();
      hidden.remove();
    };
  }, [revealer]);

  // The list still believes that it stands at its end, and that the person reads what comes in below.
  // Scrolling it to where it is corrects that.
  useOnChange(newest, () => {
    const messages = list.current;
    if (writing) messages?.scrollToOffset({ offset: messages.getState().scroll, animated: false });
  });
  return { revealer, writing };
}

function scrollerOf(messages: LegendListRef | null) {
  const frame = listFrame(messages);
  if (!messages || !frame) return undefined;
  const scrollBy = (distance: number) => {
    const offset = Math.max(0, messages.getState().scroll + distance);
    messages.scrollToOffset({ offset, animated: true });
  };
  return { frame, covered: KeyboardController.state().height, scrollBy };
}
