import type { TextStyle } from 'react-native';

/** Keeps a picture in a text on the line of the word that follows it; the phone heeds the joiner between them. */
export const unbroken: TextStyle = {};

/** Keeps a line's spaces, which stand for something in code. The phone does by itself. */
export const asWritten: TextStyle = {};
