/*
 * Checks that createOnScreen counts a row as seen before the first set, and afterwards compares
 * members, not their order.
 */
import { createOnScreen } from './onScreen';

test('rows hear of a change only when other rows come into view', () => {
  const onScreen = createOnScreen();
  const listener = jest.fn();
  const stop = onScreen.subscribe(listener);
  expect(onScreen.has('a')).toBe(true);

  onScreen.set(['b', 'c']);
  onScreen.set(['c', 'b']);
  expect(listener).toHaveBeenCalledTimes(1);
  expect([onScreen.has('a'), onScreen.has('b')]).toEqual([false, true]);

  // As many rows as before, but d is new, so this is the second call.
  onScreen.set(['c', 'd']);
  stop();
  onScreen.set([]);
  expect(listener).toHaveBeenCalledTimes(2);
});
