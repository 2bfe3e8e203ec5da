import type { Automation } from '#/core/records/integrations';

const PERIODS = new Map<string, string>([
  ['day', 'today'],
  ['week', 'this week'],
]);

/** How much of its budget an automation has used, or null without one. */
export function budgetLine({ budget, budgetUse }: Pick<Automation, 'budget' | 'budgetUse'>) {
  if (!budget || !budgetUse) return null;
  const parts = [
    budget.runs && `${budgetUse.runs} of ${budget.runs} runs`,
    budget.minutes && `${budgetUse.minutes} of ${budget.minutes} minutes`,
  ].filter(Boolean);
  const used = budgetUse.state === 'over' ? 'Used up' : 'Used';
  return {
    text: `${used} ${PERIODS.get(budget.period) ?? 'this month'}: ${parts.join(', ')}`,
    share: Math.min(1, Math.max(part(budgetUse.runs, budget.runs), part(budgetUse.minutes, budget.minutes))),
    state: budgetUse.state,
    action: budget.action === 'pause' ? 'Pauses when used' : 'Warns when used',
  };
}

function part(used: number, limit: number | null | undefined): number {
  return limit ? used / limit : 0;
}
