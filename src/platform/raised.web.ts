/*
 * Puts a view in front by `zIndex`, 1 when up and 0 otherwise.
 */
import type { ViewStyle } from 'react-native';

export function raised(up: boolean): ViewStyle {
  'worklet';
  return { zIndex: up ? 1 : 0 };
}
