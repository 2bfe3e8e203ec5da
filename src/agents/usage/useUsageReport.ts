import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import type { WorkspaceEvent } from '#/core/records/events';
import type { DayRange, UsageReport, UsageScope } from '#/core/records/usage';
import { createUsageApi } from '#/core/server/usage';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';

/** The usage calls of the active account and workspace. */
export function useUsageApi() {
  const { server, token, workspaceId } = useWorkspaceValue(({ account, state }) => ({
    server: account.server,
    token: account.token,
    workspaceId: state.workspace.id,
  }));
  return createUsageApi(server, token, workspaceId);
}

export interface ShownReport {
  /** The last report that came. Absent when it is of other days and those chosen now couldn't be loaded. */
  report: UsageReport | undefined;
  /** Why the last load failed. */
  error: string | undefined;
  loading: boolean;
  reload(this: void): Promise<void>;
}

/** A usage report that follows what agents do. */
export function useUsageReport(
  scope: UsageScope,
  agentId: string | null,
  { from, to }: DayRange,
): ShownReport {
  const api = useUsageApi();
  const { value, current, error, loading, reload, reloadAfter } = useLoaded(
    { scope, agentId, from, to },
    api.report,
    { keep: `${scope} ${agentId}` },
  );
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        // Agents at work cause many such events: one load after the last of them is enough.
        if (changesUsage(event, agentId)) reloadAfter(1200);
      }),
    [agentId, reloadAfter],
  );
  const failed = error !== undefined && !current;
  return { report: failed ? undefined : value, error, loading, reload };
}

/** Whether an event changes the report of this agent, or of all agents when there is no id. */
export function changesUsage(event: WorkspaceEvent, agentId: string | null): boolean {
  if (event.type === 'usage.changed' || event.type === 'usage.notice') return true;
  if (event.type !== 'run.updated') return false;
  const { status, startedAt, agentMemberId } = event.run;
  const ended = status === 'succeeded' || status === 'failed' || status === 'cancelled';
  return ended && Boolean(startedAt) && (!agentId || agentMemberId === agentId);
}
