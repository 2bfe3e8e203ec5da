import type { PermissionRequest, Run, RunPermission } from '#/core/records/runs';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';

/** What a run asks to be allowed, for the one person who looks at it. */
export interface Asks {
  /** The requests that the person may decide. */
  own: PermissionRequest[];
  /** The requests that wait for somebody else. */
  others: RunPermission[];
}

/** The workspace lists only requests that the person may decide: the run's others are for somebody else. */
export function useAsks({ permissions }: Run): Asks {
  const requests = useWorkspaceValue(({ state }) =>
    permissions.map(({ id }) => state.permissions.find((request) => request.id === id)),
  );
  return {
    own: requests.filter((request) => request !== undefined),
    others: permissions.filter((_, index) => !requests[index]),
  };
}

/** The first who may decide, after words like "waiting for". */
export function deciderOf({ deciderIds: [first] }: RunPermission, workspace: WorkspaceContext): string {
  return first === workspace.me.id ? 'you' : firstName(workspace.displayName(first));
}
