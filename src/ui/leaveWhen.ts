import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { goBack } from './navigation';

/**
 * Leaves the caller's screen as soon as `done` holds. If another screen was opened over it, it waits until
 * that one has closed.
 */
export function useLeaveWhen(done: boolean): void {
  const focused = useIsFocused();
  useEffect(() => {
    if (done && focused) goBack();
  }, [done, focused]);
}
