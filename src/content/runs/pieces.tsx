/*
 * Holds the parts that the cards of a run share: the frame, the round icon, a plain sentence and a
 * button that calls the server. A `Tone` chosen by the card picks the colours of the frame and the
 * disc. `CallButton` keeps its own busy state and can also join a shared one, which is how several
 * buttons for one decision keep each other from being pressed.
 */
import type { ComponentProps, ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn, FadeInDown, ReduceMotion } from 'react-native-reanimated';
import { type Busy, useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { GoldEdge } from '#/ui/controls/card';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, type } from '#/ui/tokens';

/**
 * `ReduceMotion.Never` makes the animation play even where the phone asks for less motion. A
 * component that wants to respect that wish has to leave the animation out itself.
 */
export const fadeIn = FadeIn.duration(220).reduceMotion(ReduceMotion.Never);
/** Components leave this out where the phone asks for reduced motion. */
export const slideIn = FadeInDown.duration(240).reduceMotion(ReduceMotion.Never);

/**
 * Each tone is also the name of a style in `useStyles`, which `TicketCard` looks up by it. A new
 * tone needs an entry there.
 */
export type Tone = 'plain' | 'quiet' | 'warning' | 'danger';

interface TicketCardProps {
  tone: Tone;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The frame of a run's ticket. */
export function TicketCard({ tone, style, children }: TicketCardProps) {
  const styles = useStyles();
  // The glow is placed absolutely and comes before the children, so it lies behind them and takes
  // no room. The caller's `style` comes last and can override the tone.
  return (
    <Animated.View entering={fadeIn} style={[styles.card, styles[tone], style]}>
      {tone === 'warning' && (
        <>
          <View style={styles.glow} />
          <GoldEdge />
        </>
      )}
      {children}
    </Animated.View>
  );
}

function discLook(tone: Tone, c: Colours) {
  switch (tone) {
    case 'warning':
      return { back: c.warningSoft, line: c.warningLine, ink: c.warningText };
    case 'danger':
      return { back: c.dangerSoft, line: c.dangerLine, ink: c.dangerText };
    // "plain" and "quiet" share one look here. They differ in the frame and in the colour of the
    // words.
    default:
      return { back: c.surfaceSelected, line: c.line, ink: c.textMuted };
  }
}

/** Stands where a working agent shows its face. */
export function Disc({ icon, tone = 'plain' }: { icon: IconName; tone?: Tone }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { back, line, ink } = discLook(tone, c);
  return (
    <View style={[styles.disc, { backgroundColor: back, borderColor: line }]}>
      <Icon name={icon} size={15} color={ink} />
    </View>
  );
}

interface SentenceProps {
  icon: IconName;
  tone: Tone;
  children: ReactNode;
}

/** The words of a ticket that has nothing to unfold. */
export function Sentence({ icon, tone, children }: SentenceProps) {
  const styles = useStyles();
  return (
    <View style={styles.sentence}>
      <Disc icon={icon} tone={tone} />
      <Text style={[styles.words, tone === 'quiet' && styles.quietWords]}>{children}</Text>
    </View>
  );
}

interface CallButtonProps extends Omit<ComponentProps<typeof Button>, 'onPress' | 'busy' | 'disabled'> {
  call: () => Promise<unknown>;
  /** Shared by buttons for one decision, such as "Allow" and "Deny": while one is busy, the others rest. */
  among?: Busy;
}

/** Calls the server, one press at a time. The event that follows changes the run's ticket. */
export function CallButton({ call, among, ...look }: CallButtonProps) {
  const { busy, run } = useBusy();
  // With `among`, a press passes through two states: the shared one runs `start`, which runs the
  // call under this button's own. Returning the result of `run` lets the shared state last as long
  // as the call.
  const start = () => run(call);
  // A caller may replace `size`, which stands before the spread, but not what follows it. The
  // button that was pressed is left out of `disabled`, so it shows as busy while its neighbours
  // rest.
  return (
    <Button
      size="sm"
      {...look}
      busy={busy}
      disabled={among?.busy && !busy}
      onPress={among ? () => among.run(start) : start}
    />
  );
}

const useStyles = createStyles((c) => ({
  card: { borderWidth: 1, borderRadius: 14, overflow: 'hidden' },
  plain: { borderColor: c.line, backgroundColor: c.surfaceRaised },
  quiet: { borderColor: c.lineFaint, backgroundColor: c.surfaceSunken },
  warning: { borderColor: c.warningLine, backgroundColor: c.surfaceRaised },
  glow: { position: 'absolute', inset: 0, backgroundColor: c.warningGlow },
  danger: { borderColor: c.dangerLine, backgroundColor: c.dangerSoft },
  disc: {
    width: 30,
    height: 30,
    borderRadius: 15,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sentence: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  words: { ...type.body, flex: 1, marginTop: 4, color: c.textBody },
  quietWords: { color: c.textMuted },
}));
