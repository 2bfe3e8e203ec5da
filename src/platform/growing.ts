import { Dimensions, Platform, type TextStyle } from 'react-native';

/** Lets a text field of several lines be as high as its text. The phone's fields are so by themselves. */
export const growing: TextStyle = {};

const isAndroid8 = Platform.Version === 26 || Platform.Version === 27;

/**
 * For fields of several lines. Android 8 can't draw a field higher than the screen: there the text scrolls.
 */
export const severalLines: TextStyle = isAndroid8 ? { maxHeight: Dimensions.get('screen').height / 2 } : {};
