/*
 * Decides, when a run begins, whether the agent can just go on or has to involve somebody first.
 * `takeUp` reads the request's words and tries three things in order: a post elsewhere, a question
 * to a person, and access to folders, commands or the web. The first that applies takes the run
 * over and the rest are skipped. `askRoutes` registers it along with the routes that answer what
 * it asks.
 */
import { asksForAccess } from '#/activity/accessRules';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { canManageSettings } from '#/core/workspace/rules';
import { hold, onBegin, questionOf } from '../agents/runs';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { accessOf, accessRoutes, missing } from './access';
import { crossPostRoutes, postElsewhere } from './crossPosts';
import { ask, doneWith, ownerAskRoutes } from './ownerAsks';
import { accessIn, postIn, questionIn } from './requests';
import { type Show, showIn } from './showing';

/** What agents ask people on behalf of others, and what they post elsewhere for them. */
export function askRoutes(all: Router): void {
  const routes = all.needing('owner-access');
  accessRoutes(routes);
  ownerAskRoutes(routes);
  // Gets `all` and not `routes`, since posting elsewhere doesn't depend on 'owner-access';
  // `takeUp` checks the two features separately as well.
  crossPostRoutes(all);
  onBegin(takeUp);
}

/** Whether a request needs more than its agent can do by itself for the person. Then somebody is asked. */
export function takeUp(space: Space, agent: Member, run: Run, show = showIn(space, run)): boolean {
  // True means that the run was taken over here, false that nothing was held or asked. A run
  // without a known requester gives false.
  const requester = space.members.get(run.requestedBy ?? '');
  const request = questionOf(space, run);
  if (!agent.agent || !requester) return false;

  const post = space.has('cross-post') ? postIn(request) : null;
  if (post) {
    postElsewhere(space, agent, run, post, show);
    return true;
  }
  if (!space.has('owner-access')) return false;

  const question = questionIn(space, request, requester);
  if (question) {
    askSomebody(space, agent, run, question, show);
    return true;
  }
  const wanted = accessIn(request, agent.agent.workdir);
  const { othersReach } = accessOf(space, agent.id).settings;
  const isOwn = canManageSettings(agent.agent, requester);
  if (!asksForAccess(wanted) || isOwn || othersReach === 'computer') return false;
  // Only what earlier grants don't cover is asked for. If they cover everything, nobody is
  // bothered and the run is answered after three seconds.
  const access = missing(space, run, wanted);
  if (asksForAccess(access)) {
    const why = `My folder for other people's requests is ${agent.agent.workdir || 'an empty one'}.`;
    ask(space, agent, run, { kind: 'owner', targetId: agent.agent.ownerMemberId ?? '', access, why }, show);
  } else {
    const answer = hold(space, agent, run, 'Using what was allowed before');
    space.world.later(3000, () => answer(doneWith(wanted, wanted)));
  }
  return true;
}

function askSomebody(
  space: Space,
  agent: Member,
  run: Run,
  { target, question }: { target: Member; question: string },
  show: Show,
): void {
  const { messageTeammates } = accessOf(space, agent.id).settings;
  const isOwner = target.id === agent.agent?.ownerMemberId;
  // The setting is about teammates; the owner can be asked even when it is 'off'.
  if (!isOwner && messageTeammates === 'off') {
    const answer = hold(space, agent, run, 'Thinking: about whom to ask');
    space.world.later(1000, () => answer("I don't write to teammates: my owner has turned that off."));
    return;
  }
  // With 'confirm', a question to a teammate starts as 'pending_confirm', while one to the owner
  // is 'open' at once.
  const confirm = !isOwner && messageTeammates === 'confirm';
  ask(
    space,
    agent,
    run,
    { kind: isOwner ? 'owner' : 'teammate', targetId: target.id, question, confirm },
    show,
  );
}
