import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { memoized } from '#/core/memoized';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { WorkspaceState } from '#/core/workspace/state';

/** Says something else whenever one of the agent's runs begins or changes its status: time to load again. */
export function useRunKey(agentId: string): string {
  const [keyOf] = useState(() => memoized(runKey));
  return useWorkspaceValue(({ state }) => keyOf(state.runs, agentId));
}

function runKey(runs: WorkspaceState['runs'], agentId: string): string {
  const own = [...runs.values()].filter(({ agentMemberId }) => agentMemberId === agentId);
  return own.map(({ id, status }) => `${id}:${status}`).join();
}

export function useAgentStats(agentId: string) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const runs = useRunKey(agentId);
  return useLoaded({ agentId, runs }, () => api.agentStats(agentId), { keep: agentId });
}
