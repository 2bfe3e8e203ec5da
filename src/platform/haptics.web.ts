/*
 * Notes each feedback asked for, then vibrates where the browser can.
 */
import { noteAsked } from './testing';
import type { Feedback } from './types';

/**
 * In a list, buzzes and pauses take turns.
 */
const MILLISECONDS: Record<Feedback, number | number[]> = {
  light: 10,
  medium: 20,
  selection: 8,
  success: [15, 60, 15],
  warning: [25, 60, 25],
  error: [25, 50, 25, 50, 25],
};

export function tapFeedback(kind: Feedback = 'light'): void {
  noteAsked('haptics', kind);
  navigator.vibrate?.(MILLISECONDS[kind]);
}
