/*
 * Checks where formatting and typing leave the text and the cursor. `read` turns a marked string
 * into a text with its selection, so each row shows both at once.
 */
import { applyFormat, cursorAfter, type Format } from './formatting';

/** "|" marks the cursor, or both ends of the selected part. */
function read(marked: string) {
  const start = marked.indexOf('|');
  const end = marked.lastIndexOf('|');
  // The first mark pushes the second one place to the right: in 'hello |world|' they stand at 6
  // and 12, which gives the selection 6 to 11.
  return { text: marked.replaceAll('|', ''), selection: { start, end: end > start ? end - 1 : start } };
}

test.each<[Format, string, string]>([
  ['bold', 'hello |world|', 'hello **|world|**'],
  ['bold', 'hi |', 'hi **|**'],
  ['codeblock', '|a|', '```\n|a|\n```'],
  ['link', '|', '[text](|https://|)'],
  ['link', 'see |docs| now', 'see [docs](|https://|) now'],
  ['numbers', 'a|b\nc\nd|e\nf', '1. ab\n2. c\n3. de|\nf'],
  ['bullets', 'one\ntw|o\nthree', 'one\n- two|\nthree'],
  ['quote', '|\nrest', '> |\nrest'],
])('%s makes %j into %j', (format, before, after) => {
  const { text, selection } = read(before);
  expect(applyFormat(text, selection, format)).toEqual(read(after));
});

// 'abd' still starts with 'ab', so the cursor stays at 2; 'something else' keeps neither side, so
// it goes to the end.
test.each([
  ['ab|c', 'abxc', 'abx|c'],
  ['ab|c', 'ac', 'a|c'],
  ['ab|cd', 'abd', 'ab|d'],
  ['a|bc|d', 'axd', 'ax|d'],
  ['ab|c', 'something else', 'something else|'],
])('typing that makes %j into %j leaves the cursor at %j', (before, after, expected) => {
  const { text, selection } = read(before);
  expect(cursorAfter(text, selection, after)).toBe(expected.indexOf('|'));
});
