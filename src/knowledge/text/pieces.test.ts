/*
 * Checks that cutting a long Markdown text changes nothing for its reader. Each sample is lexed
 * whole and in pieces, and both must give the same blocks and as many links. A second test
 * compares processor time, to keep the search for link addresses from growing out of hand on odd
 * line breaks.
 */
import { lexMarkdown, type Tokens } from '#/core/text/markdown';
import { piecesOf } from './pieces';

const times = (count: number, text: string) => Array.from({ length: count }, () => text).join('\n');
/**
 * Lists are taken apart into items, since a cut may fall between two of them. Definitions are left
 * out because each piece repeats them.
 */
const blocks = (text: string) =>
  lexMarkdown(text)
    .flatMap((token) => (token.type === 'list' ? (token as Tokens.List).items : token))
    .filter(({ type }) => type !== 'space' && type !== 'def')
    .map(({ type, raw }) => `${type}: ${raw.trim()}`);

test.each([
  ['paragraphs', times(100, 'One.\n'), 4],
  ['a list with empty lines', times(100, '- one\n\n  more of it\n'), 7],
  ['a numbered list', times(100, '1. one'), 1],
  ['code with empty lines', `\`\`\`\n${times(100, 'code\n\n~~~\n')}\n\`\`\`\n${times(40, 'One.\n')}`, 3],
  ['headings over tables', times(50, '# Head\n\n| a | b |\n| - | - |\n| 1 | 2 |\n'), 5],
  ['links with their addresses at the end', `${times(100, 'See [this].\n')}\n[this]: https://a.example`, 4],
])('%s read the same in pieces', (_, text, count) => {
  const pieces = piecesOf(text).map((piece) => piece.text);
  expect(pieces).toHaveLength(count);
  expect(pieces.flatMap(blocks)).toEqual(blocks(text));
  const links = (all: string[]) => JSON.stringify(all.map((one) => lexMarkdown(one))).split('"type":"link"');
  expect(links(pieces)).toHaveLength(links([text]).length);
});

/** The least that the processor had to do for a text in three tries. */
function work(text: string): number {
  const tries = [1, 2, 3].map(() => {
    const before = process.cpuUsage();
    piecesOf(text);
    const { user, system } = process.cpuUsage(before);
    return user + system;
  });
  return Math.min(...tries);
}

test.each(['[', '[a]: b ('])('many %j cost no more when another sign ends their lines', (bit) => {
  // The 200 short lines in front force a cut; a text that stays in one piece returns before
  // addresses are searched.
  const text = (end: string) => times(100, 'One.\n') + `${end}${bit}`.repeat(80_000 / bit.length);
  expect(work(text('\u2028')) / work(text('\n'))).toBeLessThan(10);
});
