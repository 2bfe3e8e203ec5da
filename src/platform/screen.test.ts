/*
 * Checks that several holders share one screen lock, and that a lock left over from a closed
 * window doesn't keep the next window dark. The mocked module changes the window only for its
 * first and last reason.
 */
import { keepScreenOn } from './screen';

/** The app's window; null while the app is closed and its scripts go on. */
let mockWindow: { on: boolean } | null;
jest.mock('expo', () => {
  const reasons = new Set<string>();
  const shown = () => {
    if (!mockWindow) throw new Error('The current activity is no longer available');
    return mockWindow;
  };
  return {
    requireOptionalNativeModule: () => ({
      async activate(reason: string) {
        // This throws before the reasons change, so a failed call leaves them as they were.
        const window = shown();
        if (reasons.size === 0) window.on = true;
        reasons.add(reason);
      },
      async deactivate(reason: string) {
        const window = shown();
        if (reasons.size === 1 && reasons.has(reason)) window.on = false;
        reasons.delete(reason);
      },
    }),
  };
});

test('the screen stays on until nothing needs it, also after the app was closed meanwhile', () => {
  mockWindow = { on: false };
  const [one, other] = [keepScreenOn(), keepScreenOn()];
  one();
  // Letting go twice counts once: two holders become one, not none.
  one();
  expect(mockWindow.on).toBe(true);
  mockWindow = null;
  other();

  mockWindow = { on: false };
  const last = keepScreenOn();
  expect(mockWindow.on).toBe(true);
  last();
  expect(mockWindow.on).toBe(false);
});
