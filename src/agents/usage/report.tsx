/*
 * Lays out a loaded report from top to bottom: notices, totals, the chart, a breakdown, the
 * costliest runs, the budgets and the export. It keeps no state of its own; the chosen breakdown,
 * the reload and the opening of a budget belong to the parent. What a person may do here depends
 * on the scope and on their role, while the figures come straight from the report.
 */
import { View } from 'react-native';
import type { Budget, DayRange, UsageReport, UsageScope } from '#/core/records/usage';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { Hint, Label } from '#/ui/controls/text';
import { Breakdown } from './breakdown';
import { BudgetRow } from './budgets/budgetRow';
import { NoticeNote } from './budgets/noticeNote';
import { CostlyRuns } from './costlyRuns';
import { DayChart } from './dayChart';
import { ExportButton } from './exportButton';
import { Figures } from './figures';
import { figuresOf } from './totals';
import { useUsageApi } from './useUsageReport';

/** What the figures can be told apart by. */
export type By = 'agents' | 'people' | 'places' | 'models';

/**
 * Agents must stay first: the scope "agent" drops the first entry, since a breakdown by agent says
 * nothing about a single one.
 */
const BREAKDOWNS: SegmentedOption<By>[] = [
  ['agents', 'Agents'],
  ['people', 'People'],
  ['places', 'Places'],
  ['models', 'Models'],
];

interface ReportProps {
  report: UsageReport;
  scope: UsageScope;
  agentId: string | null;
  /**
   * Goes into the export request together with the scope and the agent, so the table covers the
   * days on screen.
   */
  range: DayRange;
  /**
   * Picks the report's list of the same name, and is also the key of the breakdown, so switching
   * starts it afresh. In the scope "agent" it shouldn't be "agents", which has no segment there.
   */
  by: By;
  onBy: (by: By) => void;
  /**
   * Runs after a notice is dismissed and after a budget is removed. The dismissal's promise
   * includes it, so the link stays busy until the new load has settled.
   */
  reload: () => Promise<void>;
  /** Opens a budget to change it, or a new one. */
  onBudget: (budget?: Budget) => void;
}

export function Report({ report, scope, agentId, range, by, onBy, reload, onBudget }: ReportProps) {
  const api = useUsageApi();
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  // In the workspace scope only owners may add a budget. In the others it takes an agent that is
  // found and that the person can manage, so without such an agent the button is absent and the
  // empty text doesn't say "yet".
  const mayAdd = useWorkspaceValue(({ member, canManageAgent }) => {
    const agent = member(agentId);
    return scope === 'workspace' ? isOwner : agent !== undefined && canManageAgent(agent);
  });
  // The hint on missing prices needs both an unpriced report and at least one run without a cost.
  const { days, totals, notices, budgets, priced } = report;

  return (
    <>
      {notices.map((notice) => (
        <NoticeNote
          key={notice.id}
          notice={notice}
          onDismiss={() => api.dismissNotice(notice.id).then(reload)}
        />
      ))}
      <Figures figures={figuresOf(report)} />
      {days.length > 0 && <DayChart days={days} />}
      {!priced && totals.unpriced > 0 && (
        <Hint>
          {`${plural(totals.unpriced, 'run')} reported no cost. `}
          {scope === 'workspace' && isOwner
            ? 'Set prices for its models on the desktop app.'
            : "The workspace's owners can set prices for its models."}
        </Hint>
      )}

      <View style={{ gap: 10 }}>
        <Segmented
          value={by}
          options={scope === 'agent' ? BREAKDOWNS.slice(1) : BREAKDOWNS}
          onChange={onBy}
          style={{ marginHorizontal: 0 }}
        />
        <Breakdown key={by} lines={report[by]} />
      </View>

      <View>
        <Label>Runs that cost the most</Label>
        <CostlyRuns runs={report.top} />
      </View>

      <View>
        <Label>Budgets</Label>
        <View style={{ gap: 10 }}>
          {budgets.length === 0 && (
            <Hint style={{ marginTop: 0 }}>{mayAdd ? 'No budgets yet.' : 'No budgets.'}</Hint>
          )}
          {budgets.map((budget) => (
            <BudgetRow
              key={budget.id}
              budget={budget}
              mine={scope === 'mine'}
              onEdit={() => onBudget(budget)}
              onRemoved={reload}
            />
          ))}
          {mayAdd && (
            <Button variant="secondary" icon="plus" onPress={() => onBudget()}>
              Add a budget
            </Button>
          )}
        </View>
      </View>

      <ExportButton request={{ scope, agentId, ...range }} />
    </>
  );
}
