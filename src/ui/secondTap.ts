import { useState } from 'react';
import { UNSEEING_MS } from '#/platform/onItsWay';
import { useSettled } from './steady';

/**
 * For what can't be taken back: the first tap only makes the button say so (`armed`), the second does it, once
 * there was time to read that. Whoever taps on and on doesn't read: their taps count once they have paused.
 * The action may call `disarm` for a button that stays.
 */
export function useSecondTap(action: (disarm: () => void) => void) {
  // A time and not just a mark: a button that is armed again at once has to settle again.
  const [armedAt, setArmedAt] = useState(0);
  const [refusedAt, setRefusedAt] = useState(0);
  const settled = useSettled(String(armedAt));
  const paused = useSettled(String(refusedAt), UNSEEING_MS);
  const armed = armedAt > 0;
  const press = () => {
    if (!armed) setArmedAt(Date.now());
    else if (settled && paused) action(() => setArmedAt(0));
    else setRefusedAt(Date.now());
  };
  return { armed, press };
}
