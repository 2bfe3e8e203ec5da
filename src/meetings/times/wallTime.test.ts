/*
 * Checks the conversions between what a zone's clock shows and the instant behind it, in both
 * directions, and the slots and day counts built on them. The tables hold readings as text, which
 * `wall` turns into plain numbers. The hard cases are the hours that clocks skip or repeat, and
 * zones that the engine doesn't know.
 */
import { OLDER_ZONES } from '#/core/text/zones';
import { asLocal, dayAfterWeeks, daysAhead, inZone, nextSlot, type WallTime, weekdayIn } from './wallTime';

/** "2026-03-08 02:30" */
function wall(text: string): WallTime {
  // Splits at whatever isn't a digit: "2026-03-08 02:30" gives 2026, 3, 8, 2 and 30.
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0] = text.split(/\D/).map(Number);
  return { year, month, day, hour, minute };
}

// The third row needs the second guess of `inZone`: the offset of the day before, −5, gives
// 10:00Z, which shows 06:00; that of the day after, −4, gives 09:00Z, which shows 05:00 as asked.
test.each([
  ['New York in winter', '2026-01-15 09:00', 'America/New_York', '2026-01-15T14:00Z'],
  ['New York in summer', '2026-07-15 09:00', 'America/New_York', '2026-07-15T13:00Z'],
  [
    'New York, three hours after its clocks go forward',
    '2026-03-08 05:00',
    'America/New_York',
    '2026-03-08T09:00Z',
  ],
  ['New York, an hour before they go back', '2026-11-01 00:30', 'America/New_York', '2026-11-01T04:30Z'],
  ['Sydney, whose summer is in January', '2026-01-15 09:00', 'Australia/Sydney', '2026-01-14T22:00Z'],
  ['Sydney, the evening of its change', '2026-04-05 18:00', 'Australia/Sydney', '2026-04-05T08:00Z'],
  ['Kolkata', '2026-12-18 00:15', 'Asia/Kolkata', '2026-12-17T18:45Z'],
  ['Kathmandu', '2026-12-18 12:00', 'Asia/Kathmandu', '2026-12-18T06:15Z'],
  [
    'Lord Howe, which changes by half an hour',
    '2026-10-04 03:00',
    'Australia/Lord_Howe',
    '2026-10-03T16:00Z',
  ],
  ['Kiritimati, the first to see a day', '2026-01-01 00:00', 'Pacific/Kiritimati', '2025-12-31T10:00Z'],
  ['Pago Pago, among the last', '2026-01-01 23:45', 'Pacific/Pago_Pago', '2026-01-02T10:45Z'],
  ['midnight in UTC', '2026-02-28 00:00', 'UTC', '2026-02-28T00:00Z'],
])('a reading in %s is an instant, and back', (_, reading, zone, instant) => {
  expect(inZone(wall(reading), zone)).toEqual(new Date(instant));
  expect(asLocal(instant, zone)).toEqual(wall(reading));
});

// For 02:30 in New York the guesses are 07:30Z and 06:30Z, showing 03:30 and 01:30. Neither
// matches, so the first stands and `shown` differs from the reading. A repeated time matches at
// the first guess, the earlier instant.
test.each([
  ['New York skips', '2026-03-08 02:30', 'America/New_York', '2026-03-08T07:30Z', '2026-03-08 03:30'],
  ['Berlin skips', '2026-03-29 02:30', 'Europe/Berlin', '2026-03-29T01:30Z', '2026-03-29 03:30'],
  ['Sydney skips', '2026-10-04 02:15', 'Australia/Sydney', '2026-10-03T16:15Z', '2026-10-04 03:15'],
  ['New York shows twice', '2026-11-01 01:30', 'America/New_York', '2026-11-01T05:30Z', '2026-11-01 01:30'],
  ['Berlin shows twice', '2026-10-25 02:30', 'Europe/Berlin', '2026-10-25T00:30Z', '2026-10-25 02:30'],
])('a reading that %s', (_, reading, zone, instant, shown) => {
  expect(inZone(wall(reading), zone)).toEqual(new Date(instant));
  expect(asLocal(instant, zone)).toEqual(wall(shown));
});

test('the phone stands in for a zone that it has never heard of', () => {
  const there = asLocal('2026-06-01T12:00Z', 'Mars/Olympus_Mons');
  expect(inZone(there, 'Mars/Olympus_Mons')).toEqual(new Date('2026-06-01T12:00Z'));
});

test('a phone that is older than a zone reads its clocks all the same', () => {
  // Taken before the spy is set: the mock calls the real constructor through it and would
  // otherwise call itself.
  const { DateTimeFormat } = Intl;
  const known = jest.spyOn(Intl, 'DateTimeFormat').mockImplementation((locale, options) => {
    if ((options?.timeZone ?? '') in OLDER_ZONES) throw new RangeError('Invalid timezone name!');
    return new DateTimeFormat(locale, options);
  });
  const moments = ['2027-01-15T12:00Z', '2027-07-15T12:00Z'];
  const readings = Object.keys(OLDER_ZONES).map((zone) => moments.map((time) => asLocal(time, zone)));
  known.mockRestore();
  // A fresh copy of the module starts with an empty `readers` map. The one imported above would
  // return the readers made under the mock, and the comparison would prove nothing.
  jest.isolateModules(() => {
    const newer: typeof import('./wallTime') = require('./wallTime');
    const expected = Object.keys(OLDER_ZONES).map((zone) => moments.map((time) => newer.asLocal(time, zone)));
    expect(readings).toEqual(expected);
  });
});

// 10:01 and 30 minutes make 10:31, rounded up to 10:45; 10:30 is a quarter already and stays.
// Undefined takes the default of 15: 23:50 becomes 00:05, then 00:15 in the new year.
test.each([
  ['2026-12-17 10:01', 30, '2026-12-17 10:45'],
  ['2026-12-17 10:00', 30, '2026-12-17 10:30'],
  ['2026-12-31 23:50', undefined, '2027-01-01 00:15'],
])('from %s with %s minutes to spare, the next slot is %s', (from, lead, slot) => {
  expect(nextSlot(wall(from), lead)).toEqual(wall(slot));
});

test('days are those of the zone', () => {
  // 21:00 on Thursday the 17th in New York, but 11:00 on Friday the 18th in Tokyo.
  const evening = '2026-12-18T02:00Z';
  expect(weekdayIn(evening, 'America/New_York')).toBe(4);
  expect(weekdayIn(evening, 'Asia/Tokyo')).toBe(5);
  expect(dayAfterWeeks(evening, 4, 'America/New_York')).toBe('2027-01-14');
  expect(dayAfterWeeks(evening, 4, 'Asia/Tokyo')).toBe('2027-01-15');
});

test('a day of 23 or 25 hours is one day', () => {
  const zone = 'America/New_York';
  // Half past eleven at night before the short day: 24 hours on, it is already over.
  expect(daysAhead('2026-03-08T14:00Z', '2026-03-08T04:30Z', zone)).toBe(1);
  // Only 33.5 hours apart, yet two midnights lie between them.
  expect(daysAhead('2026-03-09T14:00Z', '2026-03-08T04:30Z', zone)).toBe(2);
  // 00:15 on October 20. Adding 28 times 24 hours would land at 23:15 on November 16, as the
  // clocks go back in between.
  expect(dayAfterWeeks('2026-10-20T04:15Z', 4, zone)).toBe('2026-11-17');
});
