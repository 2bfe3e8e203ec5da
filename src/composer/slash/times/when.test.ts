/*
 * Runs phrases through the parser from a fixed moment and compares the results as short strings,
 * where null means that no time was read. The tables cover looking ahead and looking back; the
 * later tests cover the order of day and month, leap days, the edges of the week, and times found
 * at the start or end of longer text. The last table goes the other way and checks how a date is
 * put into words.
 */
import { tokenize } from '../tokens';
import { describeWhen } from './describeWhen';
import { whenAtEnd, whenAtStart } from './phrase';
import { type ParsedWhen, parseWhen, type WhenOptions } from './when';

/** A Wednesday. */
const now = new Date(2025, 9, 15, 14, 0);

/** "2025-10-15 14:00", and only the day where no time was named. */
function shown(when: ParsedWhen | null | undefined): string | null {
  if (!when) return null;
  const { at, hasTime } = when;
  const parts = [at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes()];
  const [month, day, hours, minutes] = parts.map((part) => String(part).padStart(2, '0'));
  // Hours also show when `hasTime` is false but the moment is not midnight, so a day that failed
  // to start at 00:00 would break its row.
  const time = hasTime || at.getHours() || at.getMinutes() ? ` ${hours}:${minutes}` : '';
  return `${at.getFullYear()}-${month}-${day}${time}`;
}

const read = (text: string, options?: Partial<WhenOptions>) => shown(parseWhen(text, { now, ...options }));

// A time equal to `now` has passed: "14:00" is tomorrow's, "14:01" today's. A bare hour needs "at"
// or a day word before it, so "9" and "9 tonight" are null. "tonight at 12" becomes hour 24, the
// midnight that begins the 16th. The last unit decides whether a duration has a time: "1d2h" keeps
// 16:00, while "2h1d" is only the day. "feb 29" is null because the next February is in 2026, no
// leap year. "constructor" would be found on a plain object, but not in the word maps.
test.each([
  ['5pm', '2025-10-15 17:00'],
  ['5 P.M.', '2025-10-15 17:00'],
  ['5:30 pm', '2025-10-15 17:30'],
  ['5p', '2025-10-15 17:00'],
  ['9am', '2025-10-16 09:00'],
  ['at 9', '2025-10-16 09:00'],
  ['9', null],
  ['14:00', '2025-10-16 14:00'],
  ['14:01', '2025-10-15 14:01'],
  ['noon', '2025-10-16 12:00'],
  ['12am', '2025-10-16 00:00'],
  ['12pm', '2025-10-16 12:00'],
  ['12:30 am', '2025-10-16 00:30'],
  ['0am', null],
  ['13pm', null],
  ['24:00', null],
  ['9:60', null],
  ['9:5', null],
  ['tomorrow 9', '2025-10-16 09:00'],
  ['Tomorrow at 9', '2025-10-16 09:00'],
  ['9am tomorrow', '2025-10-16 09:00'],
  ['tomorrow noon', '2025-10-16 12:00'],
  ['tomorrow at midnight', '2025-10-16 00:00'],
  ['tomorrow 25', null],
  ['tom', '2025-10-16'],
  ['Tom', null],
  ['today 8am', '2025-10-15 08:00'],
  ['tonight', '2025-10-15 20:00'],
  ['tonight 10', '2025-10-15 22:00'],
  ['tonight at 9:30', '2025-10-15 21:30'],
  ['tonight at 12', '2025-10-16 00:00'],
  ['9 tonight', null],
  ['tonight 5am', '2025-10-15 05:00'],
  ['eod', '2025-10-15 17:00'],
  ['eow', '2025-10-17 17:00'],
  ['eow noon', '2025-10-17 12:00'],
  ['fri', '2025-10-17'],
  ['fri 9', '2025-10-17 09:00'],
  ['on Thurs, 9:15', '2025-10-16 09:15'],
  ['wed', '2025-10-22'],
  ['this mon', null],
  ['this wed', '2025-10-15'],
  ['this sunday', '2025-10-19'],
  ['next fri', '2025-10-24'],
  ['next sun', '2025-10-26'],
  ['last fri', '2025-10-10'],
  ['next week', '2025-10-20'],
  ['next week 9', '2025-10-20 09:00'],
  ['last week', '2025-10-06'],
  ['oct 20', '2025-10-20'],
  ['20th oct', '2025-10-20'],
  ['Oct 15', '2025-10-15'],
  ['oct 1', '2026-10-01'],
  ['oct 1 2025', '2025-10-01'],
  ['October 1st, 2027 at 5', '2027-10-01 05:00'],
  ['oct 1 25', null],
  ['sept 3', '2026-09-03'],
  ['se 3', null],
  ['septic 3', null],
  ['apr 31', null],
  ['fri 5 dec', null],
  ['3/4', '2026-03-04'],
  ['3.4.26 5pm', '2026-03-04 17:00'],
  ['13/4', null],
  ['2025-12-01', '2025-12-01'],
  ['2025-02-29', null],
  ['2028-2-29', '2028-02-29'],
  ['feb 29', null],
  ['2h', '2025-10-15 16:00'],
  ['in 2 hours', '2025-10-15 16:00'],
  ['in an hour', '2025-10-15 15:00'],
  ['1h30m', '2025-10-15 15:30'],
  ['in 3 days', '2025-10-18'],
  ['a week', null],
  ['in a week', '2025-10-22'],
  ['2 hours', null],
  ['1d2h', '2025-10-16 16:00'],
  ['2h1d', '2025-10-16'],
  ['in 0 days', null],
  ['in 99999999999 weeks', null],
  ['5pm at 6pm', null],
  ['at banana', null],
  ['tomorrow to call', null],
  ['constructor', null],
  ['', null],
])('"%s" ahead', (text, expected) => {
  expect(read(text)).toBe(expected);
});

// Times fall at or before `now`: "9am" is today's, "5pm" yesterday's, and "wed" goes back a full
// week. "2 hours" needs no "ago" here, though looking ahead it needs "in". "oct 15" is still
// today, while "oct 20" has not come yet and so belongs to 2024.
test.each([
  ['2h', '2025-10-15 12:00'],
  ['2 hours', '2025-10-15 12:00'],
  ['2 hours ago', '2025-10-15 12:00'],
  ['a day', '2025-10-14'],
  ['in 2h', null],
  ['9am', '2025-10-15 09:00'],
  ['5pm', '2025-10-14 17:00'],
  ['yesterday 5pm', '2025-10-14 17:00'],
  ['mon', '2025-10-13'],
  ['wed', '2025-10-08'],
  ['oct 15', '2025-10-15'],
  ['oct 20', '2024-10-20'],
])('"%s" looking back', (text, expected) => {
  expect(read(text, { direction: 'past' })).toBe(expected);
});

test('the phone says whether the day or the month comes first', () => {
  expect(read('3/4', { dayFirst: true })).toBe('2026-04-03');
  // The dot at the end does not fit the pattern, so this is no date.
  expect(read('31.12.', { dayFirst: true })).toBeNull();
  expect(read('31.12', { dayFirst: true })).toBe('2025-12-31');
  // A date that starts with the year keeps its order, whatever `dayFirst` says.
  expect(read('2025-11-12', { dayFirst: true })).toBe('2025-11-12');
});

test('29 February is found from the year before, once this year has no more of it', () => {
  // February has passed by October 2027, so the year becomes 2028, a leap year.
  expect(read('feb 29', { now: new Date(2027, 9, 15) })).toBe('2028-02-29');
  // On 15 January 2025 the 29th of February lies ahead, so looking back takes 2024.
  expect(read('feb 29', { now: new Date(2025, 0, 15), direction: 'past' })).toBe('2024-02-29');
});

test('weeks run from Monday to Sunday', () => {
  // The last day of its week: Monday was six days ago, and the next one is tomorrow.
  const sunday = new Date(2025, 9, 19, 14, 0);
  expect(read('next mon', { now: sunday })).toBe('2025-10-20');
  // Saturday was yesterday, in the same week, so "this" finds nothing.
  expect(read('this sat', { now: sunday })).toBeNull();
  expect(read('next week', { now: sunday })).toBe('2025-10-20');
  expect(read('eow', { now: sunday })).toBe('2025-10-24 17:00');
});

// Only one stop word goes with the time: "on by Fri" loses "by" and keeps "on". In quotes, "by"
// stays as text and "Fri" is no time.
test.each([
  ['Send the invoice by tomorrow 5 pm', 'Send the invoice', '2025-10-16 17:00'],
  ['Send it on by Fri', 'Send it on', '2025-10-17'],
  ['Send it "by" Fri', 'Send it by', '2025-10-17'],
  ['Watch "Fri"', null, null],
  ['Send the invoice', null, null],
])('the time at the end of "%s"', (text, rest, when) => {
  const found = whenAtEnd(tokenize(text), { now }, ['by']);
  // With nothing found both expected values are null, which differs from an empty rest.
  expect(found?.rest.map((token) => token.text).join(' ') ?? null).toBe(rest);
  expect(shown(found?.when)).toBe(when);
});

test('the longest time at the start counts', () => {
  // Six words, up to the "3", are tried first and are no time; the five of "next week at 5 pm"
  // are, so the 3 is left to the slides.
  const found = whenAtStart(tokenize('next week at 5 pm 3 slides'), { now });
  expect(shown(found?.when)).toBe('2025-10-20 17:00');
  expect(found?.rest.map((token) => token.text)).toEqual(['3', 'slides']);
});

// The 20th is five days ahead and gets its weekday. The 22nd is seven days ahead and would read as
// today's "Wed", so it gets its date, as does the 13th, two days back.
test.each([
  [new Date(2025, 9, 15, 0, 5), 'today 00:05'],
  [new Date(2025, 9, 16, 9, 0), 'tomorrow 09:00'],
  [new Date(2025, 9, 14, 23, 59), 'yesterday 23:59'],
  [new Date(2025, 9, 20, 10, 0), 'Mon 10:00'],
  [new Date(2025, 9, 22, 8, 5), 'Oct 22 08:05'],
  [new Date(2025, 9, 13, 8, 5), 'Oct 13 08:05'],
])('%s is described', (date, words) => {
  expect(describeWhen(date, now)).toBe(words);
  // Cuts the space and the five characters of the time, such as " 09:00".
  expect(describeWhen(date, now, false)).toBe(words.slice(0, -6));
});
