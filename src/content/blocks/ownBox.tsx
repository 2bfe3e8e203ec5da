/*
 * Draws a dashed box with a line of words and a dismiss button above the content it is given. It
 * doesn't hide itself: a press only calls `onDismiss`, and the box stays until its parent stops
 * rendering it.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Shielded } from './blockView';

interface OwnBoxProps {
  /** The words above the content, which say that nobody else sees it. */
  line: string;
  onDismiss: () => void;
  children: ReactNode;
}

/** Something among the messages that only this person sees. */
export function OwnBox({ line, onDismiss, children }: OwnBoxProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Only the children are inside `Shielded`; the line and the button stand outside it.
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <Text style={styles.line}>{line}</Text>
        <Pressable role="button" aria-label="Dismiss" hitSlop={12} onPress={onDismiss}>
          <Icon name="x" size={15} color={c.textMuted} />
        </Pressable>
      </View>
      <Shielded item={null}>{children}</Shielded>
    </View>
  );
}

/**
 * Without `flexShrink` on the line, long words would push the button out of the row, as React
 * Native doesn't shrink items by default.
 */
const useStyles = createStyles((c) => ({
  box: {
    gap: 6,
    padding: 10,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 10,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceSunken,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  line: { ...type.meta, flexShrink: 1, color: c.textFaint },
}));
