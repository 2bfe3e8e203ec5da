import { NavigationContext } from 'expo-router/react-navigation';
import { use, useSyncExternalStore } from 'react';
import { reducedMotion } from '#/platform/accessibility';
import { isForeground, onForeground } from '#/platform/appState';
import { useRowOnScreen } from './onScreen';

export function useReducedMotion(): boolean {
  return useSyncExternalStore(reducedMotion.subscribe, reducedMotion.current);
}

/** For a decision made once, such as how a sheet opens. */
export function reducedMotionNow(): boolean {
  return reducedMotion.current();
}

/** The router's own hook throws outside its screens, where some sheets and the toasts live. */
export function useScreenFocused(): boolean {
  const screen = use(NavigationContext);
  const subscribe = (listener: () => void) => {
    const stop = [screen?.addListener('focus', listener), screen?.addListener('blur', listener)];
    return () => {
      for (const each of stop) each?.();
    };
  };
  return useSyncExternalStore(subscribe, () => screen?.isFocused() ?? true);
}

/** Whether something that wants to move may: only where it can be seen, and never against the phone's setting. */
export function useMotion(wanted = true): boolean {
  const reduced = useReducedMotion();
  const foreground = useSyncExternalStore(onForeground, isForeground);
  const focused = useScreenFocused();
  const onScreen = useRowOnScreen();
  return wanted && !reduced && foreground && focused && onScreen;
}
