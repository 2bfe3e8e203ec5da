import { Text } from 'react-native';
import { formatUsd } from '#/agents/usage/formats';
import type { TaskUsage } from '#/core/records/work';
import { formatDuration, plural } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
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

export function usageLine(usage: TaskUsage): string {
  const { runs, delegatedRuns, seconds, costUsd, estimatedRuns, unpricedRuns, hiddenCostRuns } = usage;
  const delegated = delegatedRuns > 0 ? ` (${delegatedRuns} delegated to other agents)` : '';
  const estimated = estimatedRuns > 0 ? ', partly from the price table' : '';
  const uncounted = unpricedRuns + hiddenCostRuns;
  const reason = unpricedRuns === 0 ? "a cost you can't see" : 'an unknown cost';
  return [
    `${plural(runs, 'run')}${delegated}`,
    formatDuration(seconds),
    costUsd != null && `${formatUsd(costUsd)}${estimated}`,
    uncounted > 0 && `${uncounted} with ${reason}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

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
