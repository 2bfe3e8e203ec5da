import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { goBack } from './navigation';

/**
 * Leaves the caller's screen as soon as `done` holds. What was opened over it meanwhile isn't its to close, and goes
 * first.
 */
export function useLeaveWhen(done: boolean): void {
  const focused = useIsFocused();
  useEffect(() => {
    if (done && focused) goBack();
  }, [done, focused]);
}
