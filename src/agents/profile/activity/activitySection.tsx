/*
 * Lays out an agent's activity: three figures, its recent runs and, where the workspace supports
 * them, its check-backs. The figures and the run list share the stats passed in, while the
 * check-backs load their own data by the agent's id.
 */
import type { AgentStats } from '#/core/records/agents';
import { serverHas } from '#/core/server/features';
import { formatDuration } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Figures } from '../../usage/figures';
import type { SectionProps } from '../section';
import { Group } from '../sectionKit';
import { CheckBacks } from './checkBacks';
import { RecentRuns } from './recentRuns';

/** What the agent has been doing, and when it comes back to something. */
export function ActivitySection({ agent, stats }: SectionProps) {
  const checksBack = useWorkspaceValue((workspace) => !agent.agent.job && serverHas(workspace, 'guidelines'));
  return (
    <>
      <Group>
        <Figures figures={figuresOf(stats.value)} width={92} />
      </Group>
      <RecentRuns agent={agent} stats={stats} />
      {checksBack && <CheckBacks agentId={agent.id} />}
    </>
  );
}

function figuresOf(stats: AgentStats | undefined) {
  // Compared with null below, not tested for truth, so a rate of 0 shows as 0% and just a missing
  // one as a dash; 0.956 becomes 96%.
  const rate = stats?.successRate;
  return [
    { value: String(stats?.runsThisWeek ?? '—'), caption: 'runs this week' },
    { value: formatDuration(stats?.averageSeconds), caption: 'average run' },
    { value: rate == null ? '—' : `${Math.round(rate * 100)}%`, caption: 'finished without errors' },
  ];
}
