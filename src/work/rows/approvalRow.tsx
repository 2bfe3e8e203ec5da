/*
 * Shows who asks which agent for a run and where, with the buttons to approve or decline
 * underneath. The words are made here from the workspace's members; the decision itself is left to
 * `RunDecision`, which reports back through `onChanged`.
 */
import { Text, View } from 'react-native';
import type { Approval } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { RunDecision } from './decide';

interface ApprovalRowProps {
  request: Approval;
  onChanged: () => void;
}

/** An agent's run that waits for the member's OK and belongs to no task in the list. */
export function ApprovalRow({ request: { run, where }, onChanged }: ApprovalRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Returns a finished string, so the row follows the words and not the whole workspace. Each name
  // has its own fallback: with neither member known it reads "Someone asks your agent".
  const title = useWorkspaceValue(({ member }) => {
    const requester = member(run.requestedBy)?.displayName ?? 'Someone';
    return `${requester} asks ${member(run.agentMemberId)?.displayName ?? 'your agent'}`;
  });
  // The key ties the buttons to the run: if the row is given another one, a busy state from the
  // last isn't carried over.
  return (
    <View>
      <View style={styles.row}>
        <View style={styles.lead}>
          <Icon name="hand" size={19} color={c.warningText} />
        </View>
        <View style={styles.words}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.text}>{where}</Text>
        </View>
      </View>
      <RunDecision key={run.id} runId={run.id} onChanged={onChanged} />
    </View>
  );
}

/**
 * The width of `lead` equals the left padding of `UNDER_WORDS` in decide.tsx, which lines the
 * buttons up with the words. Change both together.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', paddingRight: 16 },
  lead: { width: 52, height: 46, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 5, paddingVertical: 12 },
  title: { ...type.bodyLg, fontSize: 15.5, color: c.textStrong },
  text: { ...type.meta, color: c.textMuted },
}));
