/*
 * Gives run and check-back statuses the icon, label and colour that their rows show. Two tables
 * hold the looks, and two lookups read them with a waiting look as the fallback.
 */
import type { Followup } from '#/core/records/agents';
import type { RunStatus } from '#/core/records/runs';
import type { IconName } from '#/ui/icon';
import type { Colours } from '#/ui/tokens';

interface StatusLook {
  icon: IconName;
  label: string;
  /** Muted unless given. */
  colour?: keyof Colours;
}

/**
 * As a full `Record`, it stops compiling when `RunStatus` gains a member without a look. `queued`
 * doubles as the fallback.
 */
const RUNS: Record<RunStatus, StatusLook> = {
  succeeded: { icon: 'circle-check', label: 'Finished', colour: 'successText' },
  running: { icon: 'loader', label: 'Running' },
  failed: { icon: 'circle-alert', label: 'Failed', colour: 'dangerText' },
  cancelled: { icon: 'circle-stop', label: 'Stopped' },
  declined: { icon: 'circle-slash', label: 'Declined' },
  queued: { icon: 'clock', label: 'Waiting' },
  approval: { icon: 'hand', label: 'Waiting for approval', colour: 'warningText' },
  interrupted: { icon: 'plug-zap', label: 'Interrupted' },
};

/**
 * No colours here, because the check-back row reads just icon and label and draws its icon muted.
 */
const CHECK_BACKS: Record<Followup['status'], StatusLook> = {
  pending: { icon: 'alarm-clock', label: 'Waiting' },
  running: { icon: 'loader', label: 'Checking back' },
  done: { icon: 'check', label: 'Checked back' },
  cancelled: { icon: 'x', label: 'Cancelled' },
  failed: { icon: 'circle-alert', label: "Couldn't check back" },
};

/** A status that a newer server made up counts as waiting. */
export const runStatus = (status: RunStatus): StatusLook => RUNS[status] ?? RUNS.queued;

/**
 * The fallback keeps the row's destructuring from failing on a status that the table lacks.
 */
export const checkBackStatus = (status: Followup['status']): StatusLook =>
  CHECK_BACKS[status] ?? CHECK_BACKS.pending;
