/*
 * Puts the progress and the cost of agents' work on a task into short words and tones. Two tables
 * map the states of tasks and of runs; a value that a table lacks falls back to itself, or to the
 * neutral tone. The lines about files and usage are built from counts and leave out what doesn't
 * apply.
 */
import { formatUsd } from '#/agents/usage/formats';
import type { RunStatus } from '#/core/records/runs';
import type { TaskState, TaskUsage } from '#/core/records/work';
import { formatDuration, plural } from '#/core/text/format';

export type StateTone = 'ok' | 'danger' | 'warning' | 'agent' | 'neutral';

const STATES: Readonly<Record<TaskState, readonly [label: string, tone: StateTone]>> = {
  open: ['Open', 'neutral'],
  queued: ['Queued', 'agent'],
  awaiting_approval: ['Waiting for approval', 'warning'],
  working: ['Working', 'agent'],
  blocked: ['Blocked', 'warning'],
  ready_for_review: ['Ready for review', 'warning'],
  completed: ['Done', 'ok'],
  failed: ['Failed', 'danger'],
  cancelled: ['Stopped', 'neutral'],
  interrupted: ['Interrupted', 'warning'],
};

/** How far the agents' work on a task has come, in words. A newer server may know more states. */
export function taskStateLabel(state: TaskState): string {
  return STATES[state]?.[0] ?? state;
}

/**
 * No state and an unknown state both end as `neutral`: the first stops at `state &&`, the second
 * at `?.`.
 */
export function taskStateTone(state: TaskState | undefined): StateTone {
  return (state && STATES[state]?.[1]) ?? 'neutral';
}

const RUNS: Partial<Record<RunStatus, string>> = {
  approval: 'waiting for approval',
  queued: 'queued',
  running: 'working',
  succeeded: 'finished',
  failed: 'failed',
  cancelled: 'stopped',
  declined: 'declined',
};

export function runWord(status: RunStatus): string {
  return RUNS[status] ?? status;
}

/**
 * Zero and `undefined` read the same, as both are falsy.
 */
export function changedFilesLine(count: number | undefined): string {
  return count ? plural(count, 'changed file') : 'Nothing changed yet';
}

/** How much work a task took, and what it cost as far as that is known. */
export function usageLine(usage: TaskUsage): string {
  const { runs, delegatedRuns, seconds, costUsd, estimatedRuns, unpricedRuns, hiddenCostRuns } = usage;
  const delegated = delegatedRuns > 0 ? ` (${delegatedRuns} delegated to other agents)` : '';
  const estimated = estimatedRuns > 0 ? ', partly from the price table' : '';
  // One unpriced run and one hidden cost give "2 with an unknown cost": the counts are added, and
  // the hidden reason is named only if no run is unpriced.
  const uncounted = unpricedRuns + hiddenCostRuns;
  const reason = unpricedRuns === 0 ? "a cost you can't see" : 'an unknown cost';
  // Parts that don't apply are `false` and drop out before the join. The test against null lets a
  // cost of 0 through, and the note on estimates hangs on the cost, so it never stands alone.
  return [
    `${plural(runs, 'run')}${delegated}`,
    formatDuration(seconds),
    costUsd != null && `${formatUsd(costUsd)}${estimated}`,
    uncounted > 0 && `${uncounted} with ${reason}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
