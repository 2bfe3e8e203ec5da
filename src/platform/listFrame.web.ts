/*
 * Gives a list's scrolling element the measuring method that native views have.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import type { View } from 'react-native';

/** A browser's list is an element like any other. */
export function listFrame(list: LegendListRef | null): Pick<View, 'measureInWindow'> | undefined {
  const element = list?.getScrollableNode() as HTMLElement | undefined;
  if (!element) return undefined;
  return {
    // Calls back before it returns, with places counted from the viewport's corner.
    measureInWindow(then) {
      const { x, y, width, height } = element.getBoundingClientRect();
      then(x, y, width, height);
    },
  };
}
