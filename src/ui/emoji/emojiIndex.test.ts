/*
 * Tests the emoji index against the real data of emojibase, apart from one case built by hand and
 * the check of custom codes. The loaded index lives in the module and is shared by the tests, so
 * the first one must look up an emoji before anything has loaded it. Later tests that need the
 * index await `loadEmoji`, which then returns the kept result.
 */
import {
  buildIndex,
  type EmojiItem,
  findEmoji,
  isCustom,
  loadEmoji,
  withoutTone,
  withTone,
} from './emojiIndex';
import { WORK_EMOJI } from './usage';

// Jest can't load on demand.
jest.mock('./emojiData', () => ({
  emojiData: async () => ({
    sources: require('emojibase-data/en/data.json'),
    shortcodes: require('emojibase-data/en/shortcodes/emojibase.json'),
  }),
}));

const named = (items: EmojiItem[], name: string) => items.find((item) => item.name === name);

test('the index holds every emoji that people pick, once', async () => {
  expect(findEmoji('👋')).toBeUndefined();
  const items = await loadEmoji();
  // The same array, not just an equal one: the second call doesn't build the index again.
  expect(await loadEmoji()).toBe(items);

  expect(new Set(items.map((item) => item.emoji)).size).toBe(items.length);
  expect(WORK_EMOJI.map((text) => findEmoji(text)?.emoji)).toEqual(WORK_EMOJI);
  // With and without U+FE0F, the heart leads to the same item.
  expect(findEmoji('❤')).toBe(findEmoji('❤️'));
  expect(named(items, 'light skin tone')).toBeUndefined();
  expect(named(items, 'thumbs up')?.shortcodes).toContain('thumbsup');
});

test('a skin tone changes the emoji that have all five', async () => {
  const items = await loadEmoji();
  const wave = named(items, 'waving hand') as EmojiItem;
  const pair = named(items, 'people holding hands') as EmojiItem;
  // Tone 0 is the plain emoji; 1 to 5 pick from `skins`, whose positions start at 0.
  expect([0, 1, 5].map((tone) => withTone(wave, tone))).toEqual(['👋', '👋🏻', '👋🏿']);
  // The pair also has forms with two different tones; the one with tone 3 for both is expected.
  expect(withTone(pair, 3)).toBe('🧑🏽‍🤝‍🧑🏽');
  expect(withTone(named(items, 'party popper') as EmojiItem, 3)).toBe('🎉');
  expect(withoutTone('👋🏽')).toBe('👋');
});

test('what the phones in use draw as an empty box is left out', async () => {
  const items = await loadEmoji();
  expect(named(items, 'shaking face')).toBeDefined();
  expect(named(items, 'face with bags under eyes')).toBeUndefined();
  // The pair is old, its skin tones are new.
  expect(named(items, 'people with bunny ears')).toMatchObject({ emoji: '👯' });
  expect(named(items, 'people with bunny ears')?.skins).toBeUndefined();
});

test('an emoji that lacks a tone has none', () => {
  const skins = ['1F3FB', '1F3FC', '1F3FD', '1F3FE'].map((tone) => ({
    hexcode: `270B-${tone}`,
    emoji: tone,
    version: 1,
  }));
  const hand = { hexcode: '270B', emoji: '✋', version: 0.6, label: 'raised hand', group: 1, skins };
  const more = [...skins, { hexcode: '270B-1F3FF', emoji: '1F3FF', version: 1 }];
  // Neither has an `order`, so the stable sort keeps them as passed: four tones first, then five.
  const [four, five] = buildIndex([hand, { ...hand, skins: more }], {});
  expect(four?.skins).toBeUndefined();
  expect(five?.skins).toHaveLength(5);
});

test.each([
  [':party-parrot:', true],
  [':a:', false],
  [':Party:', false],
  ['x :ok:', false],
  ['✅', false],
])('%s is an emoji of the workspace: %s', (text, expected) => {
  expect(isCustom(text)).toBe(expected);
});
