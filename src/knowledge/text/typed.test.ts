/*
 * Checks the small helpers for typed and shown text at their edges: tags, due times, and what an
 * editor without Markdown can keep.
 */
import { dueText } from './dueText';
import { richEditable, unescapeWikiLinks } from './richText';
import { parseTags } from './tags';

// "# foo" loses its "#" before the space turns into a hyphen, hence "-foo"; an empty piece and a
// lone "#" vanish.
test.each([
  ['#Ops, ops,  Release Notes\n#ops', ['ops', 'release-notes']],
  ['# foo,, #', ['-foo']],
  ['1,2,3,4,5,6,7,8,9,10,11,12', ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10']],
  ['x'.repeat(40), ['x'.repeat(32)]],
])('the tags in %j', (typed, tags) => {
  expect(parseTags(typed)).toEqual(tags);
});

// Halves round up: 36 hours are 1.5 days and give 2, while -12 hours are -0.5 and still count as
// today.
test.each([
  [36, 'in 2 days'],
  [12, 'tomorrow'],
  [-12, 'today'],
  [-13, 'yesterday'],
  [-72, '3 days ago'],
])('what is due in %i hours is due %j', (hours, words) => {
  const now = new Date('2027-03-10T11:00:00Z');
  expect(dueText(new Date(now.getTime() + hours * 3_600_000).toISOString(), now)).toBe(words);
});

test.each([
  ['# Plan\n\n- **one**\n- <u>two</u>\n\n`<b>` and `![x](y)`', true],
  ['| a | b |\n| --- | --- |', false],
  ['![x](y)', false],
  ['a<br>b', false],
  ['- [x] done', false],
  ['##### small', false],
  ['[^1]: note', false],
])('%j can be edited as it looks: %j', (markdown, editable) => {
  expect(richEditable(markdown)).toBe(editable);
});

test('escaped wiki links come back', () => {
  expect(unescapeWikiLinks('see \\[\\[Plan\\|the plan\\]\\], \\[x\\]')).toBe(
    'see [[Plan|the plan]], \\[x\\]',
  );
});
