/*
 * Draws a short state as a coloured pill, cut off after one line. The tone alone decides the
 * colours, which come from the current theme at each draw, so they follow a change of theme.
 */
import { Text, View } from 'react-native';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, radius, type } from '#/ui/tokens';
import type { StateTone } from '../words';

/**
 * Text and background are chosen as a pair, so a new tone needs both. A tone without a case of its
 * own gets the muted look.
 */
function look(tone: StateTone, c: Colours): { text: string; background: string } {
  switch (tone) {
    case 'ok':
      return { text: c.successText, background: c.successSoft };
    case 'danger':
      return { text: c.dangerText, background: c.dangerSoft };
    case 'warning':
      return { text: c.warningText, background: c.warningSoft };
    case 'agent':
      return { text: c.agentInk, background: c.agentWash };
    default:
      return { text: c.textMuted, background: c.surfaceSunken };
  }
}

export function StatePill({ tone, children }: { tone: StateTone; children: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { text, background } = look(tone, c);
  return (
    <View style={[styles.pill, { backgroundColor: background }]}>
      <Text numberOfLines={1} style={[styles.text, { color: text }]}>
        {children}
      </Text>
    </View>
  );
}

const useStyles = createStyles(() => ({
  pill: {
    height: 22,
    flexShrink: 1,
    alignSelf: 'flex-start',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: radius.pill,
  },
  text: { ...type.meta, fontWeight: '600' },
}));
