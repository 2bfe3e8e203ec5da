import type { ViewStyle } from 'react-native';

/*
 * What a phone does inside something that answers to a finger, such as a message that can be held down.
 */

/** Lets a touch on a disabled control reach what lies around it. The phone does so by itself. */
export const leavesTouches: ViewStyle | undefined = undefined;

/** Whether a wide table inside scrolls by itself. On the phone the message around it takes the gesture. */
export const scrollsInside = false;

/**
 * A text that can be selected wants each touch for itself: a tap takes the keyboard from the message box and pulls the
 * whole text into view, and holding it selects a word below the sheet that opens.
 */
export const selectsInside = false;
