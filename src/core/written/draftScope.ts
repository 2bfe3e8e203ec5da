import type { WorkspaceContext } from '#/core/workspace/context';

/**
 * Under what a place keeps its unsent text: a thread has its own, and so has everyone who uses the phone. Whoever comes
 * back to a workspace may be another member there than before.
 */
export function draftScope({ account, state }: WorkspaceContext, roomId: string, rootId?: string | null) {
  return [account.server, state.workspace.id, account.userId, rootId ? `thread:${rootId}` : roomId].join('|');
}
