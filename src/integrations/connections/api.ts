/*
 * Builds the HTTP calls that read and change workspace connections, and describes the shape that
 * the overview must have before a screen uses it. The calls that change something hand no new
 * overview back to their callers, who read it again to see the result.
 */
import { listOf, number, orElse, recordOf, text, word } from '#/core/records/check';
import type {
  Connection,
  ConnectionGrant,
  ConnectionRequest,
  ConnectionsOverview,
} from '#/core/records/integrations';
import type { Calls } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';
import type { ConnectionSettings } from './connection';

/** The calls about workspace connections, for the active account and workspace. */
export function useConnectionsApi() {
  return connectionCalls(useCalls());
}

function connectionCalls({ read, send }: Calls) {
  // Ids become path segments and are encoded for that: a/b turns into a%2Fb and can't split the
  // path.
  const at = (id: string) => `/api/connections/${encodeURIComponent(id)}`;
  const grantAt = (id: string, agentId: string) => `${at(id)}/grants/${encodeURIComponent(agentId)}`;
  return {
    overview: () => read(asOverview, 'GET', '/api/connections'),
    update: (id: string, settings: ConnectionSettings) => send('PUT', at(id), settings),
    remove: (id: string) => send('DELETE', at(id)),
    /** Without rooms the agent has it wherever it works. */
    grant: (id: string, agentId: string, rooms: string[]) => send('PUT', grantAt(id, agentId), { rooms }),
    revoke: (id: string, agentId: string) => send('DELETE', grantAt(id, agentId)),
    // Rooms default to an empty list, which means no limit, as for a grant. A decline sends the
    // field too.
    decide: (requestId: string, action: 'grant' | 'decline', rooms: string[] = []) =>
      send('POST', `/api/connection-requests/${encodeURIComponent(requestId)}/decide`, { action, rooms }),
  };
}

const name = orElse(text, '');
const keys = orElse(listOf(recordOf<{ key: string }>({ key: text })), []);
const asGrant = recordOf<ConnectionGrant>({
  agentId: text,
  rooms: orElse(listOf(recordOf<{ label: string }>({ label: text })), []),
});
/**
 * Ids and the list of connections have no fallback, while side details such as requests, grants,
 * rooms and the use count do.
 */
const asOverview = recordOf<ConnectionsOverview>({
  requests: orElse(
    listOf(recordOf<ConnectionRequest>({ id: text, agentId: text, requestedBy: name, connectionName: name })),
    [],
  ),
  connections: listOf(
    recordOf<Connection>({
      id: text,
      name,
      kind: word,
      args: orElse(listOf(text), []),
      env: keys,
      headers: keys,
      grants: orElse(listOf(asGrant), []),
      uses30d: orElse(number, 0),
    }),
  ),
  rooms: orElse(listOf(recordOf<ConnectionsOverview['rooms'][number]>({ id: text, name })), []),
});
