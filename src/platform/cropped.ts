import type { ViewStyle } from 'react-native';

/**
 * Cuts off what reaches below a view of limited height. With "hidden" a phone would lay out the text inside
 * no higher than the view, and measuring the text would never show that it is too long. Despite the name
 * "scroll" nothing scrolls here.
 */
export const cropped: ViewStyle = { overflow: 'scroll' };
