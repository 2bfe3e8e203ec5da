import type { Approval, PermissionRequest, Run } from '#/core/records/runs';
import { hasEnded } from '#/core/workspace/rules';
import type { WorkspaceState } from '#/core/workspace/state';

/** A conversation, or one of its threads. */
export interface Spot {
  roomId: string;
  threadRootId: string | null;
}

/** Whether the run is under way there, or about to be. */
export function worksAt(run: Run, spot: Spot): boolean {
  return belongsTo(run, spot) && !hasEnded(run);
}

function belongsTo({ roomId, threadRootId }: Run, spot: Spot): boolean {
  return roomId === spot.roomId && (!spot.threadRootId || threadRootId === spot.threadRootId);
}

/** What waits there for somebody's decision. */
export function decisionsAt(
  { approvals, permissions, runs }: Pick<WorkspaceState, 'approvals' | 'permissions' | 'runs'>,
  spot: Spot,
): { approvals: Approval[]; permissions: PermissionRequest[] } {
  return {
    approvals: approvals.filter(({ run }) => belongsTo(run, spot)),
    permissions: permissions.filter(({ status, roomId, runId }) => {
      if (status !== 'pending' || roomId !== spot.roomId) return false;
      const run = runs.get(runId);
      return !spot.threadRootId || (run !== undefined && belongsTo(run, spot));
    }),
  };
}
