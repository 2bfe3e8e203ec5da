/*
 * Holds the choices around a report: the range of days, the breakdown and the open budget sheet.
 * The preset becomes dates, the dates go to useUsageReport, and what that returns is drawn by
 * Report or replaced by NotLoaded. An older report stays on screen, dimmed, while the next one
 * loads. The sheet sits beside the report, so it stays open even when the report gives way to an
 * error.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Budget, UsageScope } from '#/core/records/usage';
import { useToday } from '#/core/today';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { BudgetSheet } from './budgets/budgetSheet';
import { presetRange, type RangePreset } from './ranges';
import { type By, Report } from './report';
import { useUsageReport } from './useUsageReport';

const RANGES: [preset: RangePreset, label: string][] = [
  ['7d', '7 days'],
  ['30d', '30 days'],
  ['month', 'This month'],
  ['last-month', 'Last month'],
];

interface UsageViewProps {
  scope: UsageScope;
  /** Of the scope "agent". */
  agentId?: string | null;
}

/** What agents' runs used and cost over some days, and the budgets that hold them. */
export function UsageView({ scope, agentId = null }: UsageViewProps) {
  const styles = useStyles();
  const [preset, setPreset] = useState<RangePreset>('30d');
  // The scope "agent" has no segment for agents, so it starts with people. This is read only on
  // mount, so a parent that changes the scope has to remount the view with a key.
  const [by, setBy] = useState<By>(scope === 'agent' ? 'people' : 'agents');
  const range = presetRange(preset, useToday());
  const { report, error, loading, reload } = useUsageReport(scope, agentId, range);
  /** The open sheet. Without a budget, it adds a new one. */
  const [sheet, setSheet] = useState<{ budget?: Budget }>();
  // Opens the sheet at once with the budget at hand and reloads behind it. The sheet then looks
  // the budget up by id in the new report, and keeps the one it was opened with if it isn't there.
  const edit = (budget?: Budget) => {
    // The object around the budget tells a sheet for a new budget, { budget: undefined }, from no
    // sheet at all.
    setSheet({ budget });
    if (budget) reload();
  };
  return (
    <>
      <ChipRow style={styles.ranges}>
        {RANGES.map(([id, label]) => (
          <FilterChip key={id} label={label} on={id === preset} onPress={() => setPreset(id)} />
        ))}
      </ChipRow>
      {report ? (
        <View style={[styles.report, loading && styles.older]}>
          <Report
            report={report}
            scope={scope}
            agentId={agentId}
            range={range}
            by={by}
            onBy={setBy}
            reload={reload}
            onBudget={edit}
          />
        </View>
      ) : (
        <NotLoaded error={loading ? undefined : error} />
      )}
      {sheet && (
        <BudgetSheet
          budget={report?.budgets.find(({ id }) => id === sheet.budget?.id) ?? sheet.budget}
          budgets={report?.budgets}
          agentId={agentId}
          onClose={() => setSheet(undefined)}
          reload={reload}
        />
      )}
    </>
  );
}

const useStyles = createStyles(() => ({
  ranges: { marginTop: 14 },
  report: { gap: 14, paddingTop: 16, paddingHorizontal: 16 },
  older: { opacity: 0.7 },
}));
