/*
 * Lists the agents that a person owns and the reader may use, each leading to its own screen.
 * `PersonAgents` picks them out and groups the rows, while `AgentAction` follows whether its one
 * agent is online or running.
 */
import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, GroupedRow } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { AgentFace } from '#/ui/faces';
import { GradualRows } from '#/ui/gradualRows';
import { openScreen } from '#/ui/navigation';

/** Which of a person's agents the reader may ask. */
export function PersonAgents({ person }: { person: Member }) {
  const agents = useWorkspaceValue((workspace) => workspace.agents);
  const canUseAgent = useWorkspaceValue((workspace) => workspace.canUseAgent);
  // An agent with a `job` is left out even if the reader could use it.
  const usable = agents.filter(
    (member) => member.agent?.ownerMemberId === person.id && !member.agent.job && canUseAgent(member),
  );
  // Leaves out the label too, so no heading stands over an empty list.
  if (usable.length === 0) return null;
  // The ends of the group are found by comparing ids, and a single agent is both first and last.
  return (
    <>
      <Label>{`${firstName(person.displayName)}'s agents you can use`}</Label>
      <View>
        <GradualRows
          items={usable}
          keyOf={({ id }) => id}
          draw={(agent) => (
            <GroupedRow first={agent.id === usable[0]?.id} last={agent.id === usable.at(-1)?.id}>
              <AgentAction agent={agent} />
            </GroupedRow>
          )}
        />
      </View>
    </>
  );
}

/**
 * A component of its own, because hooks can't be called in a loop over the agents.
 */
function AgentAction({ agent }: { agent: Member }) {
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(agent.id));
  const run = useWorkspaceValue(({ agentRunning }) => agentRunning(agent.id));
  // `AgentFace` asks a workspace about its agent. These two functions answer with the values
  // already read above, whatever id they are given, so the object fits this agent only.
  const workspace = { agentOnline: () => online, agentRunning: () => run };
  return (
    <Action
      chevron
      minHeight={58}
      lead={<AgentFace workspace={workspace} agent={agent} size={34} />}
      label={agent.displayName}
      sub={agent.agent?.purpose || 'Agent'}
      onPress={() => openScreen(`/agent/${agent.id}`)}
    />
  );
}
