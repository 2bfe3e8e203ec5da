import type { Member, MemberStatus, User } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';

/** A status with neither emoji nor words is none. */
export function statusOf({ status }: { status?: MemberStatus | null }): MemberStatus | null {
  return status && (status.emoji || status.text) ? status : null;
}

/** When a status clears by itself. */
export function endOf(status: MemberStatus | null): Date | null {
  const end = new Date(status?.expiresAt ?? '');
  return Number.isNaN(end.getTime()) ? null : end;
}

/** The own status, wherever it is shown or changed. */
export function useOwnStatus(): MemberStatus | null {
  return useWorkspaceValue(({ me, user }) => ownStatus(me, user));
}

/**
 * The user's record stands in only for servers whose members carry no status at all. On other servers a
 * status that was cleared (null) would come back from that record.
 */
export function ownStatus(me: Pick<Member, 'status'>, user: Pick<User, 'status'>): MemberStatus | null {
  return statusOf(me.status === undefined ? user : me);
}
