/*
 * Shows one line with a mark and a sentence, both driven by whether the agent is online now:
 * either its answer comes in the private chat, or its computer is offline and it starts once that
 * is back.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { AgentMark } from '#/ui/glyphs';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** Says where the answer comes, and that it may take a while. */
export function WhereItAnswers({ agent: { id, displayName } }: { agent: Member }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Read through the workspace hook, so a mounted line can change wording and mark colour.
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(id));
  return (
    <View style={styles.line}>
      <AgentMark size={13} color={online ? c.agentInk : c.textFaint} style={styles.mark} />
      <Text style={styles.text}>
        {online
          ? `${displayName} answers in your private chat`
          : `${displayName}'s computer is offline · it starts when it's back`}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', gap: 8, paddingHorizontal: 4 },
  mark: { marginTop: 3 },
  text: { ...type.small, flexShrink: 1, color: c.textMuted },
}));
