import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Gradient } from '#/platform/gradient';
import { GoldEdge } from '#/ui/controls/card';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, type } from '#/ui/tokens';

/** The width of a card among others in a row. */
export const NEED_WIDTH = 272;

type NeedTone = 'approval' | 'agent';

interface NeedCardProps {
  tone?: NeedTone;
  icon: IconName;
  /** What it is and where it comes from, on one line. */
  kicker: string;
  children: ReactNode;
  /** Shows the words in full, however many lines they take. */
  whole?: boolean;
  /** What stands below the words, and takes taps of its own. */
  subject?: ReactNode;
  /** The buttons. */
  actions?: ReactNode;
  onPress?: () => void;
  /** As wide as the place it stands in. */
  wide?: boolean;
}

function needLook(tone: NeedTone | undefined, c: Colours) {
  switch (tone) {
    case 'approval':
      return { line: c.warningLine, wash: c.warningGlow, ink: c.warningText };
    case 'agent':
      return { line: c.agentLine, wash: c.agentWash, ink: c.agentInk };
    default:
      return { line: c.line, wash: undefined, ink: c.textFaint };
  }
}

/** One thing that waits for the person, said in a few lines. */
export function NeedCard({
  tone,
  icon,
  kicker,
  children,
  whole,
  subject,
  actions,
  onPress,
  wide,
}: NeedCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { line, wash, ink } = needLook(tone, c);
  const words = (
    <>
      <View style={styles.head}>
        <Icon name={icon} size={14} color={ink} />
        <Text numberOfLines={1} style={[styles.kicker, { color: ink }]}>
          {kicker}
        </Text>
      </View>
      <Text numberOfLines={whole ? undefined : 3} style={styles.body}>
        {children}
      </Text>
    </>
  );
  return (
    <View style={[styles.card, { borderColor: line }, !wide && styles.narrow]}>
      {wash && <Gradient to="bottom" colours={[wash, c.surfaceRaised]} />}
      {tone === 'approval' && <GoldEdge />}
      {/* Not around the buttons: a screen reader finds no button inside another. */}
      {onPress ? (
        <Pressable
          role="button"
          onPress={onPress}
          style={({ pressed }) => [styles.words, !subject && styles.filling, pressed && styles.pressed]}
        >
          {words}
        </Pressable>
      ) : (
        <View style={[styles.words, !subject && styles.filling]}>{words}</View>
      )}
      {subject && <View style={[styles.subject, styles.filling]}>{subject}</View>}
      {actions && <View style={styles.actions}>{actions}</View>}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: { borderWidth: 1, borderRadius: 16, backgroundColor: c.surfaceRaised, overflow: 'hidden' },
  narrow: { width: NEED_WIDTH },
  // Fills the height of the tallest card in a row, so that the buttons of all stand on one line.
  filling: { flexGrow: 1 },
  words: { gap: 8, paddingTop: 13, paddingHorizontal: 14, paddingBottom: 12 },
  pressed: { opacity: 0.6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  kicker: { ...type.small, flex: 1, fontWeight: '600' },
  body: { ...type.body, fontSize: 14.5, color: c.textBody },
  subject: { paddingHorizontal: 14, paddingBottom: 14 },
  // With large letters they don't fit beside one another.
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 14, paddingBottom: 14 },
}));
