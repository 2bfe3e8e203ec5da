import type { ViewStyle } from 'react-native';

/** For a view that may grow above what is to stay in place. On the phone the scroll view sees to that. */
export const yielding: ViewStyle = {};
