import { useSyncExternalStore } from 'react';
import { reducedMotion } from '#/platform/accessibility';
import { isForeground, onForeground } from '#/platform/appState';
import { useScreenFocused } from '#/platform/screenFocused';
import { useRowInSight } from './rowsInSight';

export function useReducedMotion(): boolean {
  return useSyncExternalStore(reducedMotion.subscribe, reducedMotion.current);
}

/** For a decision made once, such as how a sheet opens. */
export function reducedMotionNow(): boolean {
  return reducedMotion.current();
}

/** Whether something that wants to move may: only where it can be seen, and never against the phone's setting. */
export function useMotion(wanted = true): boolean {
  const reduced = useReducedMotion();
  const foreground = useSyncExternalStore(onForeground, isForeground);
  const focused = useScreenFocused();
  const onScreen = useRowInSight();
  return wanted && !reduced && foreground && focused && onScreen;
}
