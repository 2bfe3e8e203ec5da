/*
 * Tests the date sheet and the date functions behind it against a fixed clock. `open` renders the
 * sheet with defaults that a test can override, and returns a log where picks and the closing are
 * written in order. The clock stands still unless a test moves it with `pass`, which also lets
 * React and waiting promises catch up.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as locale from '#/platform/locale';
import { DateTimeSheet } from './dateTimeSheet';
import { describe as describeMoment, monthGrid, nextWeekday, timeSlots, tomorrowAt } from './moments';

// Jest lifts these mocks above the imports, so the factory has to require what it needs itself.
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// A fixed language keeps words such as "2:15 PM" the same on each machine. firstWeekday is a mock
// function so that a test can change the week's start.
jest.mock('#/platform/locale', () => ({ languageTag: () => 'en-US', firstWeekday: jest.fn(() => 0) }));

// A Wednesday, seven minutes past two.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 4, 14, 7) }));
afterEach(() => jest.useRealTimers());

/**
 * The async act also lets promise callbacks run: pass(0) moves no time, but a pick that has
 * resolved gets handled.
 */
const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds));
const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = (name: string | RegExp) => fireEvent.press(button(name));

/**
 * The given props come last and replace the defaults. A test with its own onPick therefore finds
 * only 'closed' in the log, if anything.
 */
function open(props: Partial<Parameters<typeof DateTimeSheet>[0]> = {}) {
  const events: string[] = [];
  const onPick = jest.fn(async (at: Date) => {
    events.push(describeMoment(at, new Date()));
  });
  render(
    <DateTimeSheet
      title="Remind me"
      action="Remind me"
      onPick={onPick}
      onClose={() => events.push('closed')}
      {...props}
    />,
  );
  return events;
}

test('only what is still to come can be picked', () => {
  open();
  expect(button('Tuesday, March 3')).toBeDisabled();
  press('Wednesday, March 4');
  // A day without a time means nine in the morning, which is over.
  expect(button('Remind me')).toBeDisabled();
  expect(button('2:00 PM')).toBeDisabled();
  press('2:15 PM');
  expect(button('Remind me · Today 2:15 PM')).toBeEnabled();
});

test('a time that passes while the sheet is open can no longer be picked', async () => {
  open({ initial: new Date(2026, 2, 4, 14, 15) });
  expect(button('Remind me · Today 2:15 PM')).toBeEnabled();
  // Eight minutes take the clock from 14:07 to 14:15, the chosen moment itself. A moment has to be
  // later than now, so an equal one is already over.
  for (let minute = 0; minute < 8; minute++) await pass(60_000);
  expect(button('Remind me')).toBeDisabled();
});

test('days alone count until late evening, and past ones where the caller allows them', () => {
  open({ withTime: false, past: true });
  press('Tuesday, March 3');
  expect(button('Remind me · Tue, Mar 3')).toBeEnabled();
});

test('a preset is picked at once, and the sheet goes afterwards', async () => {
  const events = open({ presets: () => [{ label: 'An hour ago', at: new Date(2026, 2, 4, 13) }] });
  press(/^An hour ago/);
  await pass(0);
  expect(events).toEqual(['Today 1:00 PM']);
  // The sheet calls onClose some time after the pick, so the log is read once before and once
  // after this wait.
  await pass(600);
  expect(events).toEqual(['Today 1:00 PM', 'closed']);
});

test('a failed pick keeps the sheet, ready for another try', async () => {
  const events = open({
    presets: (now) => [{ label: 'Tomorrow', at: tomorrowAt(now, 9) }],
    onPick: () => Promise.reject(new Error('No connection')),
  });
  press(/^Tomorrow/);
  // The rejection hasn't been handled yet at this point, so the sheet is still busy.
  expect(button(/^Tomorrow/)).toBeDisabled();
  await pass(600);
  expect(events).toEqual([]);
  expect(button(/^Tomorrow/)).toBeEnabled();
});

// February 2026 has 28 days and begins on a Sunday, day 0. The empty cells are the days from the
// week's start to it: none from Sunday, six from Monday, one from Saturday.
test.each([
  ['Sunday', 0, 0],
  ['Monday', 1, 6],
  ['Saturday', 6, 1],
])('a month that begins on Sunday, in weeks from %s', (_, firstWeekday, empty) => {
  expect(monthGrid(new Date(2026, 1, 10), firstWeekday)).toMatchObject({ empty, days: { length: 28 } });
});

test('the columns begin with the first day of the week here', () => {
  jest.mocked(locale.firstWeekday).mockReturnValue(1);
  open();
  // The row of names is hidden from screen readers, and queries skip such elements unless told
  // otherwise.
  const names = screen.getAllByText(/^[SMTWF]$/, { includeHiddenElements: true });
  expect(names.map((name) => name.props.children).join('')).toBe('MTWTFSS');
});

// The table is built before beforeEach sets the clock, so its dates are written out in full. The
// `new Date()` in the test itself reads the fake clock.
test.each([
  ['today', new Date(2026, 2, 4, 17), 'Today 5:00 PM'],
  ['tomorrow', tomorrowOf(2026, 2, 4), 'Tomorrow 12:30 AM'],
  ['this year', new Date(2026, 2, 6, 9), 'Fri, Mar 6 9:00 AM'],
  ['another year', new Date(2027, 0, 1, 9), 'Fri, Jan 1, 2027 9:00 AM'],
])('%s in words', (_, at, words) => expect(describeMoment(at, new Date())).toBe(words));

/**
 * Half past midnight is less than eleven hours after 14:07, which shows that "Tomorrow" goes by
 * the calendar day and not by 24 hours.
 */
function tomorrowOf(year: number, month: number, day: number): Date {
  return new Date(year, month, day + 1, 0, 30);
}

test.each([
  ['the same weekday: a week ahead', 3, new Date(2026, 2, 11, 9)],
  ['a later one', 5, new Date(2026, 2, 6, 9)],
  ['an earlier one: next week', 1, new Date(2026, 2, 9, 9)],
])('next weekday, %s', (_, weekday, expected) =>
  expect(nextWeekday(new Date(), weekday, 9)).toEqual(expected),
);

// A day has 1440 minutes. Steps of 7 from 0 reach 205 × 7 = 1435, which is 23:55, and make 206
// slots; the next, 1442, would lie beyond midnight.
test('a step that doesn’t divide the day ends before midnight', () => {
  const slots = timeSlots(7);
  expect(slots).toHaveLength(206);
  expect(slots.at(-1)).toEqual({ hours: 23, minutes: 55 });
});
