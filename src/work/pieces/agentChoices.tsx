import { useState } from 'react';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Choices } from './choices';
import { PickSheet } from './pickSheet';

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

/** With more than these, the rest of the form would be out of sight. */
const FEW = 12;

export function AgentChoices({ agents, value, onPick }: AgentChoicesProps) {
  const [picking, setPicking] = useState(false);
  const details = useWorkspaceValue((workspace) => agents.map((agent) => detailOf(agent, workspace)));
  const options = agents.map(({ id, displayName }, index) => ({
    value: id,
    label: displayName,
    detail: details[index],
  }));
  if (agents.length <= FEW) return <Choices value={value} options={options} onPick={onPick} />;
  return (
    <>
      <Button variant="secondary" iconRight="chevron-down" onPress={() => setPicking(true)}>
        {agents.find(({ id }) => id === value)?.displayName ?? 'Pick an agent…'}
      </Button>
      {picking && (
        <PickSheet
          title="Which agent"
          value={value}
          options={options}
          onPick={onPick}
          onClose={() => setPicking(false)}
        />
      )}
    </>
  );
}

function detailOf({ id, agent }: Member, { agentOnline }: WorkspaceContext): string {
  return `${agent?.purpose || 'Agent'} · ${agentOnline(id) ? 'ready' : "offline, it'll wait"}`;
}
