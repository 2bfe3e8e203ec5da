import { useLoaded } from '#/core/loaded';
import type { ThreadFollowState } from '#/core/records/inbox';
import type { InboxContext } from '../inbox';

/** Whether the person follows a thread; undefined until that is known, and without a thread. */
export function useFollowState(
  inbox: Pick<InboxContext, 'api'> | null,
  rootId: string | null,
): ThreadFollowState | undefined {
  const ask = (id: string) => inbox?.api.followState(id) ?? Promise.reject();
  return useLoaded(inbox && rootId, ask).value;
}
