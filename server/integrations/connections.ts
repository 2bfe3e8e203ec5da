/*
 * Manages the outside tools of a workspace: their settings and keys, which agents may use them and
 * where, and the requests for them that wait for a decision. Calls that change a connection or its
 * grants are for owners, while a request may also be decided by whoever created the connection.
 * Both ways of granting end in grant, which checks the agent and the rooms before it writes.
 * Whatever is sent out passes through viewOf, which drops the values of keys and narrows the
 * grants to those the member may see.
 */
import type {
  Connection,
  ConnectionGrant,
  ConnectionRequest,
  ConnectionsOverview,
} from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { ownersOnly } from '../account/access';
import { manages } from '../agents/runs';
import { isIn } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { perSpace, type Space } from '../state/space';

/** The value goes in and never comes out. */
export interface Key {
  key: string;
  value: string;
}

/**
 * A connection has at most one of these for an agent, because grant updates the one it finds.
 */
interface Grant {
  agentId: string;
  /** Empty: wherever the agent works. */
  roomIds: string[];
  status: ConnectionGrant['status'];
}

export interface StoredConnection extends Omit<Connection, 'env' | 'headers' | 'grants'> {
  /** Who set it up. */
  createdBy: string;
  env: Key[];
  headers: Key[];
  grants: Grant[];
}

/**
 * Holds the connection's id in place of its name. The name is looked up when the list is read, so
 * a renamed connection shows its new name.
 */
export interface StoredRequest extends Omit<ConnectionRequest, 'connectionName'> {
  connectionId: string;
}

export const connectionsOf = perSpace(() => ({
  connections: new Map<string, StoredConnection>(),
  requests: new Map<string, StoredRequest>(),
}));

/** Outside tools that are set up once, with their keys, and then granted to agents. */
export function connectionRoutes(all: Router): void {
  const routes = all.needing('connections');

  routes.member('GET /api/connections', ({ space, me }): ConnectionsOverview => {
    const { connections, requests } = connectionsOf(space);
    const canManage = me.role === 'owner';
    // viewOf has narrowed the grants before the filter looks at them, so a member who isn't an
    // owner gets a connection only if an agent they manage has it.
    return {
      canManage,
      requests: [...requests.values()].flatMap((request) => {
        const connection = connections.get(request.connectionId);
        // Requests that somebody else has to decide are left out without a word.
        if (!connection || !decides(connection, me)) return [];
        const { connectionId: _, ...shown } = request;
        return [{ ...shown, connectionName: connection.name }];
      }),
      connections: [...connections.values()]
        .map((connection) => viewOf(space, connection, me))
        .filter(({ grants }) => canManage || grants.length > 0),
      rooms: canManage ? roomsFor(space, me) : [],
    };
  });

  routes.member('PUT /api/connections/:id', (call) => {
    ownersOnly(call);
    const connection = connectionWith(call.space, call.params.id);
    // settingsIn reads every field before anything is assigned, so a call that is refused for one
    // bad field changes nothing.
    Object.assign(connection, settingsIn(call.fields, connection));
  });

  routes.member('DELETE /api/connections/:id', (call) => {
    ownersOnly(call);
    const { connections, requests } = connectionsOf(call.space);
    // Throws when the connection is gone, before anything is deleted.
    const { id } = connectionWith(call.space, call.params.id);
    connections.delete(id);
    // Requests go along with their connection, since nobody could decide them any more:
    // connectionWith would refuse. A Map allows deleting entries while it is being walked.
    for (const request of requests.values()) if (request.connectionId === id) requests.delete(request.id);
  });

  routes.member('PUT /api/connections/:id/grants/:agentId', (call) => {
    ownersOnly(call);
    const { space, me, params, fields } = call;
    // Calling this again for the same agent replaces its rooms.
    grant(space, connectionWith(space, params.id), params.agentId, fields.ids('rooms'), me);
  });

  routes.member('DELETE /api/connections/:id/grants/:agentId', (call) => {
    ownersOnly(call);
    const connection = connectionWith(call.space, call.params.id);
    // Taking away a grant that doesn't exist changes nothing and isn't an error.
    connection.grants = connection.grants.filter(({ agentId }) => agentId !== call.params.agentId);
  });

  routes.member('POST /api/connection-requests/:id/decide', ({ space, me, params, fields }) => {
    const { requests } = connectionsOf(space);
    const request = requests.get(params.id);
    // A decided request is deleted, so of two people who decide at once the second ends up here.
    if (!request) throw conflict('Somebody decided that already.');
    const connection = connectionWith(space, request.connectionId);
    if (!decides(connection, me)) throw forbidden("That isn't yours to decide.");
    if (fields.oneOf('action', ['grant', 'decline']) === 'grant') {
      grant(space, connection, request.agentId, fields.ids('rooms'), me);
    }
    // Comes last: if grant throws, say over a room, the request stays open and can be decided
    // again. Declining does nothing but this.
    requests.delete(request.id);
  });
}

/** Whoever set it up knows whose keys they are. */
function decides({ createdBy }: StoredConnection, me: Member): boolean {
  return me.role === 'owner' || createdBy === me.id;
}

function connectionWith(space: Space, id: string): StoredConnection {
  return found(connectionsOf(space).connections.get(id), 'That connection was removed.');
}

/** Owners see everything, others what their own agents have; the names of keys at most. */
function viewOf(space: Space, stored: StoredConnection, me: Member): Connection {
  const { createdBy: _, env, headers, grants, ...connection } = stored;
  // Somebody who isn't an owner sees the grants of agents they manage and isn't told of others.
  const seen = grants.filter(({ agentId }) => me.role === 'owner' || manages(space, agentId, me));
  const names = (keys: Key[]) => keys.map(({ key }) => ({ key }));
  return {
    ...connection,
    env: names(env),
    headers: names(headers),
    grants: seen.map(({ agentId, roomIds, status }) => ({
      agentId,
      status,
      rooms: roomIds.map((id) => {
        // A room that no longer exists has no record, so the empty object leaves the name
        // undefined and the label says so. A public room called design reads '#design', a private
        // one just 'design'.
        const { name, private: hidden } = space.conversations.get(id)?.record ?? {};
        return { label: name ? `${hidden ? '' : '#'}${name}` : 'a deleted room' };
      }),
    })),
  };
}

/**
 * The rooms that a grant may name: real rooms with a name, not archived, that the member is in.
 * The overview offers this list and grant checks against it, so the two agree.
 */
function roomsFor(space: Space, me: Member): ConnectionsOverview['rooms'] {
  return [...space.conversations.values()].flatMap((room) => {
    const { id, kind, name, private: hidden = false, archivedAt } = room.record;
    return kind === 'room' && name && !archivedAt && isIn(room, me.id) ? [{ id, name, private: hidden }] : [];
  });
}

function grant(
  space: Space,
  connection: StoredConnection,
  agentId: string,
  roomIds: string[],
  me: Member,
): void {
  // People are members too, but have no agent part; the next line turns them away.
  const { agent } = found(space.members.get(agentId), 'That agent was removed.');
  if (!agent) throw badRequest('Only agents are given connections.');
  if (agent.job) throw conflict('Agents with a job (status reporters, stand-ins) never get connections.');
  const rooms = roomsFor(space, me);
  // An empty list passes, and it grants the connection wherever the agent works.
  if (roomIds.some((id) => !rooms.some((room) => room.id === id)))
    throw badRequest("You're not in that room.");
  const before = connection.grants.find((one) => one.agentId === agentId);
  // A command runs on somebody's own computer: they have the last word.
  const foreign = connection.transport === 'stdio' && agent.ownerMemberId !== me.id;
  // An agent that has the connection keeps its status, so changing the rooms neither skips a
  // pending approval nor asks for a new one. On a first grant, a stdio connection for somebody
  // else's agent waits for its owner; one for your own agent, or over http, is active at once.
  const status = before?.status ?? (foreign ? 'awaiting_owner' : 'active');
  if (before) Object.assign(before, { roomIds });
  else connection.grants.push({ agentId, roomIds, status });
}

/** The settings that a call names. A key that comes without a value keeps the one it has. */
function settingsIn(fields: Fields, stored: StoredConnection): Partial<StoredConnection> {
  // The list that comes in replaces the stored one, so a key that it leaves out is dropped. With A
  // and B stored, sending A without a value and C with one keeps A's value, adds C and loses B.
  const keysIn = (name: 'env' | 'headers') =>
    fields.records(name).map((entry) => {
      const key = entry.text('key');
      const known = stored[name].find((one) => one.key === key)?.value;
      return { key, value: entry.optionalText('value') ?? known ?? '' };
    });
  const texts = ['description', 'command', 'url'] as const;
  // Only fields that the call has end up in the result, so assigning it leaves the others alone. A
  // description, command or url that is sent without text becomes undefined, which clears it.
  return {
    ...Object.fromEntries(
      texts.flatMap((name) => (fields.has(name) ? [[name, fields.optionalText(name) ?? undefined]] : [])),
    ),
    ...(fields.has('name') && { name: fields.text('name', 'Give it a name.') }),
    ...(fields.has('kind') && { kind: fields.oneOf('kind', ['api', 'mcp']) }),
    ...(fields.optionalText('transport') && {
      transport: fields.oneOf('transport', ['stdio', 'sse', 'http']),
    }),
    ...(fields.has('args') && { args: argumentsIn(fields) }),
    ...(fields.has('template') && { template: fields.values.template }),
    ...(fields.has('env') && { env: keysIn('env') }),
    ...(fields.has('headers') && { headers: keysIn('headers') }),
    ...(fields.has('enabled') && { enabled: fields.flag('enabled') }),
  };
}

/** Two of them may be alike, and their order counts. */
function argumentsIn({ values }: Fields): string[] {
  const { args } = values;
  // Null clears the arguments. An empty list does the same by way of the next check.
  if (args === null) return [];
  if (Array.isArray(args) && args.every((one) => typeof one === 'string')) return args;
  throw badRequest('"args" has to be a list of texts.');
}
