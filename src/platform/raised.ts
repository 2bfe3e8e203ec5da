import type { ViewStyle } from 'react-native';

/**
 * Draws a view in front of those beside it. With `zIndex` a phone would take the other views out and in
 * again, and close the keyboard while somebody writes in one of them.
 */
export function raised(up: boolean): ViewStyle {
  'worklet';
  return { elevation: up ? 1 : 0 };
}
