import type { Me } from '#/core/records/workspace';
import { type Api, createApi } from '#/core/server/api';

/** What was asked for last without an answer, and the workspaces that were there before. */
let unanswered: { server: string; name: string; before: string[] } | undefined;

/**
 * Makes a workspace, unless the last try did: its answer may have been lost, and nobody can delete a second one.
 */
export async function createWorkspace(api: Api, name: string): Promise<Me> {
  const { server, token } = api;
  const workspaces = await api.workspaces();
  const last = unanswered?.server === server && unanswered.name === name ? unanswered : undefined;
  const made = last && workspaces.find((each) => each.name === name && !last.before.includes(each.id));
  const found = made && (await createApi(server, token, made.id).me());
  if (!found) unanswered = { server, name, before: workspaces.map(({ id }) => id) };
  const me = found ?? (await api.createWorkspace(name));
  unanswered = undefined;
  return me;
}
