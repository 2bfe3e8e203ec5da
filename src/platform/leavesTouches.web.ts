import type { ViewStyle } from 'react-native';

/** A browser's disabled button swallows touches. */
export const leavesTouches: ViewStyle = { pointerEvents: 'none' };
