/*
 * Cuts off in a browser what reaches beyond the view.
 */
import type { ViewStyle } from 'react-native';

export const cropped: ViewStyle = { overflow: 'hidden' };
