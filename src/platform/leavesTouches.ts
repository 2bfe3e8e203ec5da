import type { ViewStyle } from 'react-native';

/** How a disabled control leaves a touch to what lies around it, which may be held down. Here it does so by itself. */
export const leavesTouches: ViewStyle | undefined = undefined;
