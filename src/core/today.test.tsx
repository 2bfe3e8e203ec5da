/*
 * Runs the clock hooks on a faked time, with the app-state listener captured so that tests can
 * call it. Time passes in two ways: advancing timers fires them as they fall due, while
 * `sleepUntil` moves only the clock.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { useHasCome, useNow, useToday } from './today';

let tell = (_: AppStateStatus) => {};

beforeEach(() => {
  jest.useFakeTimers({ now: new Date(2027, 2, 10, 22, 5, 30) });
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    tell = listener;
    return { remove() {} };
  });
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

/**
 * `setSystemTime` fires no timer, so only the return to "active" can bring readers up to date.
 */
const sleepUntil = (time: Date) =>
  act(async () => {
    tell('background');
    jest.setSystemTime(time);
    tell('active');
  });

test('whoever reads the time is drawn anew with each minute, and after a night of which no timer told', async () => {
  const hours = renderHook(() => [useNow().getHours(), useNow().getMinutes()]).result;
  const days = jest.fn(() => useToday().getDate());
  const day = renderHook(days).result;
  expect(hours.current).toEqual([22, 5]);
  // From 22:05:30 the shared timer is due after 30 s, exactly at 22:06. The day's reader must not
  // be drawn for that.
  act(() => jest.advanceTimersByTime(30_000));
  expect(hours.current).toEqual([22, 6]);
  expect(days).toHaveBeenCalledTimes(1);
  await sleepUntil(new Date(2027, 2, 11, 7, 30));
  expect(hours.current).toEqual([7, 30]);
  expect(day.current).toBe(11);
});

test('a moment comes to the second, also while the app rests', async () => {
  const soon = renderHook(() => useHasCome(new Date(2027, 2, 10, 22, 7, 20).toISOString())).result;
  const tomorrow = renderHook(() => useHasCome(new Date(2027, 2, 11, 7).toISOString())).result;
  // 109 s lead to 22:07:19, one second short. The timer set at 22:07:00 fires 1 ms after the
  // moment, within the next 1100 ms.
  act(() => jest.advanceTimersByTime(109_000));
  expect(soon.current).toBe(false);
  act(() => jest.advanceTimersByTime(1100));
  expect(soon.current).toBe(true);
  expect(tomorrow.current).toBe(false);
  await sleepUntil(new Date(2027, 2, 11, 7, 30));
  expect(tomorrow.current).toBe(true);
});
