import type { MemberStatus } from '#/core/records/workspace';

/** Whether a person's status asks for quiet: 🔕, until it ends. */
export function doNotDisturb(status: MemberStatus | null | undefined, now = Date.now()): boolean {
  if (status?.emoji !== '🔕') return false;
  return !status.expiresAt || Date.parse(status.expiresAt) > now;
}
