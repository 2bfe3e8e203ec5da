/*
 * Draws one agent as an option with its face, name, handle and a line of details. It keeps no
 * choice itself: `on` comes from the parent, and a tap only calls `onPress`.
 */
import { Text } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Choice } from '#/ui/controls/choice';
import { AgentFace, facesOf } from '#/ui/faces';
import { createStyles } from '#/ui/theme';
import { ownerLabel } from '../rules';

interface AgentCardProps {
  agent: Member;
  on: boolean;
  onPress: () => void;
}

/** One of the agents that can be brought in. */
export function AgentCard({ agent, on, onPress }: AgentCardProps) {
  const styles = useStyles();
  const faces = useWorkspaceValue(facesOf);
  const owner = useWorkspaceValue((workspace) => ownerLabel(agent, workspace));
  // An agent of one's own without a purpose reads "Agent · yours · offline" while it is away; with
  // another owner, ", shared" follows the owner's label.
  const detail = [
    agent.agent?.purpose || 'Agent',
    owner === 'yours' ? owner : `${owner}, shared`,
    faces.agentOnline(agent.id) ? 'ready' : 'offline',
  ];
  return (
    <Choice
      on={on}
      lead={<AgentFace workspace={faces} agent={agent} size={38} />}
      label={
        <Text>
          {agent.displayName} <Text style={styles.handle}>@{agent.handle}</Text>
        </Text>
      }
      detail={detail.join(' · ')}
      onPress={onPress}
    />
  );
}

const useStyles = createStyles((c) => ({
  handle: { fontWeight: '400', color: c.textFaint },
}));
