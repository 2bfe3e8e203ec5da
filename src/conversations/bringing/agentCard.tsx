import { Pressable, Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { AgentFace } from '#/ui/faces';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { ownerLabel } from '../rules';

interface AgentCardProps {
  agent: Member;
  on: boolean;
  onPress: () => void;
}

/** One of the agents that can be brought in. */
export function AgentCard({ agent, on, onPress }: AgentCardProps) {
  const styles = useStyles();
  const { agentOnline, agentRunning, online, owner } = useWorkspaceValue((workspace) => ({
    agentOnline: workspace.agentOnline,
    agentRunning: workspace.agentRunning,
    online: workspace.agentOnline(agent.id),
    owner: ownerLabel(agent, workspace),
  }));
  const detail = [
    agent.agent?.purpose || 'Agent',
    owner === 'yours' ? owner : `${owner}, shared`,
    online ? 'ready' : 'offline',
  ];
  return (
    <Pressable
      role="radio"
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [styles.card, on && styles.chosen, pressed && styles.pressed]}
    >
      <AgentFace workspace={{ agentOnline, agentRunning }} agent={agent} size={38} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {agent.displayName} <Text style={styles.handle}>@{agent.handle}</Text>
        </Text>
        <Text numberOfLines={1} style={styles.detail}>
          {detail.join(' · ')}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 14,
    // With the border always as much as the thick one takes, so that choosing moves nothing.
    margin: 1,
    borderWidth: 1,
    borderColor: c.lineStrong,
    borderRadius: 14,
    backgroundColor: c.surfaceRaised,
  },
  chosen: { margin: 0, borderWidth: 2, borderColor: c.controlChecked },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19.5, fontWeight: '600', color: c.textStrong },
  handle: { fontWeight: '400', color: c.textFaint },
  detail: { ...type.small, color: c.textMuted },
}));
