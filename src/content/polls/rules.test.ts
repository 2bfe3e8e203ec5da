/*
 * Checks the poll rules on small examples: shares, footer lines, draft problems, blank rows and
 * the order of answers. The `poll` helper builds its polls with normalizePoll, so the tests lean
 * on its defaults too, and `form` fills in a draft that a case then changes. The last test runs
 * `moved` and withPlace on the same cases, since both ways of moving a row must end in the same
 * order.
 */
import type { Poll } from '#/core/records/polls';
import { withPlace } from './draggableRow';
import {
  draftOf,
  draftProblem,
  footerOf,
  mineOf,
  moved,
  normalizePoll,
  type PollForm,
  previewPoll,
  shareOf,
} from './rules';

/**
 * Each inner list names the voters of one answer, so [['ana'], []] is two answers with a single
 * vote. The counts follow from the lengths of the lists.
 */
const poll = (voters: string[][], fields: Partial<Poll> = {}) =>
  normalizePoll({
    question: 'Tea?',
    options: voters.map((voterIds, i) => ({ text: `Answer ${i}`, voterIds })),
    ...fields,
  });

test('shares divide by votes, or by people where they pick several answers', () => {
  // Ana and Ben both picked the first two answers, which makes four votes from two people: 2 / 4
  // when counted by votes, 2 / 2 when counted by people.
  const votes = [['ana', 'ben'], ['ana', 'ben'], []];
  const sharesOf = (one: ReturnType<typeof poll>) => one.options.map((option) => shareOf(one, option.votes));
  expect(sharesOf(poll(votes))).toEqual([0.5, 0.5, 0]);
  expect(sharesOf(poll(votes, { multiple: true }))).toEqual([1, 1, 0]);
  // Without votes the divisor is 0, and the share must be 0 rather than NaN.
  expect(sharesOf(poll([[], []]))).toEqual([0, 0]);
});

// The expected line doubles as the name of the test, and Ana is the one looking. In the anonymous
// case nothing is remembered for her, so mineOf gives null and the line still says "pick one",
// although her id is in the list.
test.each([
  ['1 vote · tap your answer again to take your vote back', poll([['ana'], []]), false],
  ['0 votes · pick one', poll([[], []]), false],
  ['1 vote · pick one', poll([['ana'], []], { anonymous: true }), false],
  ['1 person voted · tap an answer again to unpick it', poll([['ana'], ['ana']], { multiple: true }), false],
  ['2 people voted · closed on time', poll([['ana'], ['ben']], { multiple: true }), true],
  ['2 votes · closed by Cy', poll([['ana'], ['ben']], { closedBy: 'cy' }), true],
])('%s', (line, one, closed) => {
  expect(footerOf(one, mineOf(one, 'ana', undefined), closed, one.closedBy ? 'Cy' : null)).toBe(line);
});

/**
 * Stands in for the clock, so that 30 seconds ahead is too soon and exactly 60 is accepted,
 * whenever the tests run.
 */
const now = Date.parse('2027-03-10T11:00:00Z');
const form = (answers: string[], fields: Partial<PollForm> = {}): PollForm => ({
  question: 'Tea?',
  answers,
  multiple: false,
  anonymous: false,
  allowAdding: false,
  closesAt: null,
  ...fields,
});
/**
 * Two more than the limit; slice(2) leaves exactly ten, which pass even with two blank rows after
 * them.
 */
const twelve = Array.from({ length: 12 }, (_, i) => `${i}`);

test.each([
  ['Write the question.', form(['Yes', 'No'], { question: '  ' })],
  ['The question is over 300 characters.', form(['Yes', 'No'], { question: 'a'.repeat(301) })],
  ['Two answers are the same.', form(['Yes', ' yes', 'No'])],
  ['Add at least two answers.', form(['Yes', '', ' ', ''])],
  ['A poll has up to 10 answers.', form(twelve)],
  ['Pick a closing time at least a minute away.', form(['Yes', 'No'], { closesAt: new Date(now + 30_000) })],
  [null, form([...twelve.slice(2), '', ' '], { closesAt: new Date(now + 60_000) })],
])('a draft that is told: %s', (problem, draft) => expect(draftProblem(draft, now)).toBe(problem));

test('blank rows are neither posted nor shown, but for the two of an empty poll', () => {
  expect(draftOf(form([' Yes ', '', 'No'])).options).toEqual(['Yes', 'No']);
  expect(previewPoll(form(['', ' Yes', ' '])).options.map(({ text }) => text)).toEqual(['Yes']);
  expect(previewPoll(form(['', '', ''])).options.map(({ text }) => text)).toEqual(['', '']);
});

test.each([
  [0, 2, 'bcad'],
  [3, 1, 'adbc'],
  [0, 9, 'bcda'],
  [4, 0, 'abcd'],
  [1, 1, 'abcd'],
])('a row taken from %i to %i leaves %s, dragged or moved', (from, to, order) => {
  const rows = ['a', 'b', 'c', 'd'];
  expect(moved(rows, from, to).join('')).toBe(order);
  // `moved` limits a target of 9 by itself, while withPlace is handed the last place, 3. A `from`
  // of 4 names no row, and the order has to stay as it was.
  const places = withPlace({ a: 0, b: 1, c: 2, d: 3 }, rows[from] ?? '', Math.min(to, 3));
  // This sorts `rows` in place, so `moved` has to be checked before it.
  expect(rows.sort((a, b) => (places[a] ?? 0) - (places[b] ?? 0)).join('')).toBe(order);
});
