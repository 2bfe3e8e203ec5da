/*
 * Keeps the browser from choosing the view as its scroll anchor.
 */
import type { ViewStyle } from 'react-native';

export const yielding = { overflowAnchor: 'none' } as ViewStyle;
