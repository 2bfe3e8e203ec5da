import { newToken } from '../account/apiTokens';
import { note } from '../account/audit';
import { projectsIn } from '../projects/projects';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

type At = (time: string, workdaysAgo?: number) => string;

/** What was decided in the last weeks, and the tokens of people's scripts. */
export function seedAdministration(space: Space): void {
  const at: At = (time, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  seedDecisions(space, at);
  seedProjectChanges(space, at);
  seedTokens(space, at);
}

/** Workdays ago, time, action, who did it, the agent and the person it was for. Nobody is the server itself. */
const DECISIONS = `
13 16:20 agent.sharing_changed ana ledger
12 11:05 access_grant.created ben mason emi
12 15:32 run.approved ana ledger luca
11 10:12 run.approved ana ledger luca
10 09:40 run.approved jonas pilot ben
9 14:18 access_grant.revoked ben mason emi
8 11:02 run.cancelled ben mason ben
8 17:44 todo.paused emi proof
7 08:51 todo.resumed emi proof
7 09:30 run.stopped_access_taken_back - mason emi
6 10:31 run.approved ana ledger luca
6 18:00 agent.paused jonas pilot
5 08:30 agent.resumed jonas pilot
5 12:15 conversation.archived greta
4 16:30 memory.scope_changed ana scout
4 18:05 workspace.paused ana
4 18:20 workspace.resumed ana
3 09:12 run.approved ana ledger luca
3 13:47 run.refused_at_start - pilot farid
2 15:25 run.approved jonas pilot ana
1 08:10 run.declined jonas pilot farid
`;

function seedDecisions(space: Space, at: At): void {
  for (const line of DECISIONS.trim().split('\n')) {
    const [day, time = '', action = '', actor, agent, requester] = line.split(' ');
    note(space, {
      at: at(time, Number(day)),
      action,
      actorId: actor === '-' ? null : `member_${actor}`,
      agentId: agent && `agent_${agent}`,
      requesterId: requester && `member_${requester}`,
    });
  }
}

/** Each project was put together on one morning, a week after the one before it. */
function seedProjectChanges(space: Space, at: At): void {
  for (const [index, project] of [...projectsIn(space).values()].entries()) {
    const { record, roles, repositories, roomIds, agentIds } = project;
    const [actorId = null, ...others] = roles.keys();
    const changes: [what: string, agentId?: string][] = [
      ['created'],
      ...others.map((): [string] => ['member_set']),
      ...repositories.map((): [string] => ['repository_added']),
      ...[...roomIds].map((): [string] => ['room_linked']),
      ...[...agentIds].map((id): [string, string] => ['agent_added', id]),
      ...(record.state === 'archived' ? [['changed'] as [string]] : []),
    ];
    for (const [minute, [what, agentId]] of changes.entries()) {
      const time = `09:${String(10 + minute * 2)}`;
      note(space, {
        at: at(time, 45 - index * 5),
        action: `project.${what}`,
        actorId,
        agentId,
        projectId: record.id,
      });
    }
  }
}

function seedTokens(space: Space, at: At): void {
  const ahead = (days: number) => new Date(space.world.clock.now() + days * 24 * 3600_000).toISOString();
  // The newest is made last.
  newToken(space, {
    name: 'Old laptop',
    memberId: 'member_ana',
    access: 'admin',
    areas: [],
    createdAt: at('10:02', 58),
    lastUsedAt: at('17:40', 13),
    expiresAt: null,
    revokedAt: at('09:05', 12),
    revokedBy: 'member_ana',
  });
  newToken(space, {
    name: 'Watches the disks of all machines and writes to #incidents',
    memberId: 'member_jonas',
    access: 'write',
    areas: ['messages', 'search'],
    createdAt: at('22:14', 40),
    lastUsedAt: at('-4m'),
    expiresAt: null,
  });
  newToken(space, {
    name: 'Trying out the API',
    memberId: 'member_farid',
    access: 'read',
    areas: [],
    createdAt: at('13:20', 14),
    expiresAt: at('13:20', 9),
  });
  newToken(space, {
    name: 'Monthly figures',
    memberId: 'member_luca',
    access: 'read',
    areas: ['files', 'agents'],
    createdAt: at('08:45', 11),
    lastUsedAt: at('08:00', 6),
    expiresAt: ahead(350),
  });
  newToken(space, {
    name: 'Release notes',
    memberId: 'member_ana',
    access: 'write',
    areas: ['rooms', 'messages'],
    createdAt: at('14:30', 9),
    lastUsedAt: at('-2h'),
    expiresAt: ahead(77),
  });
}
