import type { Colours } from '#/ui/tokens';
import type { AppTheme } from './messages';

const COLOUR = /^(#[0-9a-f]{3,8}|rgba?\([\d\s.,%]*\))$/i;

/** Leaves out what a page couldn't put into its own styles without a risk. */
export function themeFor(mode: AppTheme['mode'], tokens: Record<string, string>): AppTheme {
  const trimmed = Object.entries(tokens).map(([name, colour]) => [name, colour.trim()] as const);
  return { mode, tokens: Object.fromEntries(trimmed.filter(([, colour]) => COLOUR.test(colour))) };
}

/** The client's colours under the names that pages know them by. */
export function appTheme(c: Colours, dark: boolean): AppTheme {
  return themeFor(dark ? 'dark' : 'light', {
    bg: c.surfaceRoom,
    raised: c.surfaceRaised,
    sunken: c.surfaceSunken,
    text: c.textBody,
    strong: c.textStrong,
    muted: c.textMuted,
    faint: c.textFaint,
    line: c.line,
    grid: c.lineFaint,
    axis: c.lineStrong,
  });
}
