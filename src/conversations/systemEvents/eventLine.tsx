/*
 * Draws one centred line with an optional icon, the words and the time, for events that need no
 * card. The caller sets how many lines the words may fill.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface EventLineProps {
  icon?: IconName;
  /**
   * Set inside a Text, so plain strings and nested Text elements both fit.
   */
  children: ReactNode;
  /** How many lines the words may take. */
  lines: number;
  /** When it happened. */
  at: string;
}

/** Tells in the middle of a conversation what happened in passing. */
export function EventLine({ icon, children, lines, at }: EventLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  return (
    <View style={styles.line}>
      {icon && <Icon name={icon} size={14} color={c.textFaint} />}
      <Text numberOfLines={lines} style={styles.words}>
        {children}
      </Text>
      <Text numberOfLines={1} style={styles.time}>
        {formatTime(at, today)}
      </Text>
    </View>
  );
}

/**
 * On a narrow screen the words give way: they may shrink and wrap, while `flexShrink: 0` keeps the
 * time at its full width.
 */
const useStyles = createStyles((c) => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    paddingHorizontal: 24,
    paddingVertical: 7,
  },
  words: { ...type.small, color: c.textMuted, textAlign: 'center', flexShrink: 1 },
  time: { ...type.meta, color: c.textFaint, flexShrink: 0 },
}));
