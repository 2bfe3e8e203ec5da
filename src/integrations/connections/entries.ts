import type {
  Connection,
  ConnectionGrant,
  ConnectionRequest,
  ConnectionsOverview,
} from '#/core/records/integrations';

/**
 * What the screen shows, drawn one at a time: a connection may be granted to hundreds of agents, and its card consists
 * of their rows with a start and an end.
 */
export type Entry =
  | { kind: 'asks'; id: string; count: number }
  | { kind: 'ask'; id: string; request: ConnectionRequest }
  | { kind: 'none' | 'note'; id: string }
  | { kind: 'start' | 'end'; id: string; connection: Connection }
  | { kind: 'grant'; id: string; connection: Connection; grant: ConnectionGrant };

export function entriesOf({ canManage, requests, connections }: ConnectionsOverview): Entry[] {
  const one = (kind: 'none' | 'note', shown: boolean): Entry[] => (shown ? [{ kind, id: kind }] : []);
  return [
    ...(requests.length > 0 ? [{ kind: 'asks' as const, id: 'asks', count: requests.length }] : []),
    ...requests.map((request) => ({ kind: 'ask' as const, id: partId(request.id), request })),
    ...one('none', connections.length === 0),
    ...connections.flatMap((connection): Entry[] => [
      { kind: 'start', id: partId(connection.id, 'start'), connection },
      ...connection.grants.map((grant) => ({
        kind: 'grant' as const,
        id: partId(connection.id, grant.agentId),
        connection,
        grant,
      })),
      { kind: 'end', id: partId(connection.id, 'end'), connection },
    ]),
    ...one('note', canManage),
  ];
}

/** Names a part of the list that is changed, and busy, by itself. */
export function partId(id: string, part = ''): string {
  return `${id}/${part}`;
}
