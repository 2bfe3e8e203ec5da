import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { PickField } from '#/ui/pickField';

/** The agents that a task can be handed to. Those with a job of their own do nothing else. */
export function useHandOffAgents(): Member[] {
  return useWorkspaceValue(({ agents, canUseAgent }) =>
    agents.filter((agent) => canUseAgent(agent) && !agent.agent?.job),
  );
}

interface AgentChoicesProps {
  agents: readonly Member[];
  /** The id of the chosen one. */
  value: string | undefined;
  onPick: (agentId: string) => void;
}

export function AgentChoices({ agents, value, onPick }: AgentChoicesProps) {
  const details = useWorkspaceValue((workspace) => agents.map((agent) => detailOf(agent, workspace)));
  const options = agents.map(({ id, displayName }, index) => ({
    value: id,
    label: displayName,
    detail: details[index],
  }));
  return (
    <PickField
      title="Which agent"
      otherwise="Pick an agent…"
      value={value}
      options={options}
      onPick={onPick}
    />
  );
}

function detailOf({ id, agent }: Member, { agentOnline }: WorkspaceContext): string {
  return `${agent?.purpose || 'Agent'} · ${agentOnline(id) ? 'ready' : "offline, it'll wait"}`;
}
