import type { ViewStyle } from 'react-native';

/*
 * What a phone does inside something that answers to a finger, such as a message that can be held down.
 */

/** How a disabled control leaves a touch to what lies around it. Here it does so by itself. */
export const leavesTouches: ViewStyle | undefined = undefined;

/** It hands all that the finger does on to that: what could scroll inside hears no more of it. */
export const scrollsInside = false;

/**
 * A text that can be selected wants each touch for itself: a tap takes the keyboard from the message box and pulls the
 * whole text into view, and holding it selects a word below the sheet that opens.
 */
export const selectsInside = false;
