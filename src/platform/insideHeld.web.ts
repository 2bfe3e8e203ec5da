import type { ViewStyle } from 'react-native';

/** A browser's disabled button swallows touches. */
export const leavesTouches: ViewStyle = { pointerEvents: 'none' };

/** A browser scrolls whatever lies below the finger. */
export const scrollsInside = true;

export const selectsInside = true;
