/*
 * Checks how typed text is split into author and words, how a found message is cut around its
 * match, and how recent queries are stored. The phone's store is mocked, so the last test reads
 * and writes JSON texts.
 */
import { readText, writeText } from '#/platform/preferences';
import { parseSearch, queryFrom, recentQueries, rememberQuery, snippetOf } from './queries';

jest.mock('#/platform/preferences', () => ({ readText: jest.fn(), writeText: jest.fn() }));

// The prefix counts at the very start and with the name right after the colon. The last two rows
// break one of these rules each and stay plain text.
test.each([
  ['from:@Ana-B ferry late ', 'ana-b', 'ferry late'],
  ['From:ana', 'ana', ''],
  [' from:ana ferry', undefined, 'from:ana ferry'],
  ['from: ana', undefined, 'from: ana'],
])('"%s" asks for messages from %s with "%s"', (typed, from, text) => {
  expect(parseSearch(typed)).toEqual({ from, text });
});

test.each([
  ['ferry', 'from:ana ferry'],
  ['From:@ben ferry', 'From:@ben ferry'],
])('among what @ana wrote, "%s" is asked for as "%s"', (typed, asked) => {
  expect(queryFrom('ana', typed)).toBe(asked);
});

/**
 * The match begins at 100 and ends at 105, in a text of 300 characters.
 */
const text = `${'a'.repeat(100)}Ferry${'b'.repeat(195)}`;

// The cut runs from 30 before the match's start to 80 after it: 70 to 180 for "ferry", which
// leaves 75 characters behind the match.
test.each([
  ['around the match', 'ferry', { before: `…${'a'.repeat(30)}`, match: 'Ferry', after: 'b'.repeat(75) }],
  ['the beginning without one', 'boat', { before: text.slice(0, 110), match: '', after: '' }],
  ['no dots at the beginning', 'a', { before: '', match: 'a', after: 'a'.repeat(79) }],
])('a found message shows %s', (_, query, snippet) => {
  expect(snippetOf(text, query)).toEqual(snippet);
});

test('a query that led somewhere comes first, once, and pushes out the oldest', () => {
  // Seven are stored, one more than are kept: reading returns them all, and the next write drops
  // "g".
  const stored = ['a', 'b', 'c', 'd', 'e', 'f', 'g'];
  jest.mocked(readText).mockReturnValue(JSON.stringify({ items: stored }));
  expect(recentQueries()).toEqual(stored);
  rememberQuery('c');
  const written = jest.mocked(writeText).mock.lastCall?.[1] ?? '';
  expect(JSON.parse(written)).toEqual({ items: ['c', 'a', 'b', 'd', 'e', 'f'] });
});
