/*
 * Checks that the first report reaches listeners at once, and later ones only after REST_MS
 * without another, if other rows are in it.
 */
import { createRowsInSight, REST_MS } from './rowsInSight';

test('rows hear of a change only when the list has come to rest at other rows', () => {
  jest.useFakeTimers();
  const onScreen = createRowsInSight();
  const listener = jest.fn();
  const stop = onScreen.subscribe(listener);
  expect(onScreen.has('a')).toBe(true);

  onScreen.set(['b', 'c']);
  expect([onScreen.has('a'), onScreen.has('b')]).toEqual([false, true]);
  onScreen.set(['c', 'd']);
  jest.advanceTimersByTime(REST_MS - 1);
  // Starts the wait anew and ends with the same two rows, so the count stays at 1: order doesn't
  // matter.
  onScreen.set(['c', 'b']);
  jest.advanceTimersByTime(REST_MS);
  expect(listener).toHaveBeenCalledTimes(1);

  onScreen.set(['c', 'd']);
  jest.advanceTimersByTime(REST_MS);
  expect(listener).toHaveBeenCalledTimes(2);
  expect([onScreen.has('b'), onScreen.has('d')]).toEqual([false, true]);
  stop();
  jest.useRealTimers();
});
