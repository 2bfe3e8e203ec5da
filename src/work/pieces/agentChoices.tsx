import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Choice } from '#/ui/controls/choice';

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
  return (
    <View role="radiogroup" style={{ gap: 8 }}>
      {agents.map((agent) => (
        <AgentChoice key={agent.id} agent={agent} on={agent.id === value} onPress={() => onPick(agent.id)} />
      ))}
    </View>
  );
}

interface AgentChoiceProps {
  agent: Member;
  on: boolean;
  onPress: () => void;
}

function AgentChoice({ agent, on, onPress }: AgentChoiceProps) {
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(agent.id));
  const readiness = online ? 'ready' : "offline, it'll wait";
  return (
    <Choice
      on={on}
      label={agent.displayName}
      detail={`${agent.agent?.purpose || 'Agent'} · ${readiness}`}
      onPress={onPress}
    />
  );
}
