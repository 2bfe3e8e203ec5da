/*
 * Lays out the head of an agent's block: the face first, then the name with further lines below
 * it, then whatever the caller puts at the end. The name is a prop of its own, so it still shows
 * when `agent` is undefined and the face is left out.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { AgentFace, facesOf } from '#/ui/faces';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface AgentHeadProps {
  agent: Member | undefined;
  name: string;
  /** Stands at the end. */
  trail: ReactNode;
  /** The lines below the name. */
  children: ReactNode;
}

/** Who works on the task, and how far that is. */
export function AgentHead({ agent, name, trail, children }: AgentHeadProps) {
  const styles = useStyles();
  const faces = useWorkspaceValue(facesOf);
  return (
    <View style={styles.head}>
      {agent && <AgentFace workspace={faces} agent={agent} size={34} />}
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {children}
      </View>
      {trail}
    </View>
  );
}

/**
 * `flex: 1` lets the words take the width that is left, which pushes the trail to the far end.
 */
const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 2 },
  name: { ...type.ui, fontWeight: '600', color: c.textStrong },
}));
