/*
 * Loads the details of one workspace file by its id and turns them into the one-element list of
 * picked files that a composer takes. The result is undefined until the server has answered, and a
 * failure only raises a toast.
 */
import { useEffect, useState } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PickedFile } from '#/core/written/types';
import { useToast } from '#/ui/toast';

/** The workspace's file that the screen was opened to share, ready for the composer. */
export function useSharedFile(fileId: string | null): PickedFile[] | undefined {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const toast = useToast();
  const [picked, setPicked] = useState<PickedFile[]>();

  useEffect(() => {
    if (!fileId) return;
    // Cleared by the cleanup below, so an answer that arrives after unmounting or for an earlier
    // fileId neither sets state nor shows an error.
    let wanted = true;
    api.fileInfo(fileId).then(
      ({ file: { id, name, contentType, size, thumbnailUrl } }) => {
        if (!wanted) return;
        setPicked([
          { kind: 'shared', key: `share-${id}`, id, name, contentType, size, preview: thumbnailUrl },
        ]);
      },
      (error) => {
        if (wanted) toast.fail(error, "Couldn't attach the file.");
      },
    );
    return () => {
      wanted = false;
    };
  }, [fileId, api, toast]);

  return picked;
}
