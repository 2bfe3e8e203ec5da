import { mentionsRoomText, roomMentionLabel, roomMentionWord } from './roomMentions';

test.each([
  ['@room', true],
  ['hello @Here', true],
  ['(@everyone)', true],
  ['@all.', true],
  ['me@room', false],
  ['a/@room', false],
  ['x.@room', false],
  ['@rooms', false],
  ['@room-1', false],
  ['@here_now', false],
  ['type `@room` to call', false],
  ['```\n@room\n``` and @room', true],
  ['```\nnever closed @room', false],
  ['~~~\n@room\n~~~', false],
])('whether %j calls on everyone: %s', (text, expected) => expect(mentionsRoomText(text)).toBe(expected));

// An empty query matches every word, so the first in the list wins.
test.each([
  ['', true, 'channel'],
  ['e', true, 'everyone'],
  ['H', true, 'here'],
  ['', false, 'room'],
  ['e', false, undefined],
])('"@%s" with aliases %s offers %s', (query, aliases, word) =>
  expect(roomMentionWord(query, aliases)).toBe(word),
);

test('one person is no people', () => {
  expect(roomMentionLabel(1, 'here')).toBe('here: notify everyone here (1 person)');
});
