import type { MemberStatus } from '#/core/records/workspace';
import type { ProfileFields } from '#/core/server/api/account';
import { useSession } from '#/core/session/context';
import { useWorkspaceNow, type WorkspaceContext } from '#/core/workspace/context';

export type OwnChanges = ProfileFields | { status: MemberStatus | null };

/** Changes how the person appears everywhere on this server. */
export function useChangeMe(): (changes: OwnChanges) => Promise<void> {
  const workspaceNow = useWorkspaceNow();
  const { refreshMe } = useSession();
  return (changes) => changeMe(changes, workspaceNow(), refreshMe);
}

/** The session's own record is loaded again too: some servers keep the status only there. */
export async function changeMe(
  changes: OwnChanges,
  { api, me, upsertMember }: Pick<WorkspaceContext, 'api' | 'me' | 'upsertMember'>,
  refreshMe: () => Promise<void>,
): Promise<void> {
  await upsertMember(api.updateMe(changes).then(({ member }) => member ?? me));
  refreshMe().catch(() => {});
}
