import type { ViewStyle } from 'react-native';

/**
 * Cuts off what reaches below a view of limited height, and leaves that as high as it is. Under "hidden" a phone lays
 * out a text no higher than there is room for it, and measured, nothing would ever be too long. Nothing scrolls there.
 */
export const cropped: ViewStyle = { overflow: 'scroll' };
