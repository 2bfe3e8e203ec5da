/*
 * Turns two of the phone's accessibility settings into switches that can be read at once and
 * subscribed to. The first answer and later change events go through the same setter, which tells
 * the listeners only when the value differs.
 */
import { AccessibilityInfo } from 'react-native';
import type { PhoneSwitch } from './types';

function follow(
  ask: () => Promise<boolean>,
  event: 'reduceMotionChanged' | 'highTextContrastChanged',
): PhoneSwitch {
  let on = false;
  const listeners = new Set<() => void>();
  const set = (next: boolean) => {
    if (next === on) return;
    on = next;
    for (const listener of listeners) listener();
  };
  AccessibilityInfo.addEventListener(event, set);
  // Until the answer comes, and also if asking fails, the switch reads false unless an event says
  // otherwise.
  ask().then(set, () => {});
  return {
    current: () => on,
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

export const reducedMotion = follow(() => AccessibilityInfo.isReduceMotionEnabled(), 'reduceMotionChanged');

export const highTextContrast = follow(
  () => AccessibilityInfo.isHighTextContrastEnabled(),
  'highTextContrastChanged',
);
