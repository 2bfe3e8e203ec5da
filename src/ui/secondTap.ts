import { useState } from 'react';

/** For what can't be taken back: the first tap only makes the button say so (`armed`), the second does it. */
export function useSecondTap(action: () => void) {
  const [armed, setArmed] = useState(false);
  return { armed, press: armed ? action : () => setArmed(true), disarm: () => setArmed(false) };
}
