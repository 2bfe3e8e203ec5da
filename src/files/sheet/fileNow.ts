import { useEffect, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { WorkspaceFile } from '#/core/records/files';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';

/** A listed file as it is by now: its versions, comments and links may change while it is being looked at. */
export function useFileNow(listed: WorkspaceFile): WorkspaceFile {
  const { id } = listed;
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [changes, setChanges] = useState(0);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type !== 'file.changed' && event.type !== 'links.changed') return;
        if (event.fileId === id) setChanges((count) => count + 1);
      }),
    [id],
  );
  const { value } = useLoaded(changes > 0 ? { id, changes } : null, () => api.fileInfo(id), { keep: id });
  return value?.file ?? listed;
}
