/*
 * Finds the buttons in the page itself at each render and key press, so the children need no
 * wiring. The one with `tabIndex` 0 is the stop, and it moves together with the focus.
 */
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { ArrowKeysProps } from './types';

/** One stop for the Tab key, however many buttons there are: the arrow keys move from one to the next. */
export function ArrowKeys({ columns, entry, style, children }: ArrowKeysProps) {
  const group = useRef<View>(null);
  const buttons = () => [...(group.current as unknown as HTMLElement).querySelectorAll('button')];

  const stopAt = (stop: HTMLElement | undefined) => {
    for (const button of buttons()) button.tabIndex = button === stop ? 0 : -1;
  };
  // Having no dependency list, this runs after each render and puts the stop back on `entry`, or
  // on the first enabled button if that one is disabled.
  useEffect(() => {
    const all = buttons();
    stopAt(all[entry]?.disabled ? all.find((button) => !button.disabled) : all[entry]);
  });

  const move = (event: KeyboardEvent) => {
    const steps: Record<string, number> = {
      ArrowLeft: -1,
      ArrowRight: 1,
      ArrowUp: -(columns ?? 1),
      ArrowDown: columns ?? 1,
    };
    const step = steps[event.key];
    const all = buttons();
    const from = all.indexOf(event.target as HTMLButtonElement);
    if (!step || from < 0) return;
    event.preventDefault();
    // With 3 columns, down from index 1 leads to 4. Beyond either end there is no button, and the
    // focus stays.
    const next = all[from + step];
    if (!next || next.disabled) return;
    stopAt(next);
    next.focus();
  };
  const keys = { onKeyDown: move };
  return (
    <View ref={group} style={style} {...keys}>
      {children}
    </View>
  );
}
