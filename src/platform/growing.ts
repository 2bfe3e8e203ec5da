import { Dimensions, Platform, type TextStyle } from 'react-native';

/** Lets a text field of several lines be as high as its text. The phone's fields are so by themselves. */
export const growing: TextStyle = {};

const isAndroid8 = Platform.Version === 26 || Platform.Version === 27;

/** For every field of several lines. Android 8 shows nothing of one that is larger than the screen: there it scrolls. */
export const severalLines: TextStyle = isAndroid8 ? { maxHeight: Dimensions.get('screen').height / 2 } : {};
