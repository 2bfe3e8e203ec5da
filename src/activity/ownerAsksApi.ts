/*
 * Binds the calls about asks, agents' access and cross-posts to one server, token and workspace.
 * All but the cross-post call hand `read` one of the checks at the end, which say what an answer
 * must look like and fill in empty lists.
 */
import { type Check, listOf, orElse, recordOf, text } from '#/core/records/check';
import type {
  AccessGrant,
  AccessSet,
  AgentAccess,
  CrossPost,
  GrantScope,
  OwnerAsk,
} from '#/core/records/inbox';
import { callsTo } from '#/core/server/calls';

/** How somebody settles an ask. */
export type AskDecision =
  | { action: 'allow'; access: AccessSet; scope: GrantScope }
  | { action: 'reply'; text: string }
  /** Without a text no reason is given. */
  | { action: 'decline'; text?: string };

/** One setting at a time. */
export type AccessChange = {
  /**
   * Each setting becomes an object with that key alone, and the lookup below joins them: settings
   * `x` and `y` would give `{ x } | { y }`.
   */
  [Name in keyof AgentAccess['settings']]: Pick<AgentAccess['settings'], Name>;
}[keyof AgentAccess['settings']];

export type OwnerAsksApi = ReturnType<typeof createOwnerAsksApi>;

/** What agents ask people on behalf of others, how far each agent may go for others, and its posts elsewhere. */
export function createOwnerAsksApi(server: string, token: string, workspaceId: string) {
  const { read, record } = callsTo(server, token, workspaceId);
  // An id is encoded so that it stays one segment of the path: 'a/b' with 'decide' gives
  // `/api/owner-asks/a%2Fb/decide`.
  const ask = (id: string, part: string) => `/api/owner-asks/${encodeURIComponent(id)}/${part}`;
  const agent = (id: string, part: string) => `/api/agents/${encodeURIComponent(id)}/${part}`;
  return {
    list: () => read(asAsks, 'GET', '/api/owner-asks'),
    decide: (askId: string, decision: AskDecision) => read(asAsk, 'POST', ask(askId, 'decide'), decision),
    /** Whether the question is to be sent on. */
    confirm: (askId: string, send: boolean) => read(asAsk, 'POST', ask(askId, 'confirm'), { send }),
    cancel: (askId: string) => read(asAsk, 'POST', ask(askId, 'cancel')),

    access: (agentId: string) => read(asAgentAccess, 'GET', agent(agentId, 'access')),
    saveAccess: (agentId: string, change: AccessChange) =>
      read(asAgentAccess, 'PUT', agent(agentId, 'access'), change),
    // The grant's id is encoded here because `agent` puts `part` into the path as it is. What
    // comes back is read as the agent's whole access, as after a save.
    revoke: (agentId: string, grantId: string) =>
      read(asAgentAccess, 'DELETE', agent(agentId, `access-grants/${encodeURIComponent(grantId)}`)),

    confirmCrossPost: (crossPostId: string, post: boolean) =>
      record<CrossPost>('POST', `/api/cross-posts/${encodeURIComponent(crossPostId)}/confirm`, { post }),
  };
}

/**
 * The fallback for `access` in grants and asks, so that readers find three lists to go through.
 */
const nothing: AccessSet = { folders: [], commands: [], web: [] };
const asAccess = recordOf<AccessSet>({
  folders: orElse(listOf(recordOf({ path: text })), []),
  commands: orElse(listOf(text), []),
  web: orElse(listOf(text), []),
});
const asAgentAccess = recordOf<AgentAccess>({
  settings: recordOf<AgentAccess['settings']>({}),
  grants: listOf(recordOf<AccessGrant>({ id: text, access: orElse(asAccess, nothing) })),
});
const asAsk = recordOf<OwnerAsk>({ id: text, access: orElse(asAccess, nothing) });
/**
 * Takes the list out of its `{ asks: [...] }` wrapper, or gives undefined when the wrapper doesn't
 * pass.
 */
const asAsks: Check<OwnerAsk[]> = (value) =>
  recordOf<{ asks: OwnerAsk[] }>({ asks: listOf(asAsk) })(value)?.asks;
