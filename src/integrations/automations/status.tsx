/*
 * Turns the state of an automation, or of one of its runs, into the look of a pill. Two plain
 * functions choose tone, icon and words, and two small components pass the result to Pill. Their
 * checks run in order and the first that fits decides.
 */
import type { Automation, AutomationRun } from '#/core/records/integrations';
import type { RunStatus } from '#/core/records/runs';
import { needsAttention } from './attention';
import { Pill, type PillLook } from './pill';

const PAUSED = new Map([
  ['failures', 'Paused: failing'],
  ['budget', 'Paused: budget'],
  ['app_moved', 'Paused: app moved'],
  ['room_archived', 'Paused: room archived'],
]);

export function AutomationStatus({ automation }: { automation: Automation }) {
  return <Pill {...statusOf(automation)} />;
}

interface RunStatusPillProps {
  run: AutomationRun;
  /** What the workspace has heard of the agent's run since the list was loaded. */
  now: RunStatus | undefined;
}

export function RunStatusPill({ run, now }: RunStatusPillProps) {
  // Newer word wins over what came with the list: now 'approval' beats a runStatus of 'queued'.
  return <Pill {...runStatusOf(run.status, now ?? run.runStatus)} />;
}

/**
 * Paused is tested first, so a paused automation with a pending last run reads "Paused", not
 * "Running".
 */
export function statusOf(automation: Parameters<typeof needsAttention>[0]): PillLook {
  const { paused, pausedReason, lastRun, budgetUse } = automation;
  if (paused) {
    const tone = pausedReason === 'manual' ? undefined : 'gold';
    // Reasons outside the map, 'manual' or none among them, read plain "Paused".
    return { icon: 'pause', tone, text: PAUSED.get(pausedReason ?? '') ?? 'Paused' };
  }
  if (lastRun?.status === 'pending') return { tone: 'pending', text: 'Running' };
  if (!needsAttention(automation)) return { tone: 'ok', text: 'On' };
  const text = budgetUse?.state === 'over' ? 'Over budget' : 'Needs a look';
  return { icon: 'triangle-alert', tone: 'gold', text };
}

function runStatusOf(status: AutomationRun['status'], runStatus: RunStatus | undefined): PillLook {
  switch (status) {
    case 'pending':
      // The agent's run matters only here; a finished status ignores it.
      return { tone: 'pending', text: waiting(runStatus) ?? 'Running' };
    case 'completed':
      return { icon: 'check', tone: 'ok', text: 'Done' };
    case 'skipped':
      return { text: 'Skipped' };
    default:
      return { icon: 'x', tone: 'failed', text: 'Failed' };
  }
}

function waiting(runStatus: RunStatus | undefined): string | undefined {
  if (runStatus === 'approval') return 'Waiting for approval';
  return runStatus === 'queued' ? 'Waiting' : undefined;
}
