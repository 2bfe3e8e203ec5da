import { lexBeginning } from './beginning';

const PHONE = { lines: 29, letters: 117 };
const prose = 'The build is green again, and everybody can see it. ';

test.each([
  ['a long paragraph', true, prose.repeat(700)],
  ['many paragraphs', true, `${prose}\n\n`.repeat(700)],
  ['a long list', true, '- tea\n'.repeat(3000)],
  ['a long line of code', false, `\`\`\`\n${'x = 1; '.repeat(5000)}\n\`\`\`\nThat was it.`],
  ['few words with long addresses', false, `[here](https://x.io/${'a'.repeat(900)}) `.repeat(20)],
  ['blanks before the point', false, `So${' '.repeat(20_000)}it goes.`],
  ['links with their addresses below', false, `See [it][1]. ${prose.repeat(700)}\n\n[1]: https://x.io`],
])('of %s only the beginning is read: %s', (_, cut, text) => {
  const read = lexBeginning(text, {}, PHONE).reduce((length, { raw }) => length + raw.length, 0);
  expect(read < text.length / 2).toBe(cut);
});

/** The least that the processor had to do for a text in three tries. */
function work(text: string): number {
  const tries = [1, 2, 3].map(() => {
    const before = process.cpuUsage();
    lexBeginning(text, {}, PHONE);
    const { user, system } = process.cpuUsage(before);
    return user + system;
  });
  return Math.min(...tries);
}

test.each(['\r', '\u2028', '\u2029'])('%j before each letter costs no more than a blank there', (sign) => {
  expect(work(`${sign}[`.repeat(19_900)) / work(' ['.repeat(19_900))).toBeLessThan(10);
});
