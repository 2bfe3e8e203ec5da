import type { WorkspaceContext } from '#/core/workspace/context';

/** Under what a place keeps its unsent text: a thread has its own, and so has everyone who uses the phone. */
export function draftScope({ me, account, state }: WorkspaceContext, roomId: string, rootId?: string | null) {
  return [account.server, state.workspace.id, me.id, rootId ? `thread:${rootId}` : roomId].join('|');
}
