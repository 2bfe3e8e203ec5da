/*
 * Checks when a status ends, in local time and from fixed moments; `PICKED` goes into every case,
 * which shows that only 'custom' uses it.
 */
import { type ClearAfter, expiryFor } from './clearAfter';

const FRIDAY = new Date(2027, 2, 12, 9, 30);
const SATURDAY = new Date(2027, 2, 13, 23, 59, 59);
/**
 * The first moment of a Sunday: its week ends that same day, not seven days later.
 */
const SUNDAY = new Date(2027, 2, 14, 0, 0);
const PICKED = new Date(2027, 5, 1, 8);

test.each<[ClearAfter, Date, Date | null]>([
  ['never', FRIDAY, null],
  ['30m', FRIDAY, new Date(2027, 2, 12, 10, 0)],
  ['4h', SATURDAY, new Date(2027, 2, 14, 3, 59, 59)],
  ['today', FRIDAY, new Date(2027, 2, 12, 23, 59, 59)],
  ['week', FRIDAY, new Date(2027, 2, 14, 23, 59, 59)],
  ['week', SATURDAY, new Date(2027, 2, 14, 23, 59, 59)],
  ['week', SUNDAY, new Date(2027, 2, 14, 23, 59, 59)],
  ['custom', FRIDAY, PICKED],
])('%s from %s', (choice, now, expected) => expect(expiryFor(choice, PICKED, now)).toEqual(expected));
