/*
 * Checks the colour helpers, the scaling of message text, and the provider that keeps a person's
 * choices. The helpers are tried with tables of inputs and results. The provider runs over a map
 * in place of the phone's storage, so a second mount can show what the first one left there.
 * Nothing empties that map between tests.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { readPref, writePref } from '#/core/session/preferences';
import { contrastOn, createStyles, scaled, ThemeProvider, useTheme } from './theme';
import { avatarColour, dark, light, withAlpha, withContrast } from './tokens';

/**
 * Jest lifts the mock below above the imports and lets its factory use outer variables only if
 * their names begin with "mock".
 */
const mockStored = new Map<string, string>();
jest.mock('#/platform/preferences', () => ({
  readText: (key: string) => mockStored.get(key) ?? null,
  writeText: (key: string, value: string | null) =>
    value === null ? mockStored.delete(key) : mockStored.set(key, value),
}));

test.each([
  ['', '#86405B'],
  ['a', '#4F6A2D'],
  ['abc', '#3F5D86'],
  // Only the first half of a character that takes two units counts.
  ['😀', avatarColour('\uD83D')],
  ['😃😃', avatarColour('\uD83D\uD83D')],
  // The hash wraps to a negative number.
  ['general', '#86405B'],
])('%j is drawn on %s', (text, colour) => expect(avatarColour(text)).toBe(colour));

// Only a colour of six hex digits gets the opacity; short, eight-digit and named ones come back as
// they are.
test.each([
  ['#C6E84B', 0.4, 'rgba(198, 232, 75, 0.4)'],
  ['#c6e84b', 0, 'rgba(198, 232, 75, 0)'],
  ['#000000', 1, 'rgba(0, 0, 0, 1)'],
  ['#FFF', 0.4, '#FFF'],
  ['#C6E84B80', 0.4, '#C6E84B80'],
  ['transparent', 0.4, 'transparent'],
])('%s at %d', (colour, opacity, expected) => expect(withAlpha(colour, opacity)).toBe(expected));

// An explicit choice wins over the phone in both directions; only 'system' follows it.
test.each([
  ['system', false, false],
  ['system', true, true],
  ['more', false, true],
  ['standard', true, false],
] as const)('contrast "%s" on a phone that asks for it: %s', (choice, phone, on) =>
  expect(contrastOn(choice, phone)).toBe(on),
);

test.each([
  ['light', light, false, '#2A2824', '#A29C8F'],
  ['dark', dark, true, '#EBE7DE', '#5A564D'],
] as const)('contrast strengthens the quiet colours of the %s set only', (_, set, isDark, muted, line) => {
  const strong = withContrast(set, isDark);
  expect(strong).toMatchObject({ textMuted: muted, line });
  // Takes the five quiet colours out, so that the rest can be compared with the unchanged set.
  const { textMuted, textFaint, line: _line, lineStrong, lineFaint, ...others } = set;
  expect(strong).toMatchObject(others);
});

// In the first row 15.5 × 1.15 = 17.825 becomes 18 and 23 × 1.15 = 26.45 becomes 26.5, the nearest
// half points. A style without measures gains none.
test.each([
  [{ fontSize: 15.5, lineHeight: 23 }, 1.15, { fontSize: 18, lineHeight: 26.5 }],
  [{ fontSize: 15.5, lineHeight: 23 }, 1.3, { fontSize: 20, lineHeight: 30 }],
  [{ fontSize: 14, lineHeight: 21 }, 1.3, { fontSize: 18, lineHeight: 27.5 }],
  [{ color: '#000000' }, 1.3, { color: '#000000' }],
])('%j at %d', (style, scale, expected) => expect(scaled(style, scale)).toEqual(expected));

/**
 * Each call makes its own createStyles hook and so starts with no sheets kept.
 */
function mount() {
  const useStyles = createStyles((c) => ({ text: { color: c.textBody } }));
  const wrapper = ({ children }: { children: ReactNode }) => <ThemeProvider>{children}</ThemeProvider>;
  return renderHook(() => ({ theme: useTheme(), styles: useStyles() }), { wrapper }).result;
}

test('choices last, and the defaults leave nothing behind', () => {
  const first = mount();
  act(() => first.current.theme.setChoice('dark'));
  act(() => first.current.theme.setMessageSize('larger'));
  act(() => first.current.theme.setContrast(true));

  // A new provider has only the stored values to go by, as the first one's state isn't shared with
  // it.
  const second = mount();
  expect(second.current.theme).toMatchObject({ dark: true, messageScale: 1.3, contrast: true });
  act(() => second.current.theme.setMessageSize('default'));
  act(() => second.current.theme.setContrast(false));
  // Null means that no value is stored, so both settings follow their defaults again.
  expect([readPref('message-size'), readPref('contrast')]).toEqual([null, null]);
});

test('going back to a look brings back its style sheet', () => {
  // Sets the starting look outright, since an earlier test has stored 'dark'.
  writePref('theme', 'light');
  const result = mount();
  const before = result.current.styles;
  act(() => result.current.theme.setChoice('dark'));
  expect(result.current.styles.text.color).toBe(dark.textBody);
  act(() => result.current.theme.setChoice('light'));
  // Compares identity, not content: an equal sheet that was built anew would fail here.
  expect(result.current.styles).toBe(before);
});
