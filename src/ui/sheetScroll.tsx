import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import { ScrollView } from '#/platform/scrollView';
import { createRevealer, RevealContext } from './revealer';

interface SheetScrollProps {
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  scrollEnabled?: boolean;
  children?: ReactNode;
}

/** A sheet's body. It keeps the text field that has the focus clear of the keyboard. */
export function SheetScroll({ style, contentStyle, scrollEnabled, children }: SheetScrollProps) {
  // The revealer reads `scroll` only later. The React Compiler takes that for a read while drawing, and refuses it.
  'use no memo';
  const scroll = useRef<ScrollView>(null);
  const offset = useRef(0);
  const [revealer] = useState(() =>
    createRevealer(() => {
      const body = scroll.current;
      const frame = body?.getNativeScrollRef();
      if (!body || !frame) return undefined;
      const scrollBy = (distance: number) =>
        body.scrollTo({ y: Math.max(0, offset.current + distance), animated: true });
      return { frame, scrollBy };
    }),
  );

  useEffect(() => {
    const shown = KeyboardEvents.addListener('keyboardDidShow', revealer.showFocused);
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
      // With less than one report for each frame, a phone may leave out where the scrolling came to rest.
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
    >
      <RevealContext value={revealer}>{children}</RevealContext>
    </ScrollView>
  );
}
