import { useEffect } from 'react';
import { onWorkspaceEvent } from '#/core/workspace/buses';

/** News comes in bursts. A list, which may have thousands of tasks, waits so many milliseconds for more. */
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
