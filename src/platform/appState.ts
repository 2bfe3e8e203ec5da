import { AppState } from 'react-native';

export function isForeground(): boolean {
  return AppState.currentState === 'active';
}

/** Tells when the app comes to the foreground or leaves it. Returns the way to stop listening. */
export function onForeground(listener: (active: boolean) => void): () => void {
  let was = isForeground();
  const changes = AppState.addEventListener('change', (state) => {
    const active = state === 'active';
    if (active === was) return;
    was = active;
    listener(active);
  });
  return () => changes.remove();
}

/** Tells once that the person is back in the app. Returns the way to stop listening. */
export function onReturn(listener: () => void): () => void {
  const stop = onForeground((active) => {
    if (!active) return;
    stop();
    listener();
  });
  return stop;
}

/**
 * Waits for whoever went to another app meanwhile. What the phone would open for them there, such as its share sheet, it
 * refuses without a word.
 */
export async function untilInFront(): Promise<void> {
  if (!isForeground()) await new Promise<void>(onReturn);
}
