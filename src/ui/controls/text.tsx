import type { ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon } from '../icon';
import { createStyles, useTheme } from '../theme';
import { type } from '../tokens';

interface TextProps {
  children: ReactNode;
  style?: StyleProp<TextStyle>;
}

/** Names the field or group below it. */
export function Label({ children, style }: TextProps) {
  const styles = useStyles();
  return <Text style={[styles.label, style]}>{children}</Text>;
}

/** Explains the field above it. */
export function Hint({ children, style }: TextProps) {
  const styles = useStyles();
  return <Text style={[styles.hint, style]}>{children}</Text>;
}

/**
 * Says under a field what is wrong, and says it aloud as soon as it appears. On Android that takes
 * `aria-live` on a view: on a text it does nothing.
 */
export function ErrorLine({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View role="alert" aria-live="assertive" style={[styles.error, style]}>
      <Icon name="circle-alert" size={15} color={c.dangerText} style={styles.errorIcon} />
      <Text style={styles.errorText}>{children}</Text>
    </View>
  );
}

/** A name, or what else stands out in a sentence. */
export function Strong({ children }: { children: ReactNode }) {
  return <Text style={useStyles().strong}>{children}</Text>;
}

interface WordsProps {
  children: ReactNode;
  style: StyleProp<TextStyle>;
  lines: number;
}

/** Text in the place's own style, or an element as the caller made it. */
export function Words({ children, style, lines }: WordsProps) {
  if (typeof children !== 'string' && typeof children !== 'number') return children;
  return (
    <Text numberOfLines={lines} style={style}>
      {children}
    </Text>
  );
}

const useStyles = createStyles((c) => ({
  label: { ...type.label, color: c.textFaint, marginTop: 16, marginBottom: 8, marginHorizontal: 2 },
  hint: { ...type.small, color: c.textMuted, marginTop: 8, marginHorizontal: 2 },
  strong: { fontWeight: '600', color: c.textStrong },
  error: { flexDirection: 'row', gap: 6, marginTop: 8, marginHorizontal: 2 },
  errorIcon: { marginTop: 1 },
  errorText: { ...type.small, color: c.dangerText, flex: 1 },
}));
