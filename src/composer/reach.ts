import type { ViewStyle } from 'react-native';

/** How far above the composer its menus may float, with the gap under them. */
export const REACH = 306;

/**
 * For what stands around the menus. Android lets a list scroll only inside the bounds of every view around it,
 * so those reach up as far as the menus do. They are "box-none": touches beside a menu go to the messages.
 */
export const reaching: ViewStyle = { marginTop: -REACH, paddingTop: REACH };
