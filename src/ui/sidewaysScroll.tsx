import { type ScrollViewProps, StyleSheet, View } from 'react-native';
import { scrollsInside } from '#/platform/insideHeld';
import { ScrollView } from '#/platform/scrollView';
import { Pressable, useOfferedHold } from './pressable';

/** Scrolls sideways in a page that goes up and down, also inside a message. */
export function SidewaysScroll({ contentContainerStyle, children, ...props }: ScrollViewProps) {
  const held = useOfferedHold() !== undefined;
  const style = [styles.content, contentContainerStyle];
  return (
    <ScrollView
      horizontal
      nestedScrollEnabled
      keyboardShouldPersistTaps="always"
      showsHorizontalScrollIndicator={false}
      style={styles.frame}
      {...props}
      contentContainerStyle={styles.room}
    >
      {held && !scrollsInside ? (
        // Answers to a touch in place of the message around: only from a view inside can the finger still be
        // taken to scroll.
        <Pressable accessible={false} focusable={false} importantForAccessibility="no" style={style}>
          {children}
        </Pressable>
      ) : (
        <View style={style}>{children}</View>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // A scroll view grows by itself. In a box as wide as its content, a phone made it as high as the whole
  // message.
  frame: { flexGrow: 0 },
  room: { flexGrow: 1 },
  content: { flexGrow: 1, flexDirection: 'row' },
});
