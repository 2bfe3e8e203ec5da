/*
 * Holds the colours, sizes and text styles that the interface is drawn with. Raw colours sit in
 * `palette`; `light` and `dark` give them out to roles, and the list of roles is taken from the
 * keys of `light`, so a new role starts there and the compiler then asks `dark` for it. For
 * stronger contrast, `withContrast` lays a few quieter roles anew over either set. Text styles are
 * built from `size` and `fonts`, so a change to one of those sizes reaches the styles that name
 * it.
 */
import type { TextStyle } from 'react-native';
import { hashOf } from '#/core/text/hash';
import { families } from '#/platform/fonts';
import { capitals } from '#/platform/letterCase';

/** Colours that look the same in light and dark: the tab capsule, badges, halos, agent marks. */
export const palette = {
  paper: '#FCFBF8',
  ink50: '#F8F6F1',
  ink100: '#F2EFE8',
  ink150: '#EBE7DE',
  ink200: '#E1DCD1',
  ink300: '#C9C3B6',
  ink400: '#A29C8F',
  ink500: '#716B60',
  ink600: '#58534A',
  ink700: '#3B3832',
  ink800: '#2A2824',
  ink850: '#22201D',
  ink900: '#1B1A17',
  ink950: '#131210',
  signal50: '#F6FBE1',
  signal100: '#ECF7C2',
  signal200: '#E0F29A',
  signal300: '#D4EE73',
  signal400: '#C6E84B',
  signal500: '#AFD12E',
  signal600: '#86A31A',
  signal700: '#5B7010',
  signal800: '#3E4D0B',
  signal900: '#283207',
  ember50: '#FCF1EC',
  ember100: '#F8E0D6',
  ember200: '#F0BFAD',
  ember400: '#E2734F',
  ember500: '#D0532F',
  ember600: '#B23D1D',
  ember700: '#8C2E15',
  moss100: '#E2EEDC',
  moss400: '#6DB264',
  moss500: '#45893E',
  moss700: '#2C5C27',
  amber100: '#F7EBCF',
  amber200: '#F1D492',
  amber300: '#EBC56E',
  amber400: '#E0A93A',
  amber700: '#7A5510',
} as const;

/**
 * The keys here define `Colours`, so removing or renaming one breaks `dark` and the users of that
 * role at compile time. A role whose look is wanted in one theme alone still needs a value here:
 * `codeBlockLine` and `warningEdge` are transparent in light and visible in dark.
 */
export const light = {
  surfaceApp: palette.ink50,
  surfaceRoom: palette.paper,
  surfaceRaised: '#FFFFFF',
  surfaceSunken: palette.ink100,
  surfaceHover: palette.ink100,
  surfaceSelected: palette.ink150,
  surfaceCode: palette.ink100,
  surfaceInverse: palette.ink900,
  codeBlockBg: palette.ink900,
  codeBlockText: palette.ink100,
  codeBlockLine: 'transparent',
  textStrong: palette.ink950,
  textBody: palette.ink900,
  textMuted: palette.ink600,
  textFaint: palette.ink500,
  textInverse: palette.paper,
  textLink: palette.ink900,
  line: palette.ink200,
  lineStrong: palette.ink300,
  lineFaint: palette.ink150,
  actionPrimaryBg: palette.ink900,
  actionPrimaryText: palette.paper,
  controlChecked: palette.ink900,
  agent: palette.signal400,
  agentStrong: palette.signal500,
  agentSoft: palette.signal100,
  agentWash: palette.signal50,
  agentLine: palette.signal200,
  agentInk: palette.signal800,
  agentOn: palette.ink950,
  agentLogMarker: palette.signal700,
  reactionMineBg: 'rgba(27,95,208,0.10)',
  reactionMineLine: 'rgba(27,95,208,0.55)',
  reactionMineText: '#1B5FD0',
  mentionBg: palette.ink150,
  mentionText: palette.ink900,
  mentionPersonBg: 'rgba(27,95,208,0.09)',
  mentionPersonText: '#1B5FD0',
  mentionAgentBg: palette.signal100,
  mentionAgentText: palette.signal800,
  mentionMeBg: palette.amber100,
  mentionMeText: palette.amber700,
  danger: palette.ember600,
  dangerText: palette.ember600,
  dangerSoft: palette.ember50,
  dangerLine: palette.ember200,
  success: palette.moss500,
  successText: palette.moss700,
  successSoft: palette.moss100,
  warning: palette.amber400,
  warningText: palette.amber700,
  warningSoft: palette.amber100,
  warningLine: palette.amber300,
  warningGlow: palette.amber100,
  warningEdge: 'transparent',
  scrim: 'rgba(10,10,9,0.38)',
  hallwayBg: palette.ink900,
  hallwayLine: 'rgba(255,255,255,0.08)',
  hallwayText: palette.ink100,
  hallwayTextMuted: palette.ink300,
  hallwayTextFaint: palette.ink400,
  hallwaySheet: palette.ink850,
};

/** `#RRGGBB` with an opacity; any other colour as it is. */
export function withAlpha(colour: string, opacity: number): string {
  // Without a match `exec` gives null, and the empty array in its place leaves the three parts
  // undefined. The pattern is anchored at both ends, so `#FFF`, `#RRGGBBAA` and `rgba(…)` don't
  // match.
  const [, red, green, blue] = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(colour) ?? [];
  // The parts are still strings here, so the "00" of black counts as present; testing the parsed
  // numbers instead would turn black away.
  if (!red || !green || !blue) return colour;
  // From base 16: `#1B5FD0` becomes 27, 95 and 208, and with an opacity of 0.1 the result is
  // `rgba(27, 95, 208, 0.1)`.
  const channels = [red, green, blue].map((hex) => Number.parseInt(hex, 16));
  // The opacity goes in as given, without being clamped to the range from 0 to 1.
  return `rgba(${channels.join(', ')}, ${opacity})`;
}

/** One colour for each role on the screen. */
export type Colours = Readonly<Record<keyof typeof light, string>>;

/**
 * Several soft fills and lines are translucent, so the surface below shows through. Their channels
 * repeat palette colours by hand: 198,232,75 is `signal400` and 224,169,58 is `amber400`. Changing
 * the palette entry doesn't change them, so both places have to be edited together.
 */
export const dark: Colours = {
  surfaceApp: palette.ink950,
  surfaceRoom: '#191815',
  surfaceRaised: '#211F1C',
  surfaceSunken: '#141310',
  surfaceHover: '#1F1E1A',
  surfaceSelected: '#2A2824',
  surfaceCode: '#262420',
  surfaceInverse: palette.paper,
  codeBlockBg: '#0F0E0C',
  codeBlockText: palette.ink150,
  codeBlockLine: '#2A2824',
  textStrong: '#FFFFFF',
  textBody: palette.ink100,
  textMuted: palette.ink300,
  textFaint: palette.ink400,
  textInverse: palette.ink950,
  textLink: palette.ink50,
  line: '#2E2C27',
  lineStrong: '#423F38',
  lineFaint: '#24221E',
  actionPrimaryBg: palette.paper,
  actionPrimaryText: palette.ink950,
  controlChecked: palette.paper,
  agent: palette.signal400,
  agentStrong: palette.signal500,
  agentSoft: 'rgba(198,232,75,0.14)',
  agentWash: 'rgba(198,232,75,0.06)',
  agentLine: 'rgba(198,232,75,0.28)',
  agentInk: palette.signal300,
  agentOn: palette.ink950,
  agentLogMarker: palette.signal400,
  reactionMineBg: 'rgba(109,179,255,0.16)',
  reactionMineLine: 'rgba(109,179,255,0.6)',
  reactionMineText: '#9CCBFF',
  mentionBg: '#2E2C27',
  mentionText: palette.ink50,
  mentionPersonBg: 'rgba(109,179,255,0.13)',
  mentionPersonText: '#6DB3FF',
  mentionAgentBg: 'rgba(198,232,75,0.16)',
  mentionAgentText: palette.signal300,
  mentionMeBg: 'rgba(224,169,58,0.14)',
  mentionMeText: palette.amber200,
  danger: palette.ember400,
  dangerText: palette.ember400,
  dangerSoft: 'rgba(208,83,47,0.13)',
  dangerLine: 'rgba(226,115,79,0.38)',
  success: palette.moss400,
  successText: palette.moss400,
  successSoft: 'rgba(109,178,100,0.16)',
  warning: palette.amber400,
  warningText: palette.amber200,
  warningSoft: 'rgba(224,169,58,0.06)',
  warningLine: 'rgba(224,169,58,0.18)',
  warningGlow: 'rgba(224,169,58,0.07)',
  warningEdge: 'rgba(235,197,110,0.45)',
  scrim: 'rgba(0,0,0,0.6)',
  hallwayBg: '#0F0E0C',
  hallwayLine: 'rgba(255,255,255,0.08)',
  hallwayText: palette.ink100,
  hallwayTextMuted: palette.ink300,
  hallwayTextFaint: palette.ink400,
  hallwaySheet: palette.ink850,
};

/**
 * Quiet roles move towards the ink of the strong texts: `textMuted` goes from `ink600` to
 * `ink800`, and `line` from `ink200` to `ink400`. Roles not named here keep their colour.
 */
const lightContrast = {
  textMuted: palette.ink800,
  textFaint: palette.ink700,
  line: palette.ink400,
  lineStrong: palette.ink500,
  lineFaint: palette.ink300,
};

/**
 * Here contrast means lighter, not darker: `textMuted` goes from `ink300` up to `ink150`. The keys
 * match those of `lightContrast`, so both themes strengthen the same roles.
 */
const darkContrast = {
  textMuted: palette.ink150,
  textFaint: palette.ink200,
  line: '#5A564D',
  lineStrong: '#757064',
  lineFaint: '#45423B',
};

/** The same colours, but quiet texts and lines stand out more. */
export function withContrast(colours: Colours, isDark: boolean): Colours {
  // The later spread wins, so the overrides replace the five roles in a new object and `colours`
  // itself stays unchanged. `isDark` has to fit the `colours` passed in: the light overrides on
  // dark surfaces would give dark text on a dark ground.
  return { ...colours, ...(isDark ? darkContrast : lightContrast) };
}

/**
 * Order and length both decide which face gets which colour. Adding a ninth entry moves a hash of
 * 13 from index 5 to index 4, so people would see familiar faces change colour.
 */
export const AVATAR_COLOURS = [
  '#A9502C',
  '#2E6A5C',
  '#76598F',
  '#3F5D86',
  '#8A6815',
  '#86405B',
  '#4F6A2D',
  '#5D5852',
] as const;

/** The background for a face without a picture: always the same one for the same text. */
export function avatarColour(text: string): string {
  // A hash may be negative, and `%` keeps the sign in JavaScript, so `Math.abs` comes first: -13
  // becomes 13, and 13 % 8 picks index 5, `#86405B`. The fallback covers an index that finds no
  // entry and keeps the return type a plain string.
  return AVATAR_COLOURS[Math.abs(hashOf(text)) % AVATAR_COLOURS.length] ?? AVATAR_COLOURS[0];
}

/**
 * Font sizes, in the units of React Native's `fontSize`. Line heights are not derived from them:
 * whoever changes a size must also look at the `lineHeight` of the styles in `type` that use it.
 */
export const size = {
  '2xs': 10.5,
  xs: 11.5,
  sm: 12.5,
  md: 14,
  lg: 16,
  xl: 20,
  '2xl': 26,
  '3xl': 36,
} as const;

/**
 * `pill` is far more than half the height of a usual control, which gives fully round ends
 * whatever the height.
 */
export const radius = { xs: 4, sm: 6, md: 8, lg: 12, xl: 16, pill: 999 } as const;

export const fonts = families;

/**
 * `satisfies` checks the entries against `TextStyle` but keeps their exact keys and literal
 * values, so a misspelt style name such as `type.bodi` fails to compile. Annotating the constant
 * with the record type would lose that.
 */
export const type = {
  body: { fontFamily: fonts.sans, fontSize: size.md, lineHeight: 21 },
  bodyLg: { fontFamily: fonts.sans, fontSize: size.lg, lineHeight: 22 },
  ui: { fontFamily: fonts.sans, fontSize: size.md, lineHeight: 18, fontWeight: '500' },
  small: { fontFamily: fonts.sans, fontSize: size.sm, lineHeight: 17.5 },
  meta: { fontFamily: fonts.mono, fontSize: size.xs, lineHeight: 15 },
  label: {
    fontFamily: fonts.mono,
    fontSize: size['2xs'],
    lineHeight: 13,
    fontWeight: '500',
    textTransform: capitals,
    letterSpacing: 0.63,
  },
  code: { fontFamily: fonts.mono, fontSize: size.sm, lineHeight: 19 },
} as const satisfies Record<string, TextStyle>;

/** The text style of titles, headings and initials. `tracking` is a share of the font size. */
export function serif(fontSize: number, ratio = 1.1, tracking = -0.02) {
  // Letters like "g" reach below so low a line, and a text that may be cut short would be cut there.
  const tail = Math.ceil(fontSize * 0.15);
  // The negative margin takes back what the padding adds, so the room for descenders doesn't push
  // the next element down. At size 36 the line height is 40 (39.6 rounded), the letter spacing
  // -0.72, and the tail 6 (5.4 rounded up).
  return {
    fontFamily: fonts.serif,
    fontSize,
    lineHeight: Math.round(fontSize * ratio),
    letterSpacing: fontSize * tracking,
    fontWeight: '400',
    paddingBottom: tail,
    marginBottom: -tail,
  } as const satisfies TextStyle;
}

/**
 * The ids make up the `MessageSize` type, so an entry added here widens that type by itself.
 */
export const MESSAGE_SCALES = [
  { id: 'default', label: 'Default', scale: 1 },
  { id: 'large', label: 'Large', scale: 1.15 },
  { id: 'larger', label: 'Larger', scale: 1.3 },
] as const;

/**
 * Comes out as 'default' | 'large' | 'larger', which depends on the `as const` above; without it
 * this would be plain `string`.
 */
export type MessageSize = (typeof MESSAGE_SCALES)[number]['id'];
