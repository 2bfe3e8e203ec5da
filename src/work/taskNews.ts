import { useEffect } from 'react';
import { onWorkspaceEvent } from '#/core/workspace/buses';

/**
 * How long to wait for more news before loading again, in milliseconds. A list may have thousands of tasks.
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
