import { useEffect, useEffectEvent } from 'react';
import { onConnected } from './buses';

/**
 * Does something whenever the connection is there again, also after a rest in the background: nothing tells a second
 * time what happened meanwhile.
 */
export function useComingBack(then: () => unknown): void {
  const back = useEffectEvent(then);
  useEffect(
    () =>
      onConnected(() => {
        back();
      }),
    [],
  );
}
