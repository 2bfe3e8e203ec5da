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
 * Waits until the person is back, if they went to another app meanwhile. While they are away, the phone
 * refuses to open anything for them, such as its share sheet, without a word.
 */
export async function untilInFront(): Promise<void> {
  if (!isForeground()) await new Promise<void>(onReturn);
}
