/*
 * Shows what a task's runs used, and below it who asked for them and whose logins paid. A task
 * without runs shows nothing.
 */
import { Text } from 'react-native';
import type { TaskUsage } from '#/core/records/work';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { usageLine } from '../words';
import { Panel, usePanelStyles } from './panel';

/** What a task has taken, for whom, and who paid. */
export function TaskUsageSummary({ usage }: { usage: TaskUsage }) {
  const styles = usePanelStyles();
  const payers = useWorkspaceValue((workspace) => payersLine(usage, workspace));
  if (usage.runs === 0) return null;
  return (
    <Panel label="Usage">
      <Text style={styles.body}>{usageLine(usage)}</Text>
      <Text style={styles.quiet}>{payers}</Text>
    </Panel>
  );
}

/**
 * If you and Ana asked, and 3 runs went through your login, this gives "For you, Ana · paid by
 * your login (3)".
 */
function payersLine({ byRequester, bySponsor }: TaskUsage, { member, me }: WorkspaceContext): string {
  const nameOf = (id: string) => member(id)?.displayName ?? 'someone who left';
  const requesters = (byRequester ?? []).map(({ memberId }) =>
    memberId === me.id ? 'you' : nameOf(memberId),
  );
  const sponsors = (bySponsor ?? []).map(({ memberId, runs }) => {
    return `${memberId === me.id ? 'your' : `${nameOf(memberId)}'s`} login (${runs})`;
  });
  return `For ${requesters.join(', ')} · paid by ${sponsors.join(', ')}`;
}
