/*
 * Subscribes once per mounted component to workspace events and calls back for those about its own
 * file and the kinds it names. The effect has no dependencies, so the effect event is what sees
 * the latest `fileId`, `about` and `then`.
 */
import { useEffect, useEffectEvent } from 'react';
import { onWorkspaceEvent } from '#/core/workspace/buses';

type Beside = 'discussion' | 'versions' | 'links';

/** Does something whenever what stands beside a file has changed. */
export function useFileChanges(fileId: string | undefined, about: readonly Beside[], then: () => void): void {
  const hear = useEffectEvent((id: string | undefined, what: Beside) => {
    // Without the first check, an event lacking a file id would match a caller whose `fileId` is
    // undefined.
    if (id && id === fileId && about.includes(what)) then();
  });
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'file.changed') hear(event.fileId, event.what);
        if (event.type === 'links.changed') hear(event.fileId, 'links');
      }),
    [],
  );
}
