import type { WorkspaceState } from '#/core/workspace/state';

/** What waits for the person, on a server that keeps no inbox. */
export function activityCount({
  approvals,
  permissions,
  conversations,
}: Pick<WorkspaceState, 'approvals' | 'permissions' | 'conversations'>): number {
  let count = approvals.length + permissions.filter(({ status }) => status === 'pending').length;
  for (const { mentions } of conversations.values()) count += mentions;
  return count;
}

export function anyRunning({ runs }: Pick<WorkspaceState, 'runs'>): boolean {
  for (const { status } of runs.values()) if (status === 'running') return true;
  return false;
}
