import type { TextStyle } from 'react-native';

/** A browser may end a line after a picture whatever character follows. */
export const unbroken = { whiteSpace: 'nowrap' } as TextStyle;

/** On a single line a browser would take the first spaces away and make one of several. */
export const asWritten = { whiteSpace: 'pre' } as TextStyle;
