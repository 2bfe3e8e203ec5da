import { useEffect, useEffectEvent } from 'react';
import { onOutdated } from './buses';

/** Does something whenever what is shown may have changed unheard. What is loaded by `useLoaded` looks after itself. */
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
