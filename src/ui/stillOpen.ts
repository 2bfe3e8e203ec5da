import { useEffect, useRef } from 'react';

/** Tells whether the caller is still on the screen, for what goes on after a wait. */
export function useStillOpen(): () => boolean {
  const open = useRef(true);
  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
    };
  }, []);
  return () => open.current;
}
