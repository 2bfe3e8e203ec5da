import { requireOptionalNativeModule } from 'expo';

interface KeepAwake {
  activate(reason: string): Promise<void>;
  deactivate(reason: string): Promise<void>;
}

/** Expo itself brings it. */
const keepAwake = requireOptionalNativeModule<KeepAwake>('ExpoKeepAwake');

const REASON = 'wickloft';

let holders = 0;

/**
 * Keeps the screen on until the answer is called, while something is recorded, heard, sent or downloaded: a phone
 * that nobody touches goes dark within half a minute, and the app with it.
 */
export function keepScreenOn(): () => void {
  let holding = true;
  holders += 1;
  // The phone forgets it with the app's window, and the module doesn't notice: it would leave the next window alone.
  letGo();
  keepAwake?.activate(REASON).catch(() => {});
  return () => {
    if (!holding) return;
    holding = false;
    holders -= 1;
    if (holders === 0) letGo();
  };
}

export function isScreenKeptOn(): boolean {
  return holders > 0;
}

function letGo(): void {
  keepAwake?.deactivate(REASON).catch(() => {});
}
