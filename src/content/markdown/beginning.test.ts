/*
 * Checks how far lexBeginning reads into long texts, for a room of 43 lines with 117 letters each.
 * The raw text of the tokens, added up, tells how much was read. Further tests cover links whose
 * addresses stand at the end of the text, and the time that unusual line ends cost.
 */
import { lexBeginning } from './beginning';

const PHONE = { lines: 43, letters: 117 };
const prose = 'The build is green again, and everybody can see it. ';

// The flag says whether less than half of the text is read. It's false where many letters fill
// little room, such as addresses, blanks or a line of code that scrolls sideways: then reading
// goes on to the end.
test.each([
  ['a long paragraph', true, prose.repeat(700)],
  ['many paragraphs', true, `${prose}\n\n`.repeat(700)],
  ['a long list', true, '- tea\n'.repeat(3000)],
  ['a long line of code', false, `\`\`\`\n${'x = 1; '.repeat(5000)}\n\`\`\`\nThat was it.`],
  ['few words with long addresses', false, `[here](https://x.io/${'a'.repeat(900)}) `.repeat(20)],
  ['an embedded picture', false, `![The pier](data:image/png;base64,${'iVBO'.repeat(6000)})`],
  ['a long address with brackets', false, `[here](https://x.io/?a=(b:(c),d[]:(${'e'.repeat(24_000)})))`],
  ['blanks before the point', false, `So${' '.repeat(20_000)}it goes.`],
  ['tables with only a head', true, '|a|\n|-|\n\n'.repeat(3000)],
  ['empty items', true, '-\n'.repeat(9000)],
  ['rules', true, '***\n'.repeat(6000)],
  ['lines of nothing', true, '\u200b\n'.repeat(9000)],
])('of %s only the beginning is read: %s', (_, cut, text) => {
  const read = lexBeginning(text, {}, PHONE).reduce((length, { raw }) => length + raw.length, 0);
  expect(read < text.length / 2).toBe(cut);
});

test.each([
  ['items', '- src/a.ts\n'],
  ['tables', '|a|\n|-|\n\n'],
])('of hundreds of short %s only the first are drawn', (_, one) => {
  // The first try takes 3 × 43 = 129 lines. That's 129 items, but only 43 tables of three lines
  // each, which isn't more than the room holds, so the length is doubled once, to 86 tables.
  const read = lexBeginning(one.repeat(700), {}, PHONE).reduce((length, { raw }) => length + raw.length, 0);
  expect(read).toBeLessThan(200 * one.length);
});

test('a link in the beginning knows its address from the end of the text', () => {
  // The first address given for [1] counts, the one for [2] stands on the next line, and [3] has
  // words after it that rule it out.
  const below = '[1]: https://x.io/a_(b) "X"\n[2]:\n  https://y.io\n[3]: is no address\n[1]: https://z.io';
  const tokens = lexBeginning(
    `See [it][1], [2] and [3].\n\n${`${prose}\n\n`.repeat(700)}${below}`,
    {},
    PHONE,
  );
  // Fewer tokens than paragraphs: the end wasn't read as text, though its addresses are known.
  expect(tokens.length).toBeLessThan(700);
  expect(tokens.find(({ type }) => type !== 'space')).toMatchObject({
    raw: 'See [it][1], [2] and [3].',
    tokens: [
      { text: 'See ' },
      { href: 'https://x.io/a_(b)' },
      { text: ', ' },
      { href: 'https://y.io' },
      { text: ' and [3].' },
    ],
  });
});

// Taken as an address, "[INFO]: started" would turn each [INFO] in the beginning into a link.
test('a line of a log is no address', () => {
  const tokens = lexBeginning(`The log:\n${'[INFO]: started\n'.repeat(700)}`, {}, PHONE);
  expect(JSON.stringify(tokens)).not.toContain('"link"');
});

/** The shortest of three measured times that the processor needs to read the beginning of a text. */
function work(text: string): number {
  const tries = [1, 2, 3].map(() => {
    const before = process.cpuUsage();
    lexBeginning(text, {}, PHONE);
    const { user, system } = process.cpuUsage(before);
    return user + system;
  });
  // Other work on the machine only adds time, so the least is closest to the real cost.
  return Math.min(...tries);
}

// In a pattern with the m flag, ^ and $ match at these signs as they do at a line feed, so a
// search for addresses can start at each bracket. Dividing by the time for blanks keeps the limit
// independent of the machine's speed.
test.each(['\r', '\u2028', '\u2029'])('%j before each letter costs no more than a blank there', (sign) => {
  expect(work(`${sign}[`.repeat(19_900)) / work(' ['.repeat(19_900))).toBeLessThan(10);
});
