/*
 * Checks the sentence about a room's creation for today, a weekday, a date and no date at all.
 */
import { room } from '#/core/workspace/fixtures';
import { creationLine } from './wording';

// The clock stands still at March 10, as months count from 0, so "today" and "Sunday" hold
// whenever the tests run.
beforeAll(() => jest.useFakeTimers({ now: new Date(2027, 2, 10, 12) }));
afterAll(() => jest.useRealTimers());

/** Noon of a day in March 2027; the 10th is today, a Wednesday. */
const march = (day: number) => new Date(2027, 2, day, 12).toISOString();

test.each([
  [{ createdAt: march(10) }, 'you', 'Created by you today'],
  [{ createdAt: march(7) }, 'Ben Okafor', 'Created by Ben Okafor on Sunday'],
  [
    { createdAt: march(1), autoJoin: true },
    '',
    'Created with the workspace on Mar 1 · everyone who joins the workspace joins it',
  ],
  [{}, 'you', 'Created by you'],
])('%j by %j', (fields, who, line) =>
  expect(creationLine(room('design', fields), who, new Date())).toBe(line),
);
