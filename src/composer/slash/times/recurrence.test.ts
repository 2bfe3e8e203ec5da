/*
 * Checks which repeat pattern, time of day and first run are read from a phrase, and which phrases
 * are refused. The results hang on the fixed `now`, Wednesday 15 October 2025 at 14:00: a time
 * later that day may run the same day, an earlier one may not.
 */
import { parseRecurrence } from './recurrence';

/** A Wednesday. */
const now = new Date(2025, 9, 15, 14, 0);
const october = (day: number, hours: number, minutes = 0) => new Date(2025, 9, day, hours, minutes);

// Columns: the phrase, its weekdays or frequency, the time if one was named, and the first run.
// Without a time the first run is at 9:00, yet `time` stays undefined.
test.each([
  ['monday 9am', [1], '9:0', october(20, 9)],
  ['mon, wed, fri at 8:30', [1, 3, 5], '8:30', october(17, 8, 30)],
  ['fri wed and mon, mon at 8:30', [1, 3, 5], '8:30', october(17, 8, 30)],
  ['wednesdays', [3], undefined, october(22, 9)],
  ['wednesdays 6pm', [3], '18:0', october(15, 18)],
  ['tues and thurs at noon', [2, 4], '12:0', october(16, 12)],
  ['weekdays', [1, 2, 3, 4, 5], undefined, october(16, 9)],
  ['week', [3], undefined, october(22, 9)],
  ['day', 'daily', undefined, october(16, 9)],
  ['every day at 9', 'daily', '9:0', october(16, 9)],
  ['day at 15:30', 'daily', '15:30', october(15, 15, 30)],
  ['month', 'monthly', undefined, new Date(2025, 10, 15, 9)],
  ['month 4pm', 'monthly', '16:0', october(15, 16)],
])('"%s" repeats', (text, pattern, time, first) => {
  const read = parseRecurrence(text, now);
  expect(read?.recurrence).toEqual(
    typeof pattern === 'string' ? { freq: pattern } : { freq: 'weekly', weekdays: pattern },
  );
  // Minutes are not padded here, hence "9:0".
  expect(read?.time && `${read.time.hours}:${read.time.minutes}`).toBe(time);
  expect(read?.first).toEqual(first);
});

// A bare hour needs "at", and one word that fits no pattern refuses the whole phrase.
test.each(['monday 9', 'at', 'at lunch', 'fortnight', 'mon tomorrow', 'weekdays and sat', '9am', ''])(
  '"%s" is no schedule',
  (text) => {
    expect(parseRecurrence(text, now)).toBeNull();
  },
);
