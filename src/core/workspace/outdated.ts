import { useEffect, useEffectEvent } from 'react';
import { onOutdated } from './buses';

/** Calls `then` whenever what is shown may have changed without an event. `useLoaded` does so by itself. */
export function useOutdated(then: () => unknown): void {
  const back = useEffectEvent(then);
  useEffect(
    () =>
      onOutdated(() => {
        back();
      }),
    [],
  );
}
