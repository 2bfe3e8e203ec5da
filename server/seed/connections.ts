/*
 * Fills a space with connections to outside tools and with two requests from or for agents who
 * want to use one. The constant list outlives a single run, so seedConnections builds a new stored
 * object from each entry instead of handing out the entry itself. Both maps are keyed by the
 * entry's own id, so seeding the same space again replaces entries and doesn't double them.
 */
import { connectionsOf, type StoredConnection } from '../integrations/connections';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

/**
 * Only id, name and kind are required. The rest either gets a default in seedConnections or stays
 * absent, like the description of connection_wind.
 */
type Seed = Pick<StoredConnection, 'id' | 'name' | 'kind'> & Partial<StoredConnection>;

const CONNECTIONS: Seed[] = [
  {
    id: 'connection_timetables',
    name: 'Timetables',
    kind: 'mcp',
    transport: 'stdio',
    command: 'npx',
    args: ['-y', 'tidetable-tools', '--read-only'],
    env: [{ key: 'TIMETABLE_TOKEN', value: 'demo' }],
    description: 'Every line, harbour and departure, as they are planned',
    grants: [
      { agentId: 'agent_scout', roomIds: [], status: 'active' },
      { agentId: 'agent_mason', roomIds: ['room_engineering', 'room_release'], status: 'active' },
      { agentId: 'agent_pilot', roomIds: [], status: 'awaiting_owner' },
    ],
    uses30d: 64,
  },
  {
    id: 'connection_letters',
    name: 'Letterbox',
    kind: 'mcp',
    transport: 'http',
    url: 'https://help.harbor.example/mcp',
    headers: [{ key: 'Authorization', value: 'demo' }],
    createdBy: 'member_greta',
    grants: [{ agentId: 'agent_scout', roomIds: ['room_support'], status: 'active' }],
    uses30d: 1,
  },
  {
    id: 'connection_wind',
    name: 'Wind and waves',
    kind: 'mcp',
    transport: 'sse',
    url: 'https://weather.harbor.example/events',
    uses30d: 0,
  },
  {
    id: 'connection_books',
    name: 'The books',
    kind: 'api',
    url: 'https://books.harbor.example/v2',
    headers: [
      { key: 'X-Book-Key', value: 'demo' },
      { key: 'X-Book-Year', value: 'demo' },
    ],
    description: 'Ticket sales and fees by month. Reading only.',
    createdBy: 'member_luca',
    enabled: false,
    grants: [{ agentId: 'agent_ledger', roomIds: [], status: 'active' }],
    uses30d: 12,
  },
];

/** What agents may use beyond their computers, and who asks for more. */
export function seedConnections(space: Space): void {
  const at = (time: string, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  const { connections, requests } = connectionsOf(space);
  for (const seed of CONNECTIONS) {
    // An entry may leave these lists out, and spreading or mapping undefined would throw.
    const { env = [], headers = [], grants = [] } = seed;
    // Later lines win: first the defaults, then the seed, then the fresh lists. So
    // connection_books keeps its enabled: false and its 12 uses, while connection_wind, which
    // names neither creator nor flag, gets member_jonas and true.
    connections.set(seed.id, {
      createdBy: 'member_jonas',
      enabled: true,
      uses30d: 0,
      args: [],
      ...seed,
      // A change must not reach the seed of the next reset.
      env: [...env],
      headers: [...headers],
      grants: grants.map((grant) => ({ ...grant })),
    });
  }
  // This agent asks for itself, and connection_letters has a grant for agent_scout alone. In the
  // next request a member asks for an agent, so requestedBy and agentId differ.
  requests.set('ask_letters', {
    id: 'ask_letters',
    connectionId: 'connection_letters',
    agentId: 'agent_mason',
    requestedBy: 'agent_mason',
    why: 'Two letters describe the stale timetable, and I can’t read them.',
    place: '#support',
    createdAt: at('-2h15'),
  });
  requests.set('ask_wind', {
    id: 'ask_wind',
    connectionId: 'connection_wind',
    agentId: 'agent_scout',
    requestedBy: 'member_mira',
    createdAt: at('14:20', 1),
  });
}
