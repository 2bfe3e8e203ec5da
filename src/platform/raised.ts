import type { ViewStyle } from 'react-native';

/**
 * Draws a view in front of those beside it. Told to by its `zIndex`, a phone takes the others out and in again, and the
 * keyboard closes under whoever writes in one of them.
 */
export function raised(up: boolean): ViewStyle {
  'worklet';
  return { elevation: up ? 1 : 0 };
}
