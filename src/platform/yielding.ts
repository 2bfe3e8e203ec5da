import type { ViewStyle } from 'react-native';

/** For what may get taller above something that is to stay where it is. Here the scroll view is told so itself. */
export const yielding: ViewStyle = {};
