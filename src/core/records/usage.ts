import type { RunStatus } from './runs';

/** Everybody's requests, the person's own, or those to one agent. */
export type UsageScope = 'workspace' | 'mine' | 'agent';

/** Days as "YYYY-MM-DD" where the person is, both included. */
export interface DayRange {
  from: string;
  to: string;
}

/** What agents' runs cost in a range of days. */
export interface UsageReport {
  /** One entry per day ("YYYY-MM-DD"), oldest first. */
  days: { day: string; costUsd: number; runs: number }[];
  totals: UsageTotals;
  /** The same number of days just before. */
  previous: { costUsd: number };
  /** The workspace has set prices for its models. */
  priced: boolean;
  notices: BudgetNotice[];
  agents: UsageLine[];
  people: UsageLine[];
  places: UsageLine[];
  models: UsageLine[];
  /** The runs that cost the most. */
  top: CostlyRun[];
  budgets: Budget[];
}

export interface UsageTotals {
  costUsd: number;
  runs: number;
  /** Runs that didn't finish. */
  failed: number;
  seconds: number;
  toolCalls: number;
  inputTokens: number;
  outputTokens: number;
  /** Runs without a known cost. */
  unpriced: number;
}

export interface UsageLine {
  /** Empty for runs without a known agent, person, place or model. */
  id: string | null;
  label: string;
  /** The agent, person or place is gone. */
  removed: boolean;
  costUsd: number;
  unpriced: number;
  runs: number;
  seconds: number;
  inputTokens: number;
  outputTokens: number;
}

export interface CostlyRun {
  runId: string;
  agentLabel: string;
  place: string;
  costUsd: number | null;
  requestedBy: string | null;
  startedAt: string;
  seconds: number;
  model: string | null;
  status: RunStatus;
  inputTokens: number;
  outputTokens: number;
  roomId: string | null;
}

export type BudgetMetric = 'usd' | 'runs' | 'minutes';
export type BudgetPeriod = 'day' | 'week' | 'month';
export type BudgetState = 'ok' | 'warning' | 'reached';
export type OnExceed = 'warn' | 'pause';

export interface Budget {
  id: string;
  /** Empty for the whole workspace. */
  agentId: string | null;
  metric: BudgetMetric;
  limit: number;
  period: BudgetPeriod;
  /** Every run together, each person's own requests, or one person's. */
  appliesTo: 'all' | 'each' | 'member';
  memberId: string | null;
  onExceed: OnExceed;
  state: BudgetState;
  used: number;
  people?: { memberId: string; used: number; state: BudgetState }[];
  resetsAt: string;
  /** Requests that wait on it. */
  held: number;
  canManage: boolean;
}

export interface BudgetNotice {
  id: string;
  /** Empty for the whole workspace. */
  agentId: string | null;
  period: BudgetPeriod;
  /** "reached", or another word for the warning before it. */
  level: string;
  metric: BudgetMetric;
  used: number;
  limit: number;
  onExceed: OnExceed;
  resetsAt: string;
}

/** What a budget is saved with. */
export interface BudgetFields
  extends Pick<Budget, 'agentId' | 'appliesTo' | 'memberId' | 'period' | 'metric' | 'limit' | 'onExceed'> {
  scope: 'agent' | 'workspace';
}
