/*
 * Checks the words that meetings and huddles are described with: times, days, repeats, answers and
 * lengths. The phone's zone is fixed to New York by a mock, and its language can be switched
 * within a test. Many of the tests start from `standup` and spread their changes over it, and
 * `plain` evens out the spaces before texts are compared.
 */
import type { Meeting, MeetingResponse } from '#/core/records/meetings';
import {
  clockOf,
  dayHeading,
  durationLabel,
  lengthLabel,
  meetingAnswers,
  meetingOpen,
  meetingRepeat,
  meetingTheirTime,
  meetingUntil,
  meetingWhen,
} from './words';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names start with "mock". `languageTag` reads it at each call, so a test can change it halfway.
 */
let mockLanguage = 'en-US';
jest.mock('#/platform/locale', () => ({
  languageTag: () => mockLanguage,
  timeZone: () => 'America/New_York',
}));
// Without this, the British clock set in the first test would carry over into the later ones.
afterEach(() => {
  mockLanguage = 'en-US';
});

const standup = {
  startsAt: '2026-12-17T20:05:00Z',
  endsAt: '2026-12-17T20:35:00Z',
  opensAt: '2026-12-17T19:55:00Z',
  timeZone: 'America/New_York',
  status: 'scheduled',
} as Meeting;

/** Languages put spaces of several kinds before "PM". */
const plain = (text: string | null) => text?.replace(/\s/g, ' ') ?? null;

test('the clock is that of the phone', () => {
  expect(plain(clockOf(standup.startsAt))).toBe('3:05 PM');
  mockLanguage = 'en-GB';
  expect(clockOf(standup.startsAt)).toBe('15:05');
  expect(clockOf(standup.startsAt, 'Asia/Tokyo')).toMatch(/^0?5:05$/);
});

// Midnight in New York is 05:00Z here, so one minute decides between "Today" and "Tomorrow". In
// Tokyo the meeting starts on the 18th at 5:05 while it is still the 17th, 14:00.
test.each([
  ['2026-12-17T05:00Z', undefined, 'Today, 3:05 PM–3:35 PM'],
  ['2026-12-17T04:59Z', undefined, 'Tomorrow, 3:05 PM–3:35 PM'],
  ['2026-12-16T04:59Z', undefined, 'Thu Dec 17, 3:05 PM–3:35 PM'],
  ['2026-12-17T05:00Z', 'Asia/Tokyo', 'Tomorrow, 5:05 AM–5:35 AM'],
])('at %s in %s it is %s', (now, zone, words) => {
  expect(plain(meetingWhen(standup, new Date(now), zone))).toBe(words);
});

// Toronto gives null because its clock shows the same, though the zone's name differs. The city is
// the last part of the name, and "UTC" has just the one.
test.each([
  ['America/New_York', null],
  ['America/Toronto', null],
  ['America/Argentina/Buenos_Aires', '5:05 PM in Buenos Aires'],
  ['UTC', '8:05 PM in UTC'],
])('planned in %s, its own time is %s', (timeZone, words) => {
  expect(plain(meetingTheirTime({ ...standup, timeZone }))).toBe(words);
});

// These zones are 24 hours apart: both show 10:05, on the 18th and on the 17th. The comparison
// includes the date, so the line isn't dropped.
test('the same clock on another day is another time', () => {
  const meeting = { ...standup, timeZone: 'Pacific/Kiritimati' };
  expect(plain(meetingTheirTime(meeting, 'Pacific/Honolulu'))).toBe('10:05 AM in Kiritimati');
});

// "Every weekday" needs the days in rising order, since they are compared as the text "1,2,3,4,5";
// the same five reversed are listed by name.
test.each([
  [[0, 1, 2, 3, 4, 5, 6], 'Every day'],
  [[1, 2, 3, 4, 5], 'Every weekday'],
  [[5, 4, 3, 2, 1], 'Weekly on Fridays, Thursdays, Wednesdays, Tuesdays and Mondays'],
  [[5, 1], 'Weekly on Fridays and Mondays'],
  [[0], 'Weekly on Sundays'],
])('on the days %j it repeats "%s"', (days, words) => {
  expect(meetingRepeat({ repeat: { kind: 'weekly', days } })).toBe(words);
});

test('how else newer servers let it repeat is left out', () => {
  // The type has no such kind, hence the cast. The kind is checked before `days` is touched, which
  // is absent here.
  const repeat = { kind: 'monthly', day: 15 } as unknown as Meeting['repeat'];
  expect(meetingRepeat({ repeat })).toBeNull();
});

test.each<[MeetingResponse[], string]>([
  [[], 'Nobody invited by name'],
  [['none'], "1 hasn't answered"],
  [['none', 'yes', 'none', 'yes', 'none'], "2 going · 3 haven't answered"],
  [['no', 'maybe', 'yes'], "1 going · 1 maybe · 1 can't"],
])('answers %j read "%s"', (responses, words) => {
  expect(plain(meetingAnswers({ invitees: responses.map((response) => ({ response })) }))).toBe(words);
});

// Both ends are inclusive: the end at 20:35 plus an hour still counts at 21:35:00, but not a
// second later. A huddle id skips the window, and a cancelled status comes before both.
test.each([
  ['before it opens', {}, '2026-12-17T19:54:59Z', false],
  ['as it opens', {}, '2026-12-17T19:55:00Z', true],
  ['an hour after its end', {}, '2026-12-17T21:35:00Z', true],
  ['later than that', {}, '2026-12-17T21:35:01Z', false],
  ['later with a live huddle', { huddleId: 'h' }, '2026-12-18T12:00:00Z', true],
  ['live but called off', { huddleId: 'h', status: 'cancelled' }, '2026-12-17T20:10:00Z', false],
] as const)('whether it can be joined %s', (_, changes, now, open) => {
  expect(meetingOpen({ ...standup, ...changes }, new Date(now))).toBe(open);
});

// Minutes are rounded first: 29 seconds make 0, 30 make 1. Hours are rounded from those, so 90
// minutes read as 2 hours, and days take over at 2880 minutes.
test.each([
  [-600, 'now'],
  [29, 'now'],
  [30, 'in 1 min'],
  [59 * 60, 'in 59 min'],
  [3600, 'in 1 hour'],
  [90 * 60, 'in 2 hours'],
  [2879 * 60, 'in 48 hours'],
  [2880 * 60, 'in 2 days'],
])('%d seconds ahead is "%s"', (seconds, words) => {
  expect(meetingUntil(standup, new Date(Date.parse(standup.startsAt) - seconds * 1000))).toBe(words);
});

// Built from local parts, as `dayHeading` goes by the machine's own calendar and the mocked zone
// plays no part in it. Month 11 is December.
test.each([
  [new Date(2026, 11, 17, 0, 0), 'Today'],
  [new Date(2026, 11, 16, 23, 59), 'Yesterday'],
  [new Date(2026, 11, 18, 23, 59), 'Tomorrow'],
  [new Date(2026, 11, 19, 0, 0), 'Saturday, December 19'],
  [new Date(2027, 0, 2, 12, 0), 'Saturday, January 2, 2027'],
])('%s stands under "%s"', (day, heading) => {
  expect(dayHeading(day, new Date(2026, 11, 17, 20, 0))).toBe(heading);
});

// 3570 seconds are 59.5 minutes, which round to 60 and so read "1 h" instead of "60 min". Negative
// lengths are raised to 0.
test.each([
  [-5, '0 s'],
  [59.4, '59 s'],
  [3570, '1 h'],
  [3900, '1 h 5 min'],
])('%d seconds took "%s"', (seconds, words) => {
  expect(lengthLabel(seconds)).toBe(words);
});

test.each([
  [45, '45 min'],
  [60, '1 hour'],
  [75, '1 h 15 min'],
  [120, '2 hours'],
])('%d minutes are planned as "%s"', (minutes, words) => {
  expect(durationLabel(minutes)).toBe(words);
});
