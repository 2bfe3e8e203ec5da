import type { TextStyle } from 'react-native';

/** Keeps a picture in a text on the line of the word that follows it; the phone heeds the joiner between them. */
export const unbroken: TextStyle = {};
