/*
 * Checks how emoji uses are counted, weighted by age and capped, and how stored text that makes no
 * sense is read. A map stands in for the platform's preferences and is emptied before each test;
 * the clock is set by hand where the age of a use matters.
 */
import { readPref, writePref } from '#/core/session/preferences';
import { loadEmoji } from './emojiIndex';
import { frequentEmoji, quickReactions, readTone, recordUse, saveTone } from './usage';

/**
 * Jest lifts the mock below above the imports and lets its factory name outer variables only if
 * they begin with `mock`.
 */
const mockStored = new Map<string, string>();
jest.mock('#/platform/preferences', () => ({
  readText: (key: string) => mockStored.get(key) ?? null,
  writeText: (key: string, value: string) => mockStored.set(key, value),
}));

// Jest can't load on demand.
jest.mock('./emojiData', () => ({
  emojiData: async () => ({
    sources: require('emojibase-data/en/data.json'),
    shortcodes: require('emojibase-data/en/shortcodes/emojibase.json'),
  }),
}));

const DAY = 86_400_000;

beforeEach(() => mockStored.clear());
afterEach(() => jest.restoreAllMocks());

const onDay = (day: number) => jest.spyOn(Date, 'now').mockReturnValue(day * DAY);
const use = (text: string, times: number) => {
  for (let n = 0; n < times; n++) recordUse(text);
};

test('quick reactions are the most used, filled up with the usual ones', () => {
  expect(quickReactions()).toEqual(['✅', '👀', '🙌']);
  use('🎉', 1);
  expect(quickReactions()).toEqual(['🎉', '✅', '👀']);
  use('👀', 2);
  expect(quickReactions()).toEqual(['👀', '🎉', '✅']);
});

test('uses count less with every week', () => {
  onDay(0);
  use('🎉', 5);
  onDay(14);
  use(':ship-it:', 2);
  // Five uses from two weeks ago weigh 5 / (1 + 2), about 1.67, and so fall behind two fresh ones.
  expect(frequentEmoji(2)).toEqual([':ship-it:', '🎉']);
  onDay(0);
  // With the clock set back, the later use lies in the future. Its age counts as 0, so 5 beats 2.
  expect(frequentEmoji(1)).toEqual(['🎉']);
});

test('all skin tones count as one emoji', async () => {
  await loadEmoji();
  use('👋🏽', 1);
  use('👋', 1);
  expect(frequentEmoji(9)).toEqual(['👋']);
});

test('a full memory keeps the sixty that were used most, the older ones first', () => {
  const sixty = Array.from({ length: 60 }, (_, n) => `:emoji-${n}:`);
  for (const text of sixty) use(text, 1);
  use('🎉', 1);
  expect(frequentEmoji(99)).toHaveLength(60);
  // All 61 have one use, and the sort leaves equals in place, so the newcomer comes last and is
  // cut off.
  expect(frequentEmoji(99)).not.toContain('🎉');
});

test.each(['nonsense', '7', 'null', '["a"]'])('a memory of %s reads as empty', (text) => {
  writePref('emoji.usage.v1', text);
  expect(frequentEmoji(9)).toEqual([]);
  use('🎉', 1);
  expect(frequentEmoji(9)).toEqual(['🎉']);
});

test.each([
  ['3', 3],
  ['7', 0],
  ['2.5', 0],
  ['-1', 0],
  ['dark', 0],
])('a stored tone of %s reads as %d', (text, tone) => {
  writePref('emoji.tone.v1', text);
  expect(readTone()).toBe(tone);
});

test('a tone is kept', () => {
  expect(readTone()).toBe(0);
  saveTone(5);
  expect(readPref('emoji.tone.v1')).toBe('5');
});
