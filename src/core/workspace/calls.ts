import { type Calls, callsTo } from '#/core/server/calls';
import { useWorkspaceValue } from './context';

/** The calls of the active account and workspace, made anew only when it is another one. */
export function useCalls(): Calls {
  const { server, token, workspaceId } = useWorkspaceValue(({ account, state }) => ({
    server: account.server,
    token: account.token,
    workspaceId: state.workspace.id,
  }));
  return callsTo(server, token, workspaceId);
}
