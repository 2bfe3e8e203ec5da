import type { Run } from '#/core/records/runs';

/** How one piece of agent work is going. */
export function RunTicket(_: { run: Run }) {
  return null;
}
