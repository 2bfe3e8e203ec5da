/*
 * Small parts that blocks share: a titled box, an underlined switch, a tick mark and a pill for a
 * state. They keep no state of their own; what they show comes from their props and the theme. The
 * pill turns its tone into one colour and uses it for border, dot and words alike. The tick mark
 * is only drawn here, so the press has to be handled by whatever renders it.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, palette, type } from '#/ui/tokens';
import { type BlockPalette, soft, useBlockPalette } from './palette';

/** The box around data, and around what members fill together. */
export function BlockBox({ title, children }: { title?: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.box}>
      {title ? <Text style={styles.title}>{title}</Text> : null}
      {children}
    </View>
  );
}

/** Underlined words at the edge of a block that show more of it, or show it differently. */
export function BlockSwitch({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable role="button" hitSlop={10} onPress={onPress}>
      <Text style={useStyles().switch}>{label}</Text>
    </Pressable>
  );
}

/** The mark of something that can be ticked; the row around it tells a screen reader. */
export function TickBox({ on, round }: { on: boolean; round?: boolean }) {
  const styles = useStyles();
  // Later styles win: `round` replaces the radius of 5 by 10, half of the 20 wide box, which makes
  // it a circle.
  return (
    <View style={[styles.tickBox, round && styles.round, on && styles.ticked]}>
      {on && <Icon name="check" size={13} strokeWidth={3} color={palette.ink950} />}
    </View>
  );
}

/** A state in a word or two. */
export function StatusPill({ label, tone }: { label: string; tone?: string }) {
  const styles = useStyles();
  const colour = pillColour(useBlockPalette(), tone);
  // The border gets the alpha 66, which is 102 of 255 or 40 percent. soft() keeps the first seven
  // characters, so the colour has to be written as #RRGGBB.
  return (
    <View style={[styles.pill, { borderColor: soft(colour, '66') }]}>
      <View style={[styles.dot, { backgroundColor: colour }]} />
      <Text style={[styles.label, { color: colour }]}>{label}</Text>
    </View>
  );
}

/**
 * Unlike colourForTone, this gives an unknown or missing tone the muted text colour and not one of
 * the series, so "c2" is muted in a pill.
 */
function pillColour(colours: BlockPalette, tone: string | undefined): string {
  switch (tone) {
    case 'success':
    case 'danger':
    case 'warning':
      return colours[tone];
    case 'info':
    case 'tip':
      // A pill draws 'tip' like 'info', and the palette's own tip colour goes to 'merged'.
      return colours.info;
    case 'merged':
      return colours.tip;
    default:
      return colours.c.textMuted;
  }
}

const useStyles = createStyles((c) => ({
  box: {
    gap: 8,
    padding: 12,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  switch: { ...type.small, textDecorationLine: 'underline', color: c.textFaint },
  tickBox: {
    width: 20,
    height: 20,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.lineStrong,
  },
  round: { borderRadius: 10 },
  ticked: { borderColor: palette.signal400, backgroundColor: palette.signal400 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: 6,
    paddingVertical: 3,
    paddingHorizontal: 9,
    borderRadius: 99,
    borderWidth: 1,
  },
  dot: { width: 6, height: 6, borderRadius: 3 },
  label: { flexShrink: 1, minWidth: 0, fontFamily: fonts.sans, fontSize: 12, fontWeight: '500' },
}));
