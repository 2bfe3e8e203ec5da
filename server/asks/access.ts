/*
 * Keeps how far each agent goes for people other than its owner: a few settings, and grants that
 * let one requester use certain folders, commands and web addresses. Reading, changing and
 * granting all go through accessOf, which makes the defaults and drops what has run out. An
 * allowed request is recorded by grant, and a later run asks missing what is still to be allowed.
 * Who may look and who may change is decided in the routes, not in the functions that other
 * modules call.
 */
import type { AccessGrant, AccessSet, AgentAccess, GrantScope } from '#/core/records/inbox';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { canManageSettings, canUseAgent } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { agentIn } from '../agents/agentRoutes';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';

/**
 * How long a grant for one conversation lasts: 86,400,000 milliseconds.
 */
const DAY_MS = 24 * 3600_000;

interface Grant extends AccessGrant {
  /** Where it counts; everywhere when it is null. */
  roomId: string | null;
}

interface Access {
  settings: AgentAccess['settings'];
  grants: Grant[];
}

const accessIn = perSpace(() => new Map<string, Access>());

/** How far an agent goes for people other than its owner. */
export function accessOf(space: Space, agentId: string): Access {
  // Defaults are made on the first read and stored below. Callers change the returned object
  // directly, and without storing it their changes would be lost.
  const access = accessIn(space).get(agentId) ?? {
    settings: {
      othersReach: 'folder',
      managersAnswer: false,
      messageTeammates: 'confirm',
      ...(space.has('cross-post') && { postElsewhere: 'confirm' }),
    },
    grants: [],
  };
  const now = space.now();
  // Each read drops the grants that have run out; those without an end stay. The times are
  // compared as text, which needs space.now() to give ISO times in the form that grant writes.
  access.grants = access.grants.filter(({ expiresAt }) => !expiresAt || expiresAt > now);
  accessIn(space).set(agentId, access);
  return access;
}

/** With a new owner what the one before allowed is over. */
export function forgetAccess(space: Space, agentId: string): void {
  accessIn(space).delete(agentId);
}

export function accessRoutes(routes: Router): void {
  routes.member('GET /api/agents/:agentId/access', ({ space, me, params }) => {
    const agent = agentIn(space, params.agentId);
    // Being able to use the agent or to manage it is enough to look; changing anything takes the
    // right to manage it.
    if (!canUseAgent(agent, me) && !canManageSettings(agent.agent, me)) {
      throw forbidden(`${agent.displayName} isn't shared with you.`);
    }
    return viewFor(space, agent.id, me);
  });

  routes.member('PUT /api/agents/:agentId/access', ({ space, me, params, fields }) => {
    // This is the stored object itself, so assigning to it below is what saves the setting.
    const { settings } = accessOf(space, managed(space, params.agentId, me));
    const first = ['confirm', 'on', 'off'] as const;
    // One request changes one setting: the first in this order that was sent counts and the others
    // are ignored. Where the space has no cross-post, sending only postElsewhere ends in the
    // refusal.
    if (fields.has('othersReach')) settings.othersReach = fields.oneOf('othersReach', ['folder', 'computer']);
    else if (fields.has('managersAnswer')) settings.managersAnswer = fields.flag('managersAnswer');
    else if (fields.has('messageTeammates'))
      settings.messageTeammates = fields.oneOf('messageTeammates', first);
    else if (fields.has('postElsewhere') && space.has('cross-post')) {
      settings.postElsewhere = fields.oneOf('postElsewhere', first);
    } else throw badRequest('Which setting?');
    // With it other people may answer what waits.
    space.push({ type: 'permissions.changed' });
    return viewFor(space, params.agentId, me);
  });

  routes.member('DELETE /api/agents/:agentId/access-grants/:grantId', ({ space, me, params }) => {
    const access = accessOf(space, managed(space, params.agentId, me));
    const grant = found(
      access.grants.find(({ id }) => id === params.grantId),
      'That was taken back already.',
    );
    access.grants = access.grants.filter((other) => other !== grant);
    const { requesterId } = grant;
    note(space, { action: 'access_grant.revoked', actorId: me.id, agentId: params.agentId, requesterId });
    return viewFor(space, params.agentId, me);
  });
}

function managed(space: Space, agentId: string, me: Member): string {
  const agent = agentIn(space, agentId);
  if (!canManageSettings(agent.agent, me)) throw forbidden(`You can't change ${agent.displayName}.`);
  return agent.id;
}

function viewFor(space: Space, agentId: string, me: Member): AgentAccess {
  // Grants go out without their roomId, which is kept for matching here and isn't part of
  // AccessGrant.
  const { settings, grants } = accessOf(space, agentId);
  return {
    settings,
    grants: grants.map(({ roomId: _, ...grant }) => grant),
    canEdit: canManageSettings(agentIn(space, agentId).agent, me),
  };
}

/** Keeps what was allowed for longer than one request. */
export function grant(space: Space, run: Run, access: AccessSet, scope: GrantScope): void {
  if (scope === 'request') return;
  // A grant for the conversation holds in the run's room for a day. One with a wider scope has
  // null for both, so it counts everywhere until it is revoked or the agent changes owner.
  const isHere = scope === 'conversation';
  accessOf(space, run.agentMemberId).grants.push({
    id: newId('grant'),
    requesterId: run.requestedBy ?? '',
    access,
    scope,
    roomId: isHere ? run.roomId : null,
    expiresAt: isHere ? new Date(space.world.clock.now() + DAY_MS).toISOString() : null,
    createdAt: space.now(),
  });
}

/** What is left to ask for, once what the requester was granted before is taken off. */
export function missing(space: Space, run: Run, wanted: AccessSet): AccessSet {
  // What somebody else was granted doesn't help this requester. A grant tied to a room counts only
  // for runs in that room.
  const granted = accessOf(space, run.agentMemberId)
    .grants.filter(({ requesterId }) => requesterId === run.requestedBy)
    .filter(({ roomId }) => !roomId || roomId === run.roomId)
    .map(({ access }) => access);
  return without(wanted, granted);
}

/**
 * Takes off each entry that some granted set covers; the sets needn't cover everything alone. Edit
 * access to a folder includes reading it, but not the reverse: with read access held for ~/books
 * and edit access wanted, the folder stays on the list. Paths, commands and addresses have to
 * match exactly, so a grant for a folder says nothing of those inside it.
 */
export function without(wanted: AccessSet, granted: AccessSet[]): AccessSet {
  const has = (list: 'commands' | 'web', entry: string) => granted.some((set) => set[list].includes(entry));
  return {
    folders: wanted.folders.filter(
      ({ path, edit }) =>
        !granted.some(({ folders }) => folders.some((held) => held.path === path && (held.edit || !edit))),
    ),
    commands: wanted.commands.filter((rule) => !has('commands', rule)),
    web: wanted.web.filter((address) => !has('web', address)),
  };
}
