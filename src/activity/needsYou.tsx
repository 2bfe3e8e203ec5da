import type { WorkspaceContext } from '#/core/workspace/context';

/** What waits for the person, side by side at the top of the home screen. */
export function NeedsYou(_: { workspace: WorkspaceContext }) {
  return null;
}
