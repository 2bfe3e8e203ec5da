import { useEffect } from 'react';
import { onWorkspaceEvent } from '#/core/workspace/buses';

/** News comes in bursts. */
export const CALM = 500;

/** Loads a list of tasks again soon after one of any list has changed. */
export function useTaskNews(reloadWithin: (ms: number) => void): void {
  useEffect(
    () =>
      onWorkspaceEvent(({ type }) => {
        if (type === 'todo.updated' || type === 'todo.removed') reloadWithin(CALM);
      }),
    [reloadWithin],
  );
}
