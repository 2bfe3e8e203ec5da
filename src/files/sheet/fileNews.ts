import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { WorkspaceFile } from '#/core/records/files';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOutdated } from '#/core/workspace/outdated';
import { useFileChanges } from '../changes';

/**
 * Tells how a file stands by now, whenever its versions, comments or links have changed. Answers whether the server
 * refuses it: the person may have lost the only place where they could open it.
 */
export function useFileNews(fileId: string, tell: (file: WorkspaceFile) => void): boolean {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [changes, setChanges] = useState(0);
  const look = () => setChanges((count) => count + 1);
  useFileChanges(fileId, ['discussion', 'versions', 'links'], look);
  useOutdated(look);
  const { value, gone } = useLoaded(changes > 0 ? changes : null, () => api.fileInfo(fileId), {
    keep: fileId,
    fixed: true,
  });
  useOnChange(value, (news) => news && tell(news.file));
  return gone;
}
