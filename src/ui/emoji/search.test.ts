/*
 * Checks the emoji search on small made-up items: how the query is cleaned, in which order the
 * matches come, who wins a tie and how many are returned.
 */
import { customItems, type EmojiItem } from './emojiIndex';
import { searchEmoji } from './search';

const item = (name: string, shortcodes: string[] = [], keywords: string[] = []): EmojiItem => ({
  emoji: name,
  name,
  shortcodes,
  keywords,
  group: 'people',
});

test.each([
  ['thumbs', ['thumbs up', 'fist']],
  [':THUMBS', ['thumbs up', 'fist']],
  [' thumbs: ', ['thumbs up', 'fist']],
  [':', []],
  ['::', []],
  ['nothing', []],
])('"%s" finds %j', (query, names) => {
  // 'thumbs up' has a word that begins with the query (rank 2), while 'fist_thumbs' only contains
  // it (rank 5), so the order turns round.
  const items = [item('fist', ['fist_thumbs']), item('thumbs up', ['+1']), item('eyes', ['eyes'])];
  expect(searchEmoji(items, query).map(({ name }) => name)).toEqual(names);
});

test('the better a name fits, the earlier it comes', () => {
  // Given out of order, so that only the ranking can sort them. 'cat' and 'exact code' both rank 0
  // and keep their order here.
  const items = [
    item('contains in code', ['xcat']),
    item('concatenation'),
    item('keyword', [], ['category']),
    item('grinning cat'),
    item('begins', ['cat_face']),
    item('cat'),
    item('exact code', ['cat']),
  ];
  expect(searchEmoji(items, 'cat').map(({ name }) => name)).toEqual([
    'cat',
    'exact code',
    'begins',
    'grinning cat',
    'keyword',
    'concatenation',
    'contains in code',
  ]);
});

test("the workspace's own emoji of the same name stays in front", () => {
  const own = customItems([{ id: '1', name: 'eyes', url: 'https://x.example/eyes.png' }]);
  expect(searchEmoji([...own, item('eyes')], 'eyes')[0]?.emoji).toBe(':eyes:');
});

test('no more come than were asked for', () => {
  const many = Array.from({ length: 500 }, (_, n) => item(`smile ${n}`));
  expect(searchEmoji(many, 'smile')).toHaveLength(120);
  expect(searchEmoji(many, 'smile', 160)).toHaveLength(160);
});
