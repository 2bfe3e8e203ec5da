/*
 * Checks the rounding to five minutes, also past the hour and past midnight.
 */
import { inAnHour } from './scheduleSheet';

test.each([
  ['10:58:40', '12:00:00'],
  ['10:55:30', '11:55:00'],
  ['23:30:00', '00:30:00'],
])('an hour from %s is %s', (now, later) =>
  expect(inAnHour(new Date(`2026-03-04T${now}`)).toTimeString()).toContain(later),
);
