import { useEffect, useEffectEvent } from 'react';
import { useMarkInteractive } from '#/platform/observe';

/** Tells the performance traces that the screen can be used, once there is an answer to show. */
export function useMarkShown(answer: unknown): void {
  const markInteractive = useEffectEvent(useMarkInteractive());
  useEffect(() => {
    if (answer !== undefined) markInteractive();
  }, [answer]);
}
