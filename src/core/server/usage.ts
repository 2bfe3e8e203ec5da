/*
 * Builds the client for usage reports, budgets, notices and prices on one server. Each method
 * turns its arguments into a path, a query or a body, and JSON answers that a caller uses go
 * through a check first. The checks are put together from small ones: those for single fields make
 * records, the records make lists, and these make the report. The report and both exports take
 * their fields from `reportFields`, so that they cover the same scope, days and time zone for the
 * same request.
 */
import { type Check, listOf, number, orElse, recordOf, text } from '#/core/records/check';
import type {
  Budget,
  BudgetFields,
  BudgetNotice,
  CostlyRun,
  DayRange,
  UsageLine,
  UsageReport,
  UsageScope,
  UsageTotals,
} from '#/core/records/usage';
import { timeZone } from '#/platform/locale';
import { callsTo, query } from './calls';
import { accessHeaders } from './request';

export interface ReportRequest extends DayRange {
  scope: UsageScope;
  /** Only with the scope "agent". */
  agentId: string | null;
}

/**
 * One missing amount falls back to 0 and doesn't cost the whole record.
 */
const amount = orElse(number, 0);
const maybeId = orElse(text, null);
/** A time that can't be read would end the app where a screen puts it into words. */
const time: Check<string> = (value) => (Number.isNaN(Date.parse(String(value))) ? undefined : text(value));

/**
 * Spread into both the totals and the lines, so a field added here is read in both.
 */
const totalled = {
  costUsd: amount,
  runs: amount,
  seconds: amount,
  inputTokens: amount,
  outputTokens: amount,
  unpriced: amount,
};
const asTotals = recordOf<UsageTotals>({ ...totalled, failed: amount, toolCalls: amount });
const asLines = orElse(
  listOf(recordOf<UsageLine>({ ...totalled, id: maybeId, label: orElse(text, '') })),
  [],
);
/**
 * An unreadable cost stays null, apart from a run that cost 0; the token counts make no such
 * difference.
 */
const asRun = recordOf<CostlyRun>({
  runId: text,
  agentLabel: orElse(text, ''),
  place: orElse(text, ''),
  costUsd: orElse(number, null),
  seconds: amount,
  inputTokens: amount,
  outputTokens: amount,
});
/**
 * `id` and `resetsAt` have no fallback, unlike the amounts: a budget without them is refused.
 */
const asBudget = recordOf<Budget>({
  id: text,
  agentId: maybeId,
  limit: amount,
  used: amount,
  people: orElse(
    listOf(recordOf<NonNullable<Budget['people']>[number]>({ memberId: text, used: amount })),
    [],
  ),
  resetsAt: time,
  held: amount,
});
/**
 * Has no fallback on purpose of `asBudgets`: with `orElse(…, [])` its `??` would never get to the
 * record form.
 */
const asBudgetList = listOf(asBudget);
const asBudgetRecord = recordOf<{ budgets: Budget[] }>({ budgets: asBudgetList });
/** Some servers answer the list within a record. */
const asBudgets: Check<Budget[]> = (value) => asBudgetList(value) ?? asBudgetRecord(value)?.budgets;
const asNotice = recordOf<BudgetNotice>({
  id: text,
  agentId: maybeId,
  used: amount,
  limit: amount,
  resetsAt: time,
});
/**
 * Days, totals and the previous period are required; the breakdowns, notices and budgets may be
 * absent and then read as empty lists.
 */
const asReport = recordOf<UsageReport>({
  days: listOf(recordOf<UsageReport['days'][number]>({ day: text, costUsd: amount, runs: amount })),
  totals: asTotals,
  previous: recordOf<UsageReport['previous']>({ costUsd: amount }),
  notices: orElse(listOf(asNotice), []),
  agents: asLines,
  people: asLines,
  places: asLines,
  models: asLines,
  top: orElse(listOf(asRun), []),
  budgets: orElse(listOf(asBudget), []),
});

/** For what no screen of the phone shows. */
const asGiven: Check<object> = (value) => (typeof value === 'object' && value) || undefined;

/** What agents' runs use and cost, and the budgets that hold them. */
export function createUsageApi(server: string, token: string | null, workspaceId: string | null) {
  const { send, read } = callsTo(server, token, workspaceId);
  // Encoding keeps an id within one path segment: "a/b" becomes "a%2Fb".
  const budget = (budgetId: string) => `/api/usage/budgets/${encodeURIComponent(budgetId)}`;

  return {
    report: (request: ReportRequest) =>
      read(asReport, 'GET', `/api/usage/report${query(reportFields(request))}`),
    /** Answers an address of the runs as a table, for the browser. */
    exportLink: (request: ReportRequest) =>
      read(recordOf<{ url: string }>({ url: text }), 'POST', '/api/usage/export', reportFields(request)),
    /** The table itself. */
    async exportCsv(request: ReportRequest): Promise<ArrayBuffer> {
      const address = `${server}/api/usage/export.csv${query(reportFields(request))}`;
      const response = await fetch(address, { headers: accessHeaders(token, workspaceId) });
      // `fetch` also resolves for a 404 or 500, and without this the error's body would be passed
      // on as the table.
      if (!response.ok) throw new Error(`Couldn't export (${response.status}).`);
      return response.arrayBuffer();
    },

    budgets: (agentId?: string | null) => read(asBudgets, 'GET', `/api/usage/budgets${query({ agentId })}`),
    // The fields are spread last, so a `timeZone` among them wins over the phone's.
    addBudget: (fields: BudgetFields) =>
      read(asBudget, 'POST', '/api/usage/budgets', { timeZone: timeZone(), ...fields }),
    updateBudget: (budgetId: string, fields: BudgetFields) =>
      read(asBudget, 'PATCH', budget(budgetId), fields),
    removeBudget: (budgetId: string) => send('DELETE', budget(budgetId)),
    /** Lets one request start that waits on a budget. */
    letThrough: (runId: string) => send('POST', `/api/runs/${encodeURIComponent(runId)}/budget-override`, {}),

    notices: () => read(listOf(asNotice), 'GET', '/api/usage/notices'),
    dismissNotice: (noticeId: string) =>
      send('POST', `/api/usage/notices/${encodeURIComponent(noticeId)}/dismiss`, {}),

    prices: () => read(asGiven, 'GET', '/api/usage/prices'),
    savePrices: (prices: object) => send('PUT', '/api/usage/prices', { prices }),
    // Each id is encoded before the join, so only the separating commas stay bare: "a,b" and "c"
    // give "a%2Cb,c".
    runCosts: (runIds: string[]) =>
      read(asGiven, 'GET', `/api/usage/runs?ids=${runIds.map(encodeURIComponent).join(',')}`),
  };
}

/** Days begin at midnight where the person is. */
function reportFields({ scope, agentId, from, to }: ReportRequest) {
  // Spreading null adds nothing, so a request without an agent has no `agentId` key at all.
  return { scope, ...(agentId && { agentId }), from, to, tz: timeZone() };
}
