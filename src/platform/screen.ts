import { requireOptionalNativeModule } from 'expo';

interface KeepAwake {
  activate(reason: string): Promise<void>;
  deactivate(reason: string): Promise<void>;
}

/** Expo itself brings it. */
const keepAwake = requireOptionalNativeModule<KeepAwake>('ExpoKeepAwake');

let reasons = 0;

/**
 * Keeps the screen on until the answer is called, while something is recorded, heard, sent or downloaded: a phone
 * that nobody touches goes dark within half a minute, and the app with it.
 */
export function keepScreenOn(): () => void {
  reasons += 1;
  const reason = `wickloft-${reasons}`;
  keepAwake?.activate(reason).catch(() => {});
  return () => {
    keepAwake?.deactivate(reason).catch(() => {});
  };
}
