import type { Connection, ConnectionGrant } from '#/core/records/integrations';

export type ConnectionSettings = Omit<Connection, 'id' | 'grants' | 'uses30d'>;

/** What a change sends back: the keys by their names only, since their values never leave the server. */
export function withEnabled(connection: Connection, enabled: boolean): ConnectionSettings {
  const { name, kind, description, template, transport, command, args, url, env, headers } = connection;
  return {
    name,
    kind,
    description,
    template,
    transport,
    command,
    args,
    url,
    env: env.map(({ key }) => ({ key })),
    headers: headers.map(({ key }) => ({ key })),
    enabled,
  };
}

/** Whether a connection runs a command on the computer of the agent's owner, who has to allow that. */
export function runsCommand({ kind, transport }: Connection): boolean {
  return kind === 'mcp' && transport === 'stdio';
}

export function kindLabel({ kind, transport }: Connection): string {
  if (kind === 'api') return 'API';
  if (transport === 'stdio') return 'MCP · command';
  return transport === 'sse' ? 'MCP · SSE' : 'MCP · URL';
}

/** What the connection runs or reaches. */
export function target(connection: Connection): string {
  const { command = '', args, url = '' } = connection;
  return runsCommand(connection) ? [command, ...args].join(' ') : url;
}

export function grantWhere({ rooms }: ConnectionGrant): string {
  return rooms.map(({ label }) => label).join(', ') || 'everywhere';
}

export function secretNames({ env, headers }: Connection): string[] {
  return [...env, ...headers].map(({ key }) => key);
}
