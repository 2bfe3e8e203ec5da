/*
 * Draws a raised box around its children, with a gradient fading to the right over its left part.
 * coloursOf is where a tone becomes colours: RelayFrame takes the tint from it, and whoever fills
 * the box can take the accent for words and signs. Both have to be given the same tone to match.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Gradient } from '#/platform/gradient';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, withAlpha } from '#/ui/tokens';

interface RelayFrameProps {
  tone: string;
  padding?: number;
  gap?: number;
  children: ReactNode;
}

/** Sets apart what a relay posted, with a breath of its colour. */
export function RelayFrame({ tone, padding = 10, gap, children }: RelayFrameProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { tint } = coloursOf(tone, c);
  return (
    <View style={styles.frame}>
      {tint && (
        <Gradient colours={[withAlpha(tint, 0.07), withAlpha(tint, 0)]} to="right" style={styles.tint} />
      )}
      <View style={{ padding, gap }}>{children}</View>
    </View>
  );
}

const MERGED = '#8957E5';

/** The colour of a frame's edge, and that of the words and signs in it. */
export function coloursOf(tone: string | undefined, c: Colours): { tint?: string; accent: string } {
  // The first three tones double as keys of the theme's colours, which is why c[tone] works for
  // them.
  switch (tone) {
    case 'success':
    case 'danger':
    case 'warning':
      return { tint: c[tone], accent: c[tone] };
    case 'info':
      return { tint: '#2F6DA8', accent: c.textLink };
    case 'merged':
      return { tint: MERGED, accent: MERGED };
    // An unknown or absent tone has no tint, so RelayFrame leaves the gradient out.
    default:
      return { accent: c.textMuted };
  }
}

const useStyles = createStyles((c) => ({
  frame: {
    marginTop: 6,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  tint: { position: 'absolute', top: 0, bottom: 0, left: 0, width: '45%' },
}));
