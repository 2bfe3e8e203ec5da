/*
 * Checks how a plan becomes a schedule and which half hours are offered. Most cases turn one
 * weekly meeting into a plan, change a part of it and compare the schedule that comes out. The
 * others make sure that an untouched meeting doesn't count as moved.
 */
import type { Meeting } from '#/core/records/meetings';
import { isMoved, type Plan, planOf, scheduleOf } from './plan';
import { halfHours } from './when/times';

/**
 * A Wednesday, noon in Rome, when the weekly series has already begun.
 */
const NOW = new Date('2027-03-10T11:00:00Z');

/** Mondays at ten in Rome since the autumn. */
const MEETING = {
  title: 'Money',
  description: '',
  firstStartsAt: '2026-10-05T08:00:00.000Z',
  durationMinutes: 45,
  timeZone: 'Europe/Rome',
  repeat: { kind: 'weekly', days: [1] },
  repeatUntil: '2027-06-28',
  remindMinutes: 10,
} as Meeting;

/**
 * The change replaces whole parts of the plan, so a new `when` needs both start and zone. The
 * meeting goes along because `scheduleOf` takes from it what the plan can't express.
 */
const scheduled = (change: Partial<Plan>, fields: Partial<Meeting> = {}) => {
  const meeting = { ...MEETING, ...fields };
  return scheduleOf({ ...planOf(meeting), ...change }, NOW, meeting);
};
const start = planOf(MEETING).when.start;
const days = (...list: number[]) => ({ kind: 'weekly', days: list });

// Only the listed fields are compared. Ten o'clock in Tokyo is 01:00 UTC, and four weeks from 10
// March end on 7 April.
test.each<[string, Partial<Plan>, object]>([
  [
    'another zone keeps the reading',
    { when: { start, zone: 'Asia/Tokyo' } },
    { startsAt: '2026-10-05T01:00:00.000Z' },
  ],
  [
    'the weekday follows the start',
    { when: { start: { ...start, day: 6 }, zone: 'Europe/Rome' } },
    { repeat: days(2) },
  ],
  [
    'picked days hold that of the start',
    { repeat: { choice: 'custom', picked: [5, 3] } },
    { repeat: days(1, 3, 5) },
  ],
  [
    'the end goes with the last repeat',
    { repeat: { choice: 'never', picked: [1] } },
    { repeat: null, repeatUntil: null },
  ],
  ['weeks count from now once the series has begun', { end: 4 }, { repeatUntil: '2027-04-07' }],
  [
    'and from the start before that',
    { end: 4, when: { start: { ...start, year: 2027, month: 5, day: 3 }, zone: 'Europe/Rome' } },
    { repeatUntil: '2027-05-31' },
  ],
])('%s', (_, change, schedule) => expect(scheduled(change)).toMatchObject(schedule));

// A monthly repeat reads as "never" in the plan, which yields no days, so `scheduleOf` hands back
// the meeting's own repeat and end.
test('a series that only newer servers can plan goes on, unless other days are chosen for it', () => {
  const monthly = { repeat: { kind: 'monthly', day: 5 } as unknown as Meeting['repeat'] };
  expect(scheduled({ note: 'Bring the bills.' }, monthly)).toMatchObject({
    ...monthly,
    repeatUntil: '2027-06-28',
  });
  expect(scheduled({ repeat: { choice: 'weekly', picked: [] } }, monthly).repeat).toEqual(days(1));
});

// On 25 October Rome's clocks show 02:30 twice, and 01:30 UTC is the second time.
test.each<[string, Partial<Meeting>]>([
  ['in the second of two hours that read alike', { firstStartsAt: '2026-10-25T01:30:00.000Z', repeat: null }],
  ['on days in no order', { repeat: { kind: 'weekly', days: [3, 1] } }],
  ['on every weekday, told from Friday on', { repeat: { kind: 'weekly', days: [5, 1, 2, 3, 4] } }],
])('a meeting that is left alone stays where it is: %s', (_, fields) => {
  expect(isMoved(scheduled({}, fields), { ...MEETING, ...fields })).toBe(false);
});

// A slot that equals `after` is gone too: 10:30 leaves 11:00 as the first.
test.each([
  [undefined, 30, { hour: 7, minute: 0 }],
  [{ hour: 10, minute: 0 }, 23, { hour: 10, minute: 30 }],
  [{ hour: 10, minute: 30 }, 22, { hour: 11, minute: 0 }],
  [{ hour: 21, minute: 30 }, 0, undefined],
])('after %j there are %i half hours left', (after, count, first) => {
  const left = halfHours(after);
  expect([left.length, left[0]]).toEqual([count, first]);
});
