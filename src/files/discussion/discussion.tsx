import type { WorkspaceFile } from '#/core/records/files';

/** The body of the sheet "Discussion", which scrolls. `useSheet` closes it. */
export function Discussion(_: { file: WorkspaceFile }) {
  return null;
}
