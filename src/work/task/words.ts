import type { RunStatus } from '#/core/records/runs';
import type { TaskState } from '#/core/records/work';
import { plural } from '#/core/text/format';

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

export function changedFilesLine(count: number | undefined): string {
  return count ? plural(count, 'changed file') : 'Nothing changed yet';
}
