/*
 * Answers requests about usage and budgets, and ties both to the life of runs. Two hooks do the
 * tying: one stores what a run used once it is over, the other makes a run wait while a budget
 * holds it. Reports and exports read the stored runs through the same `Asked`. Creating, changing
 * or deleting a budget first checks the caller's right, then alters the store, and at last lets
 * waiting runs go and tells the clients.
 */
import type { Run } from '#/core/records/runs';
import type { Budget, UsageReport } from '#/core/records/usage';
import type { Member } from '#/core/records/workspace';
import { agentIn } from '../agents/agentRoutes';
import { holdBack, onRunChanged } from '../agents/runs';
import { personIn } from '../conversations/rooms';
import { storeBytes } from '../files/store';
import { Fields } from '../http/fields';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import type { Space } from '../state/space';
import {
  budgetFor,
  budgetsIn,
  dismissedIn,
  isHeld,
  mayChange,
  noticesOf,
  type StoredBudget,
  startHeld,
  statesOf,
} from './budgets';
import { daysIn } from './days';
import { type Asked, askedIn, placeFor, reportFor, runsAsked } from './report';
import { spentBy, spentIn } from './spent';

/** What agents' runs cost, and the limits that people set them. */
export function usageRoutes(all: Router): void {
  const routes = all.needing('usage');
  onRunChanged(writeDown);
  holdBack(waitsForBudget);

  routes.member('GET /api/usage/report', ({ space, me, query }): UsageReport => {
    // The query becomes `Fields`, so that this route and the export share one set of checks.
    const asked = askedIn(space, me, new Fields(Object.fromEntries(query)));
    const budgets = budgetsFor(space, me, asked);
    return { ...reportFor(space, me, asked), budgets, notices: noticesOf(space, budgets, me) };
  });

  routes.member('POST /api/usage/export', ({ space, me, fields }) => {
    const asked = askedIn(space, me, fields);
    // The columns stand in the order of `HEADINGS`; change both together. The place goes through
    // `placeFor`, so a hidden room stays unnamed in the file too.
    const rows = runsAsked(space, me, asked).map((run) => [
      run.startedAt,
      run.agentName,
      run.personName,
      placeFor(space, run.roomId, me).label,
      run.model,
      run.status,
      Math.round(run.seconds),
      run.toolCalls,
      run.inputTokens,
      run.outputTokens,
      run.costUsd,
    ]);
    const lines = [HEADINGS, ...rows].map((row) => row.map(cell).join(','));
    const name = `usage-${asked.days[0]}-to-${asked.days.at(-1)}.csv`;
    const bytes = Buffer.from(`${lines.join('\r\n')}\r\n`);
    return { url: `${storeBytes(space.world, { name, contentType: 'text/csv', bytes })}?download` };
  });

  routes.member('POST /api/usage/notices/:noticeId/dismiss', ({ space, me, params }) => {
    // `noticesOf` looks up this very text, notice id, space, member id. The notice id holds the
    // state, so dismissing a warning doesn't silence the notice that the limit is reached.
    dismissedIn(space).add(`${params.noticeId} ${me.id}`);
  });

  routes.member('GET /api/usage/budgets', ({ space, me, query }) => {
    const agentId = query.get('agentId');
    const budgets = budgetsFor(space, me, { scope: agentId ? 'agent' : 'workspace', agentId });
    return budgets.filter(({ canManage }) => canManage);
  });

  routes.member('POST /api/usage/budgets', ({ space, me, fields }) => {
    const timeZone = fields.text('timeZone');
    // Called only because it throws for an unknown zone. Once stored, such a zone would make every
    // later look at the budget fail.
    daysIn(timeZone);
    const budget = { id: newId('budget'), timeZone, ...budgetIn(space, me, fields) };
    return keep(space, me, budget);
  });

  routes.member('PATCH /api/usage/budgets/:budgetId', ({ space, me, params, fields }) => {
    const budget = changeable(space, me, params.budgetId);
    // `budgetIn` gives every field but `id` and `timeZone`, so only these two outlast a change.
    // The right is checked twice, for the budget's old agent and for the new one, so nobody can
    // move a budget to an agent that they don't manage.
    return keep(space, me, { ...budget, ...budgetIn(space, me, fields) });
  });

  routes.member('DELETE /api/usage/budgets/:budgetId', ({ space, me, params }) => {
    budgetsIn(space).delete(changeable(space, me, params.budgetId).id);
    changed(space);
  });
}

const HEADINGS = [
  'Started',
  'Agent',
  'For',
  'Place',
  'Model',
  'Status',
  'Seconds',
  'Tool calls',
  'Tokens read',
  'Tokens written',
  'Cost in dollars',
];

/** A spreadsheet would take a name that begins with "=" for a formula. */
function cell(value: string | number | null): string {
  if (typeof value !== 'string') return String(value ?? '');
  // The same goes for "+", "-" and "@". The apostrophe goes in before the quoting, so it ends up
  // inside the quotes: "=1,2" is written as "'=1,2" with quotes around it.
  const text = value.replace(/^[=+@-]/, "'$&");
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

/**
 * `heldRuns` finds waiting runs by this word, so the two must agree.
 */
const waitsForBudget = (space: Space, run: Run) => (isHeld(space, run) ? 'budget' : null);

function writeDown(space: Space, run: Run): void {
  const isOver = !['approval', 'queued', 'running'].includes(run.status);
  const spent = isOver && spentBy(space, run);
  // A run that is over can change again and must not count twice. The start is compared as well,
  // so the same run with another start counts anew.
  if (
    !spent ||
    spentIn(space).some(({ runId, startedAt }) => runId === run.id && startedAt === run.startedAt)
  )
    return;
  // Must be read before the push, or there would be no difference to see. With a limit of 5 runs,
  // the fourth reaches 80 percent, the state turns from "ok" to "warning", and a notice goes out.
  const before = statesOf(space);
  spentIn(space).push(spent);
  space.push({ type: statesOf(space) === before ? 'usage.changed' : 'usage.notice' });
}

/** The budgets that a report is about. */
function budgetsFor(
  space: Space,
  me: Member,
  { scope, agentId }: Pick<Asked, 'scope' | 'agentId'>,
): Budget[] {
  const budgets = [...budgetsIn(space).values()].filter((budget) => {
    // A budget outlives its agent in the store but is no longer shown.
    if (budget.agentId && !space.members.has(budget.agentId)) return false;
    if (scope === 'mine') return budget.appliesTo === 'each' || budget.memberId === me.id;
    return scope === 'workspace' || budget.agentId === agentId;
  });
  return budgets.map((budget) => budgetFor(space, budget, me, scope === 'mine'));
}

function budgetIn(space: Space, me: Member, fields: Fields): Omit<StoredBudget, 'id' | 'timeZone'> {
  const scope = fields.oneOf('scope', ['agent', 'workspace']);
  const agentId = scope === 'agent' ? agentIn(space, fields.text('agentId')).id : null;
  if (!mayChange(space, { agentId }, me)) throw forbidden("You can't set that budget.");
  const appliesTo = fields.oneOf('appliesTo', ['all', 'each', 'member']);
  const metric = fields.oneOf('metric', ['usd', 'runs', 'minutes']);
  const limit = Number(fields.values.limit);
  // Asking for `limit > 0` and negating it also catches NaN, which is what a missing limit
  // becomes. 2.5 will do for dollars or minutes, but not for runs.
  if (!(limit > 0 && Number.isFinite(limit)) || (metric === 'runs' && !Number.isInteger(limit))) {
    throw badRequest('A limit is a number above 0, and whole for runs.');
  }
  return {
    agentId,
    appliesTo,
    memberId: appliesTo === 'member' ? personIn(space, fields.text('memberId', 'Whose requests?')).id : null,
    period: fields.oneOf('period', ['day', 'week', 'month']),
    metric,
    limit,
    onExceed: fields.oneOf('onExceed', ['warn', 'pause']),
  };
}

function changeable(space: Space, me: Member, id: string): StoredBudget {
  const budget = found(budgetsIn(space).get(id), 'That budget is gone already.');
  if (!mayChange(space, budget, me)) throw forbidden("You can't change that budget.");
  return budget;
}

function keep(space: Space, me: Member, budget: StoredBudget): Budget {
  // Stored first, because `startHeld` decides by what is in the map. The answer is built last, so
  // `held` no longer counts runs that were just let go.
  budgetsIn(space).set(budget.id, budget);
  changed(space);
  return budgetFor(space, budget, me);
}

function changed(space: Space): void {
  startHeld(space);
  space.push({ type: 'usage.changed' });
}
