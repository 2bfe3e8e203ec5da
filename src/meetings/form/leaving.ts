import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { goBack } from '#/ui/navigation';

/** Leaves the screen when it is done with; what was opened over it meanwhile isn't its to close, and goes first. */
export function useLeaving(done: boolean): void {
  const focused = useIsFocused();
  useEffect(() => {
    if (done && focused) goBack();
  }, [done, focused]);
}
