import { useLoaded } from '#/core/loaded';
import { apiTokenCalls } from '#/core/server/apiTokens';
import { useCalls } from '#/core/workspace/calls';
import { useWorkspaceValue } from '#/core/workspace/context';

export function useApiTokensApi() {
  return apiTokenCalls(useCalls());
}

/** The person's own tokens, and for a workspace owner everybody's. */
export function useTokens() {
  const api = useApiTokensApi();
  const owner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const mine = useLoaded('mine', api.mine);
  const everyones = useLoaded(owner ? 'everyone' : null, api.workspace);
  return {
    owner,
    mine,
    everyones,
    reload: () => Promise.all([mine.reload(), everyones.reload()]),
    /** What an owner has decided shows also when the lists can't be loaded again. */
    showEnabled(enabled: boolean) {
      for (const { change } of [mine, everyones]) change((list) => ({ ...list, enabled }));
    },
  };
}
