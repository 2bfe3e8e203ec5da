/*
 * Holds the person's choices of look, contrast and message size, and works out the colours that
 * components draw with. The provider reads the stored choices once when it mounts, combines them
 * with the phone's live settings, and passes the result down by context. Each setter changes the
 * state and writes the preference in the same step. Style sheets are then looked up by the colour
 * record itself, so the same look has to give the same object each time.
 */
import { createContext, type ReactNode, use, useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, type TextStyle, useColorScheme } from 'react-native';
import { readPref, writePref } from '#/core/session/preferences';
import { highTextContrast } from '#/platform/accessibility';
import { setSystemLook } from '#/platform/appearance';
import { type Colours, dark, light, MESSAGE_SCALES, type MessageSize, withContrast } from './tokens';

export type ThemeChoice = 'light' | 'dark' | 'system';
/** "system" follows the phone's own setting. */
export type ContrastChoice = 'more' | 'standard' | 'system';

export interface Theme {
  c: Colours;
  dark: boolean;
  choice: ThemeChoice;
  setChoice(choice: ThemeChoice): void;
  messageScale: number;
  messageSize: MessageSize;
  setMessageSize(size: MessageSize): void;
  /** Whether the stronger colours are in effect, by the person's choice or the phone's setting. */
  contrast: boolean;
  setContrast(on: boolean): void;
}

/**
 * What useTheme gives outside a provider: the light look, with setters that do nothing.
 */
const ThemeContext = createContext<Theme>({
  c: light,
  dark: false,
  choice: 'system',
  setChoice: () => {},
  messageScale: 1,
  messageSize: 'default',
  setMessageSize: () => {},
  contrast: false,
  setContrast: () => {},
});

export function useTheme(): Theme {
  return use(ThemeContext);
}

// One record for each look: style sheets are kept by the identity of their colours.
const strongLight = withContrast(light, false);
const strongDark = withContrast(dark, true);

/**
 * Returns one of four fixed records and never a copy, which keeps the number of sheets per factory
 * small.
 */
function coloursFor(isDark: boolean, contrast: boolean): Colours {
  if (contrast) return isDark ? strongDark : strongLight;
  return isDark ? dark : light;
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [choice, keepChoice] = useState(() => readChoice(readPref('theme')));
  const [messageSize, keepMessageSize] = useState(() => readMessageSize(readPref('message-size')));
  const [contrastChoice, keepContrast] = useState(() => readContrast(readPref('contrast')));
  const phoneContrast = useSyncExternalStore(highTextContrast.subscribe, highTextContrast.current);
  const phoneScheme = useColorScheme();
  // A scheme that the phone doesn't report counts as light.
  const isDark = choice === 'dark' || (choice === 'system' && phoneScheme === 'dark');
  useEffect(() => setSystemLook(choice, isDark), [choice, isDark]);
  const contrast = contrastOn(contrastChoice, phoneContrast);

  const theme: Theme = {
    c: coloursFor(isDark, contrast),
    dark: isDark,
    choice,
    setChoice(next) {
      keepChoice(next);
      writePref('theme', next);
    },
    messageScale: messageScale(messageSize),
    messageSize,
    setMessageSize(next) {
      keepMessageSize(next);
      // The default is stored as null, so nothing is kept for someone who never departs from it.
      writePref('message-size', next === 'default' ? null : next);
    },
    contrast,
    setContrast(on) {
      // A choice that matches the phone becomes 'system' and follows the phone from then on. If
      // the phone asks for no contrast, on gives 'more' and off gives 'system'; if it does ask,
      // off gives 'standard'.
      const next = on === phoneContrast ? 'system' : on ? 'more' : 'standard';
      keepContrast(next);
      writePref('contrast', next === 'system' ? null : next);
    },
  };

  return <ThemeContext value={theme}>{children}</ThemeContext>;
}

/** Draws what stands on a surface that stays dark in both looks. */
export function DarkColours({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const c = coloursFor(true, theme.contrast);
  // Only the colours and the dark flag change. The choice and the setters still belong to the
  // provider above, so a setter called in here changes the whole app.
  return <ThemeContext value={{ ...theme, c, dark: true }}>{children}</ThemeContext>;
}

/** A hook that gives the factory's style sheet for the current colours, built once for each colour set. */
export function createStyles<T extends StyleSheet.NamedStyles<T>>(
  factory: (c: Colours, dark: boolean) => T & StyleSheet.NamedStyles<T>,
): () => T {
  // Shared by all components that use the hook. The key is the colours alone, so the factory's
  // dark flag must follow from them, as it does with coloursFor.
  const sheets = new Map<Colours, T>();
  return () => {
    const { c, dark } = useTheme();
    let sheet = sheets.get(c);
    if (!sheet) {
      sheet = StyleSheet.create(factory(c, dark));
      sheets.set(c, sheet);
    }
    return sheet;
  };
}

/**
 * Anything unknown or absent falls back to 'system'.
 */
function readChoice(stored: string | null): ThemeChoice {
  return stored === 'light' || stored === 'dark' ? stored : 'system';
}

export function readMessageSize(stored: string | null): MessageSize {
  return MESSAGE_SCALES.find(({ id }) => id === stored)?.id ?? 'default';
}

export function messageScale(size: MessageSize): number {
  return MESSAGE_SCALES.find(({ id }) => id === size)?.scale ?? 1;
}

/** The style for message text at a scale, its measures rounded to half points. */
export function scaled<T extends TextStyle>(style: T, scale: number): T {
  // Returns the very same object here, so callers mustn't change the result in place.
  if (scale === 1) return style;
  const result = { ...style };
  if (style.fontSize) result.fontSize = halfPoint(style.fontSize * scale);
  if (style.lineHeight) result.lineHeight = halfPoint(style.lineHeight * scale);
  return result;
}

/**
 * Doubles, rounds and halves: 20.15 becomes 40.3, then 40, then 20.
 */
function halfPoint(value: number): number {
  return Math.round(value * 2) / 2;
}

export function readContrast(stored: string | null): ContrastChoice {
  return stored === 'more' || stored === 'standard' ? stored : 'system';
}

export function contrastOn(choice: ContrastChoice, phoneAsks: boolean): boolean {
  return choice === 'more' || (choice === 'system' && phoneAsks);
}
