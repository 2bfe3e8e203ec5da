import { useState } from 'react';
import { useSettled } from './steady';

/**
 * For what can't be taken back: the first tap only makes the button say so (`armed`), the second does it, once
 * there was time to read that. One that comes too soon begins that time anew: whoever taps on and on doesn't read.
 * The action may call `disarm` for a button that stays.
 */
export function useSecondTap(action: (disarm: () => void) => void) {
  // A time and not just a mark: a button that is armed again at once has to settle again.
  const [armedAt, setArmedAt] = useState(0);
  const settled = useSettled(String(armedAt));
  const armed = armedAt > 0;
  const press = () => {
    if (armed && settled) action(() => setArmedAt(0));
    else setArmedAt(Date.now());
  };
  return { armed, press };
}
