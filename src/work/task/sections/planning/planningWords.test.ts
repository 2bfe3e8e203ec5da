/*
 * Checks the wording helpers with plain values and no rendering: what the planners are said to
 * have been given, which remarks count as talk, how many minutes are left and when the agreement
 * is worth showing.
 */
import { agreedWords, givenLine, minutesLeft, spoken } from './planningWords';

const EVERYTHING = { thread: true, subtasks: true, activity: true, knowledge: true, repository: true };
const NOTHING = { thread: false, subtasks: false, activity: false, knowledge: false, repository: false };

// With neither a source nor a projectId, even a context with all flags on leaves out the thread,
// the knowledge and the repository.
test.each([
  ['only what the task has', EVERYTHING, ', and: its sub-tasks and linked tasks; its activity and comments.'],
  ['nothing of what it lacks', { ...NOTHING, thread: true, knowledge: true }, ' and nothing else.'],
])('the planners were given %s', (_, context, end) =>
  expect(givenLine(context, { source: null, projectId: null })).toBe(`They were given the task itself${end}`),
);

test('prompts for turns are left out, and nothing that only begins like them', () => {
  const said = (body: string) => ({ id: body, authorId: 'a', body });
  // Stays because the pattern must match the whole body. The first prompt below ends in a line
  // break and matches only because bodies are trimmed.
  const remark = said('@ink Round 2 of 3: your turn. And mind the winter boats.');
  expect(
    spoken([said('@ink Round 2 of 3: your turn.\n'), remark, said('@ink Round 3 of 3: your turn.')]),
  ).toEqual([remark]);
});

// 61 000 ms is a little over one minute and rounds up to 2. The past one would come to -1 and is
// held at 0.
test.each([
  ['past', -60_000, 0],
  ['just over a minute ahead', 61_000, 2],
])('minutes to a deadline that is %s', (_, ahead, minutes) =>
  expect(minutesLeft(new Date(1_000_000 + ahead).toISOString(), new Date(1_000_000))).toBe(minutes),
);

// Only the first 12 characters are compared. "They ran out" begins the reason for "time", so the
// different ending does not matter.
test.each([
  ['repeats the reason', 'time', 'They ran out of it, mostly.', undefined],
  ['says something else', 'time', 'One ticket per boat.', 'One ticket per boat.'],
  ['has no reason beside it', undefined, 'Planning stopped.', 'Planning stopped.'],
] as const)('what they agree on, where it %s', (_, endReason, agreed, words) =>
  expect(agreedWords({ endReason, stuck: { agreed, options: [] } })).toBe(words),
);
