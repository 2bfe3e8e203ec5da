import { router } from 'expo-router';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { AgentFace, facesOf } from '#/ui/faces';

/** Which of a person's agents the reader may ask. */
export function PersonAgents({ person }: { person: Member }) {
  const agents = useWorkspaceValue((workspace) => workspace.agents);
  const canUseAgent = useWorkspaceValue((workspace) => workspace.canUseAgent);
  const usable = agents.filter(
    (member) => member.agent?.ownerMemberId === person.id && !member.agent.job && canUseAgent(member),
  );
  const faces = useWorkspaceValue(facesOf);
  if (usable.length === 0) return null;
  return (
    <>
      <Label>{`${firstName(person.displayName)}'s agents you can use`}</Label>
      <ActionList>
        {usable.map((agent) => (
          <Action
            key={agent.id}
            chevron
            minHeight={58}
            lead={<AgentFace workspace={faces} agent={agent} size={34} />}
            label={agent.displayName}
            sub={agent.agent?.purpose || 'Agent'}
            onPress={() => router.push(`/agent/${agent.id}`)}
          />
        ))}
      </ActionList>
    </>
  );
}
