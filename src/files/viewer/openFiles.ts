import { useEffect, useState } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOutdated } from '#/core/workspace/outdated';
import { type ViewedFile, viewerFiles } from '../viewerHandoff';

export interface OpenFile extends ViewedFile {
  /** What became of a picture that didn't load: it gets one new address. */
  picture?: 'asked' | 'renewed' | 'broken';
}

/**
 * The files of the viewer and the page in front. The list is a copy: the screen below goes on with its own.
 */
export function useOpenFiles() {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [{ files, at }, setOpen] = useState((): { files: readonly OpenFile[]; at: number } => {
    const { files, index } = viewerFiles();
    return { files, at: index };
  });

  const id = files[at]?.id;
  useEffect(() => {
    if (id) api.viewFile(id).catch(() => {});
  }, [id, api]);

  // Pictures that didn't load for want of a connection are tried again.
  useOutdated(() =>
    setOpen(({ files, at }) => ({
      files: files.map((file) => (file.picture === 'broken' ? { ...file, picture: undefined } : file)),
      at,
    })),
  );

  const change = (id: string, news: Partial<OpenFile>) =>
    setOpen(({ files, at }) => ({
      files: files.map((file) => (file.id === id ? { ...file, ...news } : file)),
      at,
    }));

  return {
    files,
    at,
    turnTo: (to: number) => setOpen((open) => ({ ...open, at: to })),

    /** A picture didn't load. */
    renew({ id, picture }: OpenFile) {
      if (picture === 'asked') return;
      if (picture) return change(id, { picture: 'broken' });
      change(id, { picture: 'asked' });
      api.fileInfo(id).then(
        ({ file: { url, size, version, canDelete, canShare } }) =>
          change(id, { url, size, version, canDelete, canShare, picture: 'renewed' }),
        () => change(id, { picture: 'broken' }),
      );
    },

    takeOut(id: string) {
      setOpen(({ files, at }) => {
        const gone = files.findIndex((file) => file.id === id);
        const left = files.filter((file) => file.id !== id);
        // Whoever has turned to another page meanwhile stays there.
        return { files: left, at: Math.max(0, Math.min(gone < at ? at - 1 : at, left.length - 1)) };
      });
    },
  };
}
