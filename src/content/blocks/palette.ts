import { memoized } from '#/core/memoized';
import { useTheme } from '#/ui/theme';
import { type Colours, palette } from '#/ui/tokens';

export type BlockPalette = ReturnType<typeof paletteOf>;

/** The colours that all blocks are drawn with, beside those of the theme. */
export function useBlockPalette(): BlockPalette {
  const { c, dark } = useTheme();
  return (dark ? ofDark : ofLight)(c);
}

const ofLight = memoized((c: Colours) => paletteOf(c, false));
const ofDark = memoized((c: Colours) => paletteOf(c, true));

function paletteOf(c: Colours, dark: boolean) {
  const info = dark ? '#5B9BD5' : '#2F6DA8';
  const tip = dark ? '#9A82CF' : '#6B53A3';
  return {
    c,
    dark,
    info,
    tip,
    success: dark ? palette.moss400 : palette.moss500,
    warning: dark ? palette.amber300 : palette.amber700,
    danger: dark ? palette.ember400 : palette.ember600,
    series: dark
      ? [palette.signal400, info, tip, palette.amber300, palette.moss400, palette.ember400]
      : [palette.signal600, info, tip, palette.amber400, palette.moss500, palette.ember500],
    accent: palette.signal400,
    accentInk: palette.ink950,
  };
}

/** A light wash of a colour; `alpha` as two hexadecimal digits. */
export const soft = (colour: string, alpha = '24') => `${colour.slice(0, 7)}${alpha}`;

/** "c2" is the second colour of the series. What has no tone gets the colour of its position. */
export function colourForTone(colours: BlockPalette, tone: string | undefined, position = 0): string {
  const { series } = colours;
  const numbered = /^c(\d+)$/.exec(tone ?? '');
  if (numbered) return series[Number(numbered[1]) - 1] ?? (series[0] as string);
  if (tone === 'success' || tone === 'warning' || tone === 'danger' || tone === 'info') return colours[tone];
  return series[position % series.length] as string;
}
