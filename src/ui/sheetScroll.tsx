import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, type StyleProp, type TextInput, type ViewStyle } from 'react-native';
import { KeyboardController, KeyboardEvents } from 'react-native-keyboard-controller';
import { RevealContext } from './theme';

interface SheetScrollProps {
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  scrollEnabled?: boolean;
  children?: ReactNode;
}

/** A sheet's body. It keeps the text field that has the focus clear of the keyboard. */
export function SheetScroll({ style, contentStyle, scrollEnabled, children }: SheetScrollProps) {
  // The revealer, made once, reads the ref later; the compiler takes that for a read while drawing.
  'use no memo';
  const scroll = useRef<ScrollView>(null);
  const [revealer] = useState(() => createRevealer(() => scroll.current));

  useEffect(() => {
    const shown = KeyboardEvents.addListener('keyboardDidShow', revealer.reveal);
    return () => shown.remove();
  }, [revealer]);

  return (
    <ScrollView
      ref={scroll}
      style={style}
      contentContainerStyle={contentStyle}
      scrollEnabled={scrollEnabled}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={32}
      onScroll={(event) => revealer.scrolled(event.nativeEvent.contentOffset.y)}
    >
      <RevealContext value={revealer.focus}>{children}</RevealContext>
    </ScrollView>
  );
}

interface Span {
  top: number;
  height: number;
}

/** How far to scroll so that the field stands clear of the body's edges: down is positive. */
export function revealBy(field: Span, body: Span): number {
  const below = field.top + field.height + 16 - (body.top + body.height);
  if (below > 0) return below;
  const above = body.top + 8 - field.top;
  return above > 0 ? -above : 0;
}

function createRevealer(scrollView: () => ScrollView | null) {
  let offset = 0;
  let focused: TextInput | null = null;

  const reveal = () => {
    const body = scrollView();
    const field = focused;
    if (!body || !field) return;
    const frame = body.getNativeScrollRef();
    frame?.measureInWindow((_x, bodyTop, _width, bodyHeight) => {
      field.measureInWindow((_fieldX, top, _fieldWidth, height) => {
        const by = revealBy({ top, height }, { top: bodyTop, height: bodyHeight });
        if (by) body.scrollTo({ y: Math.max(0, offset + by), animated: true });
      });
    });
  };

  return {
    reveal,
    scrolled(y: number) {
      offset = y;
    },
    focus(field: TextInput | null) {
      focused = field;
      if (field && KeyboardController.isVisible()) setTimeout(reveal, 60);
    },
  };
}
