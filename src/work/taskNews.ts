import { useEffect } from 'react';
import { onWorkspaceEvent } from '#/core/workspace/buses';

/**
 * News comes in bursts, and a list may have thousands of tasks: so many milliseconds pass before it loads.
 */
export const CALM = 500;

/** Loads a list of tasks again once the news of any list has paused. */
export function useTaskNews(reloadAfter: (ms: number) => void): void {
  useEffect(
    () =>
      onWorkspaceEvent(({ type }) => {
        if (type === 'todo.updated' || type === 'todo.removed') reloadAfter(CALM);
      }),
    [reloadAfter],
  );
}
