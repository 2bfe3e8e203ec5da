import type { Automation } from '#/core/records/integrations';

type Judged = Pick<
  Automation,
  'paused' | 'pausedReason' | 'consecutiveFailures' | 'agentId' | 'budgetUse' | 'lastRun'
>;

/** Why somebody should look at an automation, or null. That a person paused it is no reason. */
export function needsAttention(automation: Judged): string | null {
  const { agentId, budgetUse, lastRun } = automation;
  const pause = automation.paused && reasonOfPause(automation);
  if (pause) return pause;
  if (!agentId) return 'Its agent was removed';
  if (budgetUse?.state === 'over') return 'Over its budget';
  if (lastRun?.status === 'failed') return 'Its last run failed';
  return null;
}

/** Whether what is wrong keeps it from running, or lets it use more than it may. */
export function isUrgent(automation: Judged): boolean {
  if (!needsAttention(automation)) return false;
  const { paused, pausedReason, budgetUse } = automation;
  return paused ? pausedReason !== 'manual' : budgetUse?.state === 'over';
}

function reasonOfPause({ pausedReason, consecutiveFailures }: Judged): string | null {
  switch (pausedReason) {
    case 'failures':
      return `Paused after ${consecutiveFailures} failed runs in a row`;
    case 'budget':
      return 'Paused: it used its budget';
    case 'room_archived':
      return 'Paused: its room is archived';
    case 'app_moved':
      return 'Paused: the app it reads moved to another conversation';
    default:
      return null;
  }
}
