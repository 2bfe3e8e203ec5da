/*
 * Creates, edits, shares, pauses and deletes the agents of a workspace, and reports on their runs
 * and rules. An agent is a member with an agent part, kept in space.members beside the people.
 * Routes for an existing agent find it through agentIn; those that change something go through
 * managed or owned, which also check the caller's right. Rules that people added are kept apart
 * from the member, in a map by agent id.
 */
import type { AgentInfo, AgentStats, PermissionRule } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { slug } from '#/core/text/format';
import { canManageSettings, isAgentOwner } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { freeHandle } from '../account/joining';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { CATALOG, groupRules, usualSetup } from './catalog';
import { questionOf, seesRun, startNext, stopRuns, workOf } from './runs';
import { handleIn, nameIn, settingsIn } from './settings';

const WEEK_MS = 7 * 24 * 3600_000;

/** Rules that people added, by agent. */
export const addedRules = perSpace(() => new Map<string, PermissionRule[]>());

/**
 * A member whose agent part is certain to be there. For members that are looked up by id, agentIn
 * makes sure of it.
 */
export type Agent = Member & { agent: AgentInfo };

export function agentRoutes(routes: Router): void {
  routes.member('GET /api/capabilities', () => CATALOG);

  routes.member('POST /api/agents', ({ space, me, fields }) => {
    const name = nameIn(fields);
    // The handle is made from the name, cut to 30 characters. A name of which slug leaves nothing
    // gets "researcher" instead.
    const member: Agent = {
      id: newId('agent'),
      kind: 'agent',
      handle: freeHandle(space, slug(name).slice(0, 30) || 'researcher'),
      displayName: name,
      photoUrl: null,
      joinedAt: space.now(),
      agent: usualSetup(me.id),
    };
    // The access level alone picks the template. When none has that level, the usual setup stays
    // as it is.
    const preset = CATALOG.templates.find(({ accessLevel }) => accessLevel === fields.values.accessLevel);
    if (preset) Object.assign(member.agent, { template: preset.id, commandGroups: preset.commandGroups });
    // Settings from the request come last, so they win over the usual setup and the template. The
    // member isn't in the space yet, so a refusal here leaves no half-made agent behind.
    Object.assign(member.agent, settingsIn(space, member.agent, fields, me));
    space.members.set(member.id, member);
    space.push({ type: 'member.updated', member });
    return member;
  });

  routes.member('PATCH /api/agents/:agentId', ({ space, me, params, fields }) => {
    const agent = managed(space, params.agentId, me);
    // Everything is read and checked before the first assignment. When the handle turns out to be
    // taken, the name and purpose sent along with it aren't stored either.
    const settings = settingsIn(space, agent.agent, fields, me);
    const displayName = fields.has('name') ? nameIn(fields) : agent.displayName;
    const handle = fields.has('handle') ? handleIn(space, agent, fields) : agent.handle;
    Object.assign(agent, { displayName, handle });
    Object.assign(agent.agent, settings);
    space.push({ type: 'member.updated', member: agent });
    // Follows the assignments, so that whatever starts next does so under the new settings.
    startNext(space, agent.id);
    return agent;
  });

  routes.member('DELETE /api/agents/:agentId', ({ space, me, params }) => {
    const agent = owned(space, params.agentId, me);
    space.members.delete(agent.id);
    // The agent has left space.members by now, so nothing that stopRuns sets off can find it
    // there.
    stopRuns(space, (run) => run.agentMemberId === agent.id);
    space.push({ type: 'member.removed', memberId: agent.id });
  });

  routes.member('PUT /api/agents/:agentId/sharing', ({ space, me, params, fields }) => {
    const agent = owned(space, params.agentId, me);
    const mode = fields.oneOf('mode', ['private', 'people', 'everyone']);
    agent.agent.shareMode = mode;
    // Replaces the whole list: whoever isn't named in the request loses their share.
    agent.agent.shares = fields.records('people').map((share) => ({
      memberId: share.text('memberId'),
      permission: share.oneOf('permission', ['use', 'manage']),
    }));
    agent.agent.requireApproval = fields.flag('requireApproval');
    note(space, { action: 'agent.sharing_changed', actorId: me.id, agentId: agent.id });
    space.push({ type: 'member.updated', member: agent });
    return agent;
  });

  routes.member('GET /api/agents/:agentId/stats', ({ space, me, params }) => {
    return statsOf(space, agentIn(space, params.agentId), me);
  });

  routes.member('POST /api/agents/:agentId/pause', ({ space, me, params, fields }) => {
    const agent = managed(space, params.agentId, me);
    const paused = fields.flag('paused');
    // An agent that waits for a new owner can be paused here but not resumed. Accepting a transfer
    // is what clears both marks.
    if (!paused && agent.agent.needsOwnerSince) throw conflict('It carries on once someone takes it over.');
    agent.agent.pausedAt = paused ? space.now() : null;
    note(space, { action: paused ? 'agent.paused' : 'agent.resumed', actorId: me.id, agentId: agent.id });
    space.push({ type: 'member.updated', member: agent });
    startNext(space, agent.id);
  });

  routes.member('GET /api/agents/:agentId/permission-rules', ({ space, params }) =>
    rulesOf(space, agentIn(space, params.agentId)),
  );

  routes.member('POST /api/agents/:agentId/permission-rules', ({ space, me, params, fields }) => {
    const agent = managed(space, params.agentId, me);
    const rule = fields.text('rule', 'Write the rule first.');
    // A name, then brackets if need be, which can't be empty: Bash and Bash(make:*) pass, Bash()
    // doesn't.
    if (!/^[\w-]+(\(.+\))?$/.test(rule)) throw badRequest('A rule reads like Bash(npm run lint:*).');
    // Looks through the rules of the command groups as well, so adding one that a group already
    // brings is refused too.
    if (rulesOf(space, agent).some((known) => known.rule === rule))
      throw conflict('It has that rule already.');
    const added = addedRules(space).get(agent.id) ?? [];
    addedRules(space).set(agent.id, [...added, { id: newId('rule'), rule, source: 'manual' }]);
    return rulesOf(space, agent);
  });

  routes.member('DELETE /api/agents/:agentId/permission-rules/:ruleId', ({ space, me, params }) => {
    const agent = managed(space, params.agentId, me);
    const added = addedRules(space).get(agent.id) ?? [];
    // Only added rules can go. The id of a group's rule, or one that nobody knows, removes nothing
    // and raises no error.
    addedRules(space).set(
      agent.id,
      added.filter(({ id }) => id !== params.ruleId),
    );
    return rulesOf(space, agent);
  });
}

export function agentIn(space: Space, id: string): Agent {
  const member = space.members.get(id);
  // A person's id gets the same refusal as an id that doesn't exist, because both lack an agent
  // part.
  return found(member?.agent ? (member as Agent) : null, 'That agent was deleted.');
}

/**
 * For changes that don't need the owner. In the tests a maintainer passes, while the workspace's
 * owner, who has no part in the agent, is refused.
 */
export function managed(space: Space, id: string, me: Member): Agent {
  const agent = agentIn(space, id);
  if (!canManageSettings(agent.agent, me)) throw forbidden(`You can't change ${agent.displayName}.`);
  return agent;
}

/**
 * Stricter than managed: a maintainer is turned away here. Deleting and sharing go through it.
 */
export function owned(space: Space, id: string, me: Member): Agent {
  const agent = agentIn(space, id);
  if (!isAgentOwner(agent.agent, me)) throw forbidden(`Only the owner of ${agent.displayName} can do that.`);
  return agent;
}

/**
 * Added rules first, then those of the command groups. The latter are worked out at each call, so
 * a change of the groups shows without any update of the stored rules.
 */
function rulesOf(space: Space, { id, agent }: Agent): PermissionRule[] {
  return [...(addedRules(space).get(id) ?? []), ...groupRules(agent.commandGroups ?? [])];
}

function statsOf(space: Space, agent: Agent, me: Member): AgentStats {
  const runs = [...workOf(space).runs.values()].filter((run) => run.agentMemberId === agent.id);
  // Runs with another status have no outcome to count. With 3 succeeded, 1 failed and 2 still
  // going, the success rate is 3 / 4 = 0.75.
  const over = runs.filter(({ status }) => status === 'succeeded' || status === 'failed');
  const done = over.filter(({ status }) => status === 'succeeded');
  // The empty array drops runs without a duration, so they don't pull the average down: 2000 ms,
  // 4000 ms and none give 3 seconds.
  const seconds = done.flatMap(({ durationMs }) => (durationMs ? durationMs / 1000 : []));
  const since = space.world.clock.now() - WEEK_MS;
  // Averages and rates are null, not 0, when there is nothing to count. The recent list leaves
  // ephemeral runs out, though the week's number includes them. A run that the caller may not see
  // keeps its place in the list, but with an empty text.
  return {
    runsThisWeek: runs.filter(({ createdAt }) => Date.parse(createdAt) >= since).length,
    averageSeconds: seconds.length > 0 ? seconds.reduce((sum, one) => sum + one, 0) / seconds.length : null,
    successRate: over.length > 0 ? done.length / over.length : null,
    recent: runs
      .filter(({ ephemeral }) => !ephemeral)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, 10)
      .map((run) => ({
        runId: run.id,
        status: run.status,
        text: seesRun(space, run, me) ? questionOf(space, run) : '',
        requestedBy: run.requestedBy ?? null,
        roomId: run.roomId,
        createdAt: run.createdAt,
        durationSeconds: run.durationMs ? run.durationMs / 1000 : null,
      })),
  };
}
