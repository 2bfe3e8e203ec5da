import { NavigationContext } from 'expo-router/react-navigation';
import { use, useSyncExternalStore } from 'react';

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
