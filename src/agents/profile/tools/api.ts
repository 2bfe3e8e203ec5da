import { agentToolCalls } from '#/core/server/agentTools';
import { useCalls } from '#/core/workspace/calls';

/** The calls about agents' tools, skills and owner's permissions, for the active account and workspace. */
export function useToolsApi() {
  return agentToolCalls(useCalls());
}
