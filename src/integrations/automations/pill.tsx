/*
 * Draws a small rounded label with an optional icon, and holds the colours for its tones. A caller
 * hands over a look: words, and perhaps a tone and an icon. The tone is turned into a background,
 * an ink and sometimes a border colour from the current theme, so a look carries no colours
 * itself.
 */
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, fonts, radius } from '#/ui/tokens';

export interface PillLook {
  tone?: 'gold' | 'failed' | 'ok' | 'pending';
  icon?: IconName;
  text: string;
}

/** How an automation or one of its runs is doing, in a word or two. */
export function Pill({ tone, icon, text }: PillLook) {
  const { c } = useTheme();
  const styles = useStyles();
  const { background, ink, line } = coloursOf(tone, c);
  return (
    <View
      style={[styles.pill, { backgroundColor: background, borderColor: line, borderWidth: line ? 1 : 0 }]}
    >
      {icon && <Icon name={icon} size={11} color={ink} />}
      <Text numberOfLines={1} style={[styles.text, { color: ink }]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * The border hangs on line: gold, failed and pending return one and get a width of 1, while ok and
 * the default leave it out and get 0. A missing tone falls to the default, the muted look.
 */
function coloursOf(tone: PillLook['tone'], c: Colours): { background: string; ink: string; line?: string } {
  switch (tone) {
    case 'gold':
      return { background: c.warningSoft, ink: c.warningText, line: c.warningLine };
    case 'failed':
      return { background: c.dangerSoft, ink: c.dangerText, line: c.dangerLine };
    case 'ok':
      return { background: c.successSoft, ink: c.successText };
    case 'pending':
      return { background: c.agentWash, ink: c.agentInk, line: c.agentLine };
    default:
      return { background: c.surfaceSunken, ink: c.textMuted };
  }
}

const useStyles = createStyles(() => ({
  pill: {
    flexShrink: 0,
    minHeight: 22,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    borderRadius: radius.pill,
  },
  text: { fontFamily: fonts.sans, fontSize: 11.5, fontWeight: '700' },
}));
