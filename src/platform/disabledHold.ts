import type { PressableProps } from 'react-native';

/** Lets a disabled control be held down. Here the touch reaches what lies around it by itself. */
export const disabledHold: PressableProps = {};
