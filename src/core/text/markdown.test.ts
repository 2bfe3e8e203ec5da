/*
 * Runs the real lexer and the plain-text function over short samples and over texts of up to about
 * 126,000 characters. A small lookup of handles and rooms, set once before the tests, decides
 * which references count. The first tests flatten tokens into strings and compare references; the
 * next check that nesting, repetition and size can't make the lexer slow or drop text; the last
 * read previews. The lexer's options and its tokenizer are shared by all calls, so some tests also
 * show that one call leaves nothing behind for the next.
 */
import { type LexOptions, lexMarkdown, plainText, type Token, type Tokens } from './markdown';
import { setMentionLookup } from './mentions';

/**
 * The second room's id and name differ, so a match by id can be told from one by name.
 */
const rooms = [
  { id: 'general', name: 'general', private: false, joined: true },
  { id: 'old', name: 'renamed', private: false, joined: true },
];

beforeAll(() => {
  setMentionLookup({
    // "here" is a member as well as a word for everyone, which lets a test show that the member
    // wins.
    kind: (handle) => (['ana', 'here'].includes(handle) ? 'human' : undefined),
    name: () => undefined,
    me: undefined,
    // The id goes first, as the lookup's contract asks; the name counts only when no room has that
    // id.
    room: (name, id) => rooms.find((room) => room.id === id) ?? rooms.find((room) => room.name === name),
  });
});

/** The references in a text, as "mention ana"; autolinks as "link https://…". */
function references(text: string, options?: LexOptions): string[] {
  const found: string[] = [];
  const walk = (tokens: Token[]) => {
    for (const token of tokens) {
      const what = token as Record<string, string> & { room?: { id: string }; tokens?: Token[] };
      // A token has at most one of these that matters, and a token with none, such as plain text,
      // is passed over. The walk follows `tokens` alone, so the samples are paragraphs: a list
      // keeps its entries in `items`.
      const name = what.handle ?? what.room?.id ?? what.name ?? what.word ?? what.href;
      if (name) found.push(`${token.type} ${name}`);
      walk(what.tokens ?? []);
    }
  };
  walk(lexMarkdown(text, options));
  return found;
}

test.each([
  ['hi @ana', ['mention ana']],
  ['**@Ana**, @ana', ['mention ana', 'mention ana']],
  ['@bob and @ana-b', []],
  ['x@ana and @@ana', []],
  ['`@ana`', []],
  ['ana@example.com', ['link mailto:ana@example.com']],
  ['see #general', ['roomMention general']],
  ['(#General)', ['roomMention general']],
  ['a#general ##general #general-x #nowhere', []],
  ['https://example.com/#general', ['link https://example.com/#general']],
  ['x :party_time:', ['customEmoji party_time']],
  [':a: :Party:', []],
  ['docs:https://example.com', ['link https://example.com']],
  ['@room', []],
])('%s', (text, expected) => {
  expect(references(text)).toEqual(expected);
});

test.each([
  ['@room', ['roomAll room']],
  ['Hi @Everyone!', ['roomAll everyone']],
  ['@here', ['mention here']],
  ['a@room @room-now /@all', []],
])('%s to everyone', (text, expected) => {
  expect(references(text, { roomMention: true })).toEqual(expected);
});

test('a message keeps to the room it named, whatever that is called now', () => {
  // "#design" matches the message's own entry, whose id "old" finds the room now called "renamed".
  // The next call passes no rooms and no room has that name, so the sign stays text.
  expect(references('#design', { rooms: [{ id: 'old', name: 'Design' }] })).toEqual(['roomMention old']);
  expect(references('#design')).toEqual([]);
});

test('a reference is found far into a long text', () => {
  expect(references(`${'word '.repeat(1000)}@ana ${'x'.repeat(3000)} #general`)).toEqual([
    'mention ana',
    'roomMention general',
  ]);
});

test.each(['> ', '- ', '1. - ', '> - '])('"%s" nested without end stays text at some depth', (mark) => {
  const depth = (tokens: Token[]): number =>
    Math.max(
      0,
      ...tokens.map(
        (token) => 1 + depth((token as Tokens.Generic).items ?? (token as Tokens.Generic).tokens ?? []),
      ),
    );
  // 5,000 marks on a line are far over the 100 at which `lexMarkdown` stops reading, so the depth
  // is 2: a paragraph and its text.
  const tokens = lexMarkdown(`${mark.repeat(5000)}bottom`);
  expect(depth(tokens)).toBeLessThan(50);
  expect(JSON.stringify(tokens)).toContain('bottom');
});

test('emphasis is found after many signs that stand for themselves', () => {
  const query = 'SELECT * FROM rooms WHERE kind = _room\n';
  const [paragraph] = lexMarkdown(`${query.repeat(50)}That is **slow**.`);
  expect((paragraph as Tokens.Paragraph).tokens).toContainEqual(expect.objectContaining({ raw: '**slow**' }));
});

/** How long the processor was busy with a long text that repeats `bit`: other work doesn't count. */
function work(bit: string, end: string, start = ''): number {
  // Each text gets about 40,000 characters whatever the length of `bit`, so that two results can
  // be compared; `repeat` drops the fraction.
  const text = start + bit.repeat(40_000 / bit.length) + end;
  const before = process.cpuUsage();
  lexMarkdown(text, { roomMention: true });
  plainText(text);
  const { user, system } = process.cpuUsage(before);
  return user + system;
}

/**
 * In the order of `work`'s parameters, so the start comes last: `'a\n', '', '* '` makes one list
 * item that runs on for 20,000 lines.
 */
const ODD: [bit: string, end: string, start?: string][] = [
  ['[', ''],
  ['![', ''],
  ['<', ''],
  ['_', ''],
  ['a_ ', ''],
  ['*a ', ''],
  ['*_a', ''],
  ['"*a', ''],
  ['**a** ', ''],
  ['~~a~ ', '\n[a]: b', ''],
  ['[a](', ''],
  ['`', ''],
  ['a@b.', ''],
  [':a', ''],
  ['::', ''],
  ['#a', ''],
  ['>', ''],
  ['- ', ''],
  ['- ', 'a\na', ''],
  ['- a\n', ''],
  ['a\n', '', '* '],
  ['a\n', '  -|-', '* '],
  ['|a', ''],
];

test.each(ODD)('many "%s" are read about as fast as what people write', (...text) => {
  // The ordinary text is timed anew for each ratio, so the speed of the machine cancels out. Work
  // that grows with the square of the length would go far beyond 20.
  const ratio = () =>
    work(...text) / work('We *might* see [this](https://a.example) **soon**, or `not`.\n', '');
  // Once may be bad luck.
  expect(Math.min(ratio(), ratio(), ratio())).toBeLessThan(20);
});

/** Quotes that lose a level with each line. */
const stairs = (levels: number, top = 'a') =>
  Array.from({ length: levels }, (_, line) => `${'>'.repeat(levels - line)} ${line ? 'a' : top}`).join('\n');

test.each([
  ['short', stairs(17)],
  ['of words', stairs(11, 'word '.repeat(6000))],
  ['of emoji', stairs(11, ':tea:'.repeat(6000))],
  ['in lists', `- a\n\n  ${stairs(17).replaceAll('\n', '\n  ')}`],
  ['that end in code', '>\n>     a\nb\n'.repeat(3000)],
  ['that end in headings', '>>#\nb\n'.repeat(5000)],
])('quotes that the lexer would read thousands of times show as they were written: %s', (_, text) => {
  // These are under the limits on length and on marks per line, so the lexer does start on them.
  // `stairs(17)` is just 17 lines, from 17 signs down to one.
  expect(lexMarkdown(text)).toMatchObject([{ type: 'paragraph', tokens: [{ type: 'text', raw: text }] }]);
  // The tokenizer is shared, so a text that was given up must not spoil the next one.
  expect(lexMarkdown('- a')[0]?.type).toBe('list');
});

test.each<[string, string, string]>([
  ['list', 'a nested list', '- *one*\n  - [two](b)\n    1. `three`\n       - [ ] four @ana\n'.repeat(1000)],
  ['table', 'a long table', `| a | b |\n| - | - |\n${'| **1** | :tea: [x](y) |\n'.repeat(2000)}`],
  ['blockquote', 'a mail that was answered five times', stairs(6, 'We *will* see. '.repeat(300))],
  [
    'heading',
    'a handbook',
    '## How\n\nSo `it` **is**:\n\n- a\n- b\n\n```\ncode\n```\n\n> why\n\n'.repeat(1000),
  ],
])('a %s is read as such, however long: %s', (type, _, text) => {
  // A text that was given up would begin with a paragraph, so the first type is enough. The
  // longest sample has about 59,000 characters, below the limit of 100,000.
  expect(lexMarkdown(text)[0]?.type).toBe(type);
});

test('a wide table of short rows is no table: it would have millions of cells', () => {
  const wide = `${'a|'.repeat(1000)}\n${'-|'.repeat(1000)}\n`;
  // Short rows are filled up to the width of the head: 2,000 rows of 1,000 columns would be two
  // million cells. One full row of the same width is still a table.
  expect(lexMarkdown(wide + 'b\n'.repeat(2000)).map(({ type }) => type)).not.toContain('table');
  expect(lexMarkdown(wide + 'b|'.repeat(1000)).map(({ type }) => type)).toEqual(['table']);
});

test('a text that is too long to be read shows as it was written', () => {
  const text = `${'{"a": "*b* &amp; c"},'.repeat(6000)}\n`;
  // Only `raw` is compared, as `text` has each "&" written as "&amp;amp;".
  expect(lexMarkdown(text)).toMatchObject([{ type: 'paragraph', tokens: [{ type: 'text', raw: text }] }]);
});

test.each([
  ['# The **plan**\n\nsee [the page](https://x.y/a_(b)) ```\ncode\n``` now', 'The plan see the page now'],
  ['- run `npm test` | ~~later~~', '- run npm test later'],
  ['![a cat](cat.png)', '!a cat'],
  ['May I run `rm ~/a_b/* > [x](y)`?', 'May I run rm ~/a_b/* > [x](y)?'],
  [
    '**Done.** *It* is **really *so* far**: 2 * 3 of build/* and *.log',
    'Done. It is really so far: 2 * 3 of build/* and *.log',
  ],
  ['* one\n* *two', 'one two'],
  ['~gone~ from ~/post to ~/letters, ~5 files', 'gone from ~/post to ~/letters, ~5 files'],
  ['_See_ my_file_2 in #general, ## not # here', 'See my_file_2 in #general, not here'],
  ['  \n ', ''],
])('the plain text of %j', (markdown, expected) => {
  expect(plainText(markdown)).toBe(expected);
});
