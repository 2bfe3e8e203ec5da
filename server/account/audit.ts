import type { AuditEntry } from '#/core/records/account';
import type { Member } from '#/core/records/workspace';
import type { Router } from '../http/router';
import { roleIn } from '../projects/projects';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';

const PAGE = 50;

interface Noted extends AuditEntry {
  /** The project that it changed, whose people may know. */
  projectId?: string;
}

const trailOf = perSpace((): Noted[] => []);

/** Writes down who did what. `at` is given for what the seed tells of the past. */
export function note(space: Space, entry: Omit<Noted, 'id' | 'at' | 'actorKind'> & { at?: string }): void {
  const actorKind = entry.actorId ? 'member' : 'system';
  trailOf(space).push({ id: newId('audit'), at: space.stamp(), actorKind, ...entry });
}

export function auditRoutes(all: Router): void {
  const routes = all.needing('audit');
  routes.member('GET /api/audit', ({ space, me, query }) => {
    const before = query.get('before');
    const limit = Math.min(Number(query.get('limit')) || PAGE, 200);
    const events = trailOf(space)
      .filter((entry) => (!before || entry.at < before) && concerns(space, entry, me))
      .sort((a, b) => b.at.localeCompare(a.at))
      .slice(0, limit);
    return { events };
  });
}

/** Owners see everything, everybody else what they did and asked for, and what became of their agents and projects. */
function concerns(space: Space, entry: Noted, me: Member): boolean {
  const { actorId, requesterId, agentId, projectId } = entry;
  if (me.role === 'owner' || actorId === me.id || requesterId === me.id) return true;
  if (projectId && roleIn(space, projectId, me.id)) return true;
  return space.members.get(agentId ?? '')?.agent?.ownerMemberId === me.id;
}
