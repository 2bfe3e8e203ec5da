import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect, useState } from 'react';
import type { ScrollView, TextInput } from 'react-native';
import { KeyboardController, KeyboardEvents } from 'react-native-keyboard-controller';
import { revealBy } from '#/ui/sheetScroll';

/**
 * Keeps the field in sight that a person writes into in a message, such as a relay's form. The messages rise with
 * the keyboard, and what stands in the upper half of the screen would leave it. Returns what fields report to.
 */
export function useFieldsInSight(list: RefObject<LegendListRef | null>): (field: TextInput | null) => void {
  // The revealer, made once, reads the ref later; the compiler takes that for a read while drawing.
  'use no memo';
  const [{ reveal, focus }] = useState(() => createRevealer(() => list.current));
  useEffect(() => {
    const shown = KeyboardEvents.addListener('keyboardDidShow', reveal);
    return () => shown.remove();
  }, [reveal]);
  return focus;
}

function createRevealer(list: () => LegendListRef | null) {
  let focused: TextInput | null = null;

  const reveal = () => {
    const messages = list();
    const field = focused;
    const frame = (messages?.getNativeScrollRef() as ScrollView | undefined)?.getNativeScrollRef?.();
    if (!messages || !field || !frame) return;
    const { height: covered } = KeyboardController.state();
    frame.measureInWindow((_x, bodyTop, _width, bodyHeight) => {
      field.measureInWindow((_fieldX, top, _fieldWidth, height) => {
        const by = revealBy({ top, height }, { top: bodyTop, height: bodyHeight - covered });
        const offset = Math.max(0, messages.getState().scroll + by);
        if (by) messages.scrollToOffset({ offset, animated: true });
      });
    });
  };

  return {
    reveal,
    focus(field: TextInput | null) {
      focused = field;
      if (field && KeyboardController.isVisible()) setTimeout(reveal, 60);
    },
  };
}
