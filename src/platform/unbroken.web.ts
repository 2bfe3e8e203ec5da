import type { TextStyle } from 'react-native';

/** A browser may end a line after a picture whatever character follows. */
export const unbroken = { whiteSpace: 'nowrap' } as TextStyle;
