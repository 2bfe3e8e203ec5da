import type { Run } from '#/core/records/runs';
import type { WorkspaceContext } from '#/core/workspace/context';

type People = Pick<WorkspaceContext, 'member' | 'me'>;

/** The runs that the person asked for and those of the agents that they own, in no order. */
export function ownRuns(runs: ReadonlyMap<string, Run>, { member, me }: People): Run[] {
  return Array.from(runs.values()).filter(
    ({ ephemeral, requestedBy, agentMemberId }) =>
      !ephemeral && (requestedBy === me.id || member(agentMemberId)?.agent?.ownerMemberId === me.id),
  );
}

export function isUnfinished({ status }: Run): boolean {
  return status === 'running' || status === 'queued' || status === 'failed';
}

/** When something last happened to the run. */
export function lastTime({ finishedAt, startedAt, createdAt }: Run): string {
  return finishedAt ?? startedAt ?? createdAt;
}

export function newest(runs: Run[], time: (run: Run) => string, most: number): Run[] {
  // The times are texts of one form, so comparing the texts puts them in order.
  return runs.sort((a, b) => (time(a) < time(b) ? 1 : -1)).slice(0, most);
}
