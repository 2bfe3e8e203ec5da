import { useWorkspaceValue } from './context';

/**
 * A hook that gives every screen the same object, made once for each sign-in to a workspace and kept until the app
 * ends.
 */
export function perSignIn<T>(
  create: (server: string, token: string | null, workspaceId: string) => T,
): () => T {
  const made = new Map<string, T>();
  const of = (server: string, token: string | null, workspaceId: string) => {
    const key = [server, workspaceId, token ?? ''].join('|');
    const known = made.get(key) ?? create(server, token, workspaceId);
    made.set(key, known);
    return known;
  };
  return () =>
    useWorkspaceValue(({ account, state }) => of(account.server, account.token, state.workspace.id));
}
