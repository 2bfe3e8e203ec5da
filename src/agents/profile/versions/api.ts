import { agentConfigCalls } from '#/core/server/agentConfigs';
import { useCalls } from '#/core/workspace/calls';

/** The calls about agents' published versions, for the active account and workspace. */
export function useAgentConfigsApi() {
  return agentConfigCalls(useCalls());
}
