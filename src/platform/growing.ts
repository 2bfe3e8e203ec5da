import type { TextStyle } from 'react-native';

/** Lets a text field of several lines be as high as its text. The phone's fields are so by themselves. */
export const growing: TextStyle = {};
