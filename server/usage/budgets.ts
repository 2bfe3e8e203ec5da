import type { Run } from '#/core/records/runs';
import type { Budget, BudgetNotice, BudgetState } from '#/core/records/usage';
import type { Member } from '#/core/records/workspace';
import { manages, startNext, workOf } from '../agents/runs';
import { perSpace, type Space } from '../state/space';
import { periodAround } from './days';
import { type SpentRun, spentIn } from './spent';

export interface StoredBudget
  extends Pick<
    Budget,
    'id' | 'agentId' | 'metric' | 'limit' | 'period' | 'appliesTo' | 'memberId' | 'onExceed'
  > {
  timeZone: string;
}

export const budgetsIn = perSpace((space) => {
  const budgets = new Map<string, StoredBudget>();
  // A period begins without anybody's doing.
  space.world.regularly(() => startHeld(space));
  return budgets;
});

/** Who has read which notice. */
export const dismissedIn = perSpace(() => new Set<string>());

const WARN_AT = 0.8;

function stateOf(used: number, limit: number): BudgetState {
  if (used >= limit) return 'reached';
  return used >= limit * WARN_AT ? 'warning' : 'ok';
}

const AMOUNT: Record<Budget['metric'], (run: SpentRun) => number> = {
  usd: ({ costUsd }) => costUsd ?? 0,
  runs: () => 1,
  minutes: ({ seconds }) => seconds / 60,
};

type Request = Pick<SpentRun, 'agentId' | 'requestedBy'>;

function covers({ agentId, appliesTo, memberId }: StoredBudget, request: Request): boolean {
  if (agentId && agentId !== request.agentId) return false;
  return appliesTo !== 'member' || memberId === request.requestedBy;
}

/** What was used in the budget's period, by the person who asked. */
function usedBy(space: Space, budget: StoredBudget): Map<string | null, number> {
  const [from] = periodAround(space.world.clock.now(), budget.period, budget.timeZone);
  const used = new Map<string | null, number>();
  for (const run of spentIn(space)) {
    if (run.startedAt < from || !covers(budget, run)) continue;
    used.set(run.requestedBy, (used.get(run.requestedBy) ?? 0) + AMOUNT[budget.metric](run));
  }
  return used;
}

/** How far a budget is used up. Where each person has their own, whoever used the most tells. */
function usedOf(budget: StoredBudget, used: Map<string | null, number>): number {
  const amounts = [...used.values()];
  if (budget.appliesTo === 'each') return Math.max(0, ...amounts);
  return amounts.reduce((all, one) => all + one, 0);
}

/** Whether a used-up budget makes a request wait. */
export function isHeld(space: Space, { agentMemberId, requestedBy = null }: Run): boolean {
  return [...budgetsIn(space).values()].some((budget) => {
    if (budget.onExceed !== 'pause' || !covers(budget, { agentId: agentMemberId, requestedBy })) return false;
    const used = usedBy(space, budget);
    return (
      (budget.appliesTo === 'each' ? (used.get(requestedBy) ?? 0) : usedOf(budget, used)) >= budget.limit
    );
  });
}

function heldRuns(space: Space): Run[] {
  return [...workOf(space).runs.values()].filter(
    ({ status, waitReason }) => status === 'queued' && waitReason === 'budget',
  );
}

/** Lets go what no budget holds any more. */
export function startHeld(space: Space): void {
  const free = heldRuns(space).filter((run) => !isHeld(space, run));
  for (const agentId of new Set(free.map(({ agentMemberId }) => agentMemberId))) startNext(space, agentId);
}

export function mayChange(space: Space, { agentId }: Pick<Budget, 'agentId'>, me: Member): boolean {
  return me.role === 'owner' || (agentId !== null && manages(space, agentId, me));
}

/** A budget as one person sees it. Among their own requests that is what they used themselves. */
export function budgetFor(space: Space, stored: StoredBudget, me: Member, mine = false): Budget {
  const { timeZone, ...budget } = stored;
  const everyone = usedBy(space, stored);
  const used = mine ? (everyone.get(me.id) ?? 0) : usedOf(stored, everyone);
  const people = [...everyone].flatMap(([memberId, amount]) =>
    memberId ? [{ memberId, used: amount, state: stateOf(amount, budget.limit) }] : [],
  );
  const held = heldRuns(space).filter(
    ({ agentMemberId, requestedBy = null }) =>
      covers(stored, { agentId: agentMemberId, requestedBy }) && (!mine || requestedBy === me.id),
  );
  const [, resetsAt] = periodAround(space.world.clock.now(), budget.period, timeZone);
  return {
    ...budget,
    used,
    state: stateOf(used, budget.limit),
    ...(budget.appliesTo === 'each' && !mine ? { people: people.sort((a, b) => b.used - a.used) } : {}),
    resetsAt,
    held: budget.onExceed === 'pause' ? held.length : 0,
    canManage: mayChange(space, budget, me),
  };
}

/** What there is to say about budgets that are nearly or wholly used up, until the person dismisses it. */
export function noticesOf(space: Space, budgets: Budget[], me: Member): BudgetNotice[] {
  return budgets.flatMap(
    ({ id: budgetId, state, agentId, period, metric, used, limit, onExceed, resetsAt }) => {
      // The id names the period: what was dismissed in one comes again in the next.
      const id = `${budgetId}.${state}.${resetsAt.slice(0, 10)}`;
      if (state === 'ok' || dismissedIn(space).has(`${id} ${me.id}`)) return [];
      return [{ id, agentId, period, level: state, metric, used, limit, onExceed, resetsAt }];
    },
  );
}

/** Changes when a budget passes one of its marks. */
export function statesOf(space: Space): string {
  return [...budgetsIn(space).values()]
    .map((budget) => stateOf(usedOf(budget, usedBy(space, budget)), budget.limit))
    .join();
}
