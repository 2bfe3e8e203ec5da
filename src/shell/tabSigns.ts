import { undecidedPermissions } from '#/activity/undecided';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import { totalOf } from '#/core/workspace/derived';
import type { WorkspaceState } from '#/core/workspace/state';

/** What the tab bar says of a workspace while it changes. */
export function createTabSigns() {
  const mentions = totalOf<ConversationRecord>((conversation) => conversation.mentions);
  const running = totalOf<Run>(({ status }) => Number(status === 'running'));
  return {
    /** What waits for the person, counted here if the server keeps no inbox. */
    activity(state: Pick<WorkspaceState, 'approvals' | 'permissions' | 'conversations'>): number {
      return state.approvals.length + undecidedPermissions(state).length + mentions(state.conversations);
    },
    working: ({ runs }: Pick<WorkspaceState, 'runs'>): boolean => running(runs) > 0,
  };
}
