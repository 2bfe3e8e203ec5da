import { useLoaded } from '#/core/loaded';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';

/** Says something else whenever one of the agent's runs begins or changes its status: time to load again. */
export function useRunKey(agentId: string): string {
  return useWorkspaceValue(({ state }) => keys(state.runs).get(agentId) ?? '');
}

const keys = groupsOf<Run, string>(
  ({ agentMemberId }) => agentMemberId,
  (runs) => runs.map(({ id, status }) => `${id}:${status}`).join(),
);

export function useAgentStats(agentId: string) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const runs = useRunKey(agentId);
  return useLoaded({ agentId, runs }, () => api.agentStats(agentId), { keep: agentId });
}
