import type { Account } from '#/core/session/accounts';
import type { WorkspaceContext } from '#/core/workspace/context';

/**
 * Under what a place keeps its unsent text: a thread has its own, and so has everyone who uses the phone. Whoever comes
 * back to a workspace may be another member there than before.
 */
export function draftScope({ account, state }: WorkspaceContext, roomId: string, rootId?: string | null) {
  return [account.server, state.workspace.id, account.userId, rootId ? `thread:${rootId}` : roomId].join('|');
}

/** Whether that is where this person writes, in whichever workspace. */
export function isScopeOf({ server, userId }: Pick<Account, 'server' | 'userId'>, scope: string): boolean {
  const [at, , by] = scope.split('|');
  return at === server && by === userId;
}
