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
