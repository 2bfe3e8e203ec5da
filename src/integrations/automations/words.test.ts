/*
 * Pins down the words for run times, costs, moments in a zone and budgets. Most rows sit at the
 * edges where the wording changes: nothing known, zero, a rounding step, a zone or time that can't
 * be read.
 */
import { localTime } from '#/account/person/localTime';
import { budgetLine } from './detail/budget';
import { formatCost, formatRunTime, zonedTime } from './words';

// 59,400 ms rounds to 59 seconds, but 59,500 rounds to 60 and so tips into minutes. Zero is lifted
// to one second.
test.each([
  [null, ''],
  [0, '1s'],
  [59_400, '59s'],
  [59_500, '1m 0s'],
  [3_600_000, '1h 0m'],
])('a run of %s ms took "%s"', (ms, words) => expect(formatRunTime(ms)).toBe(words));

test.each([
  [null, ''],
  [0, '<$0.01'],
  [0.01, '$0.01'],
  [12.5, '$12.50'],
])('a run of %s dollars cost "%s"', (usd, words) => expect(formatCost(usd)).toBe(words));

test.each([
  ['2026-12-17T14:05:00Z', 'America/New_York', 'Thu, Dec 17, 09:05 AM'],
  ['2026-12-17T14:05:00Z', 'Mars/Olympus', expect.stringContaining('12/17/2026, ')],
  ['soon', 'Europe/Lisbon', ''],
])('%s in %s', (time, zone, words) => expect(zonedTime(time, zone)).toEqual(words));

test('phones that are older than the name of a zone tell its time all the same', () => {
  // The real constructor is taken before the spy goes in; otherwise the mock would call itself
  // without end.
  const { DateTimeFormat } = Intl;
  jest.spyOn(Intl, 'DateTimeFormat').mockImplementation((locale, options) => {
    if (options?.timeZone === 'Europe/Kyiv') throw new RangeError('Invalid timezone name!');
    return new DateTimeFormat(locale, options);
  });
  const moment = '2026-12-17T14:05:00Z';
  expect(zonedTime(moment, 'Europe/Kyiv')).toBe('Thu, Dec 17, 04:05 PM');
  expect(localTime('Europe/Kyiv', new Date(moment))).toBe(localTime('Europe/Kiev', new Date(moment)));
});

test('a budget is as full as the fuller of its limits, and never more than full', () => {
  const budgetUse = { runs: 12, minutes: 3, state: 'over' as const };
  expect(budgetLine({ budget: { period: 'month', runs: 10, action: 'warn' }, budgetUse })).toEqual({
    text: 'Used up this month: 12 of 10 runs',
    share: 1,
    state: 'over',
    action: 'Warns when used',
  });
  // Runs fill 12 / 24 = 0.5 and minutes 3 / 4 = 0.75, so the share is 0.75. Above, 12 / 10 is held
  // at 1.
  const budget = { period: 'day', runs: 24, minutes: 4, action: 'pause' } as const;
  expect(budgetLine({ budget, budgetUse: { ...budgetUse, state: 'ok' } })).toMatchObject({
    text: 'Used today: 12 of 24 runs, 3 of 4 minutes',
    share: 0.75,
  });
  expect(budgetLine({ budget })).toBeNull();
});
