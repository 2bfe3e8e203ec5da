import type { PressableProps } from 'react-native';

/** A browser's disabled button keeps touches from what lies around it, and would have to take them for itself. */
export const disabledHold = { onStartShouldSetResponderCapture: () => true } as PressableProps;
