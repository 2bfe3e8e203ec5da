import { useState } from 'react';

/**
 * For what can't be taken back: the first tap only makes the button say so (`armed`), the second does it. The action
 * may call `disarm` for a button that stays.
 */
export function useSecondTap(action: (disarm: () => void) => void) {
  const [armed, setArmed] = useState(false);
  return { armed, press: armed ? () => action(() => setArmed(false)) : () => setArmed(true) };
}
