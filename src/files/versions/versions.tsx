import type { WorkspaceFile } from '#/core/records/files';

/** The body of the sheet "Versions", which scrolls. `useSheet` closes it. */
export function Versions(_: { file: WorkspaceFile }) {
  return null;
}
