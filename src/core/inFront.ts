import { isForeground, onForeground } from '#/platform/appState';

/**
 * Waits for whoever went to another app meanwhile. What the phone would open for them there, such as its share sheet, it
 * refuses without a word.
 */
export function inFront(): Promise<void> {
  if (isForeground()) return Promise.resolve();
  return new Promise((resolve) => {
    const stop = onForeground((active) => {
      if (!active) return;
      stop();
      resolve();
    });
  });
}
