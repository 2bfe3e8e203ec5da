import type { WorkspaceFile } from '#/core/records/files';

/** The body of the sheet "Public links", which scrolls. `useSheet` closes it. */
export function PublicLinks(_: { file: WorkspaceFile }) {
  return null;
}
