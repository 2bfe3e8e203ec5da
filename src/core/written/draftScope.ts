import type { Account } from '#/core/session/accounts';
import type { WorkspaceContext } from '#/core/workspace/context';

/**
 * The key under which the phone keeps the unsent text of a conversation or thread, for each person who uses
 * the phone. Not by their member's id: somebody who comes back to a workspace may be another member there.
 */
export function draftScope({ account, state }: WorkspaceContext, roomId: string, rootId?: string | null) {
  return [account.server, state.workspace.id, account.userId, rootId ? `thread:${rootId}` : roomId].join('|');
}

/** Whether a scope is this person's, in any workspace of that server. */
export function isScopeOf({ server, userId }: Pick<Account, 'server' | 'userId'>, scope: string): boolean {
  const [at, , by] = scope.split('|');
  return at === server && by === userId;
}
