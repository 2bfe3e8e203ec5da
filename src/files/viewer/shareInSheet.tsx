import type { WorkspaceFile } from '#/core/records/files';

/** A sheet of its own, which the file's sheet turns into. */
export function ShareInSheet(_: { file: Pick<WorkspaceFile, 'id' | 'name'>; onClose: () => void }) {
  return null;
}
