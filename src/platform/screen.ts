import { requireOptionalNativeModule } from 'expo';

interface KeepAwake {
  activate(reason: string): Promise<void>;
  deactivate(reason: string): Promise<void>;
}

/** The `expo` package brings this module along. */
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
  // When the app's window closes, the phone forgets that the screen is to stay on. The module doesn't notice,
  // and would do nothing for the next window.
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
