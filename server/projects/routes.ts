/*
 * Serves projects, their members, and the rooms and agents linked to them. A route first finds the
 * project through a check that fits the caller: seeing it, being in it or maintaining it. A change
 * is then made on the shared record, noted for the audit and pushed to those who see the project.
 * Replies are built by projectView for the member who asks, so the same project looks different to
 * insiders and outsiders.
 */
import type { Project } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { canManageSettings } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { isAt, readable } from '../conversations/conversations';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import type { Space } from '../state/space';
import { changingAccess, tasksInProject, viewOf } from '../work/tasks';
import {
  maintainedProject,
  NO_PROJECT,
  newProject,
  ownProject,
  projectsIn,
  type SharedProject,
} from './projects';

const NAME_MAX = 80;
const DESCRIPTION_MAX = 2000;

export function projectRoutes(all: Router): void {
  const routes = all.needing('projects');

  routes.member('GET /api/projects', ({ space, me }) =>
    [...projectsIn(space).values()]
      .filter((project) => isSeenBy(project, me))
      .sort((a, b) => a.record.name.localeCompare(b.record.name))
      .map((project) => projectView(space, project, me)),
  );

  routes.member('GET /api/projects/:id', ({ space, me, params }) => {
    const project = projectsIn(space).get(params.id);
    // A private project gets the same refusal as a missing one, so outsiders can't tell that it
    // exists.
    return projectView(space, found(project && isSeenBy(project, me) ? project : null, NO_PROJECT), me);
  });

  routes.member('POST /api/projects', ({ space, me, fields }) => {
    const name = checked(fields.text('name', 'Give it a name.'), NAME_MAX, 'name');
    const project = newProject({
      id: newId('project'),
      name,
      description: checked(fields.optionalText('description') ?? '', DESCRIPTION_MAX, 'description'),
      key: freeKey(space, name),
      visibility: fields.oneOf('visibility', ['private', 'listed']),
      state: 'active',
    });
    // The creator starts as maintainer, which makes the rule of at least one maintainer true from
    // the beginning.
    project.roles.set(me.id, 'maintainer');
    projectsIn(space).set(project.record.id, project);
    noteChange(space, me, 'created', project);
    changed(space, project);
    return projectView(space, project, me);
  });

  routes.member('PATCH /api/projects/:id', ({ space, me, params, fields }) => {
    const project = maintainedProject(space, params.id, me.id);
    // Taken before the change: when a listed project turns private, those who lose sight of it
    // still have to hear about it.
    const before = seersOf(space, project);
    const { record } = project;
    // Only fields that were sent are touched. A new name leaves the key as it is.
    if (fields.has('name')) record.name = checked(fields.text('name', 'Give it a name.'), NAME_MAX, 'name');
    if (fields.has('description')) {
      record.description = checked(fields.optionalText('description') ?? '', DESCRIPTION_MAX, 'description');
    }
    if (fields.has('visibility')) record.visibility = fields.oneOf('visibility', ['private', 'listed']);
    if (fields.has('state')) record.state = fields.oneOf('state', ['active', 'archived']);
    noteChange(space, me, 'changed', project);
    changed(space, project, before);
    return projectView(space, project, me);
  });

  routes.member('GET /api/projects/:id/statuses', ({ space, me, params }) =>
    statusesOf(space, ownProject(space, params.id, me.id)),
  );

  all.needing('project-tasks').member('GET /api/projects/:id/tasks', ({ space, me, params }) => {
    const { record } = ownProject(space, params.id, me.id);
    return tasksInProject(space, record.id, me.id).map((task) => viewOf(space, task, me.id));
  });

  memberRoutes(routes);
  linkRoutes(routes);
}

function memberRoutes(routes: Router): void {
  routes.member('PUT /api/projects/:id/members/:memberId', ({ space, me, params, fields }) => {
    const project = maintainedProject(space, params.id, me.id);
    const person = space.members.get(params.memberId);
    // Agents are members of the space too, but they join a project through agentIds and never get
    // a role.
    const { id } = found(person?.kind === 'human' ? person : null, 'That person has left the workspace.');
    const role = fields.oneOf('role', ['maintainer', 'member']);
    // Only a step down can cost the project its last maintainer, so promotions skip the check.
    if (role === 'member') refuseLastMaintainer(project, id);
    // The role is set inside the callback because changingAccess has to wrap the change. Somebody
    // who joins or leaves is also told about the tasks they gain or lose.
    changingAccess(space, project.record.id, id, () => project.roles.set(id, role));
    noteChange(space, me, 'member_set', project);
    changed(space, project);
  });

  routes.member('DELETE /api/projects/:id/members/:memberId', ({ space, me, params }) => {
    const isLeaving = params.memberId === me.id;
    // Anybody in the project may leave it; taking out somebody else needs a maintainer.
    const project = (isLeaving ? ownProject : maintainedProject)(space, params.id, me.id);
    refuseLastMaintainer(project, params.memberId);
    changingAccess(space, project.record.id, params.memberId, () => project.roles.delete(params.memberId));
    noteChange(space, me, 'member_removed', project);
    // The removed person is no longer in roles, so a private project would not reach them unless
    // they are named here.
    changed(space, project, [params.memberId]);
  });
}

function linkRoutes(routes: Router): void {
  routes.member('PUT /api/projects/:id/rooms/:roomId', ({ space, me, params }) => {
    const project = maintainedProject(space, params.id, me.id);
    // Maintaining the project isn't enough: the member must be able to read the room they link.
    const { id, kind } = readable(space, params.roomId, me).record;
    if (kind !== 'room') throw badRequest('Only rooms can be linked.');
    project.roomIds.add(id);
    noteChange(space, me, 'room_linked', project);
    changed(space, project);
  });

  routes.member('DELETE /api/projects/:id/rooms/:roomId', ({ space, me, params }) => {
    const project = maintainedProject(space, params.id, me.id);
    project.roomIds.delete(params.roomId);
    noteChange(space, me, 'room_unlinked', project);
    changed(space, project);
  });

  routes.member('PUT /api/projects/:id/agents/:agentId', ({ space, me, params }) => {
    const project = maintainedProject(space, params.id, me.id);
    const agent = found(space.members.get(params.agentId), 'That agent was deleted.');
    if (!managesAgent(agent, me)) throw forbidden('You can only add agents that you manage.');
    project.agentIds.add(agent.id);
    noteChange(space, me, 'agent_added', project, agent.id);
    changed(space, project);
  });

  routes.member('DELETE /api/projects/:id/agents/:agentId', ({ space, me, params }) => {
    // Being in the project is enough to get this far, since an agent's manager may take it out
    // without being a maintainer.
    const project = ownProject(space, params.id, me.id);
    const agent = space.members.get(params.agentId);
    const maintains = project.roles.get(me.id) === 'maintainer';
    // The agent may have been deleted, so a missing one is no refusal by itself: a maintainer can
    // still clear its id from the project.
    if (!maintains && !(agent && managesAgent(agent, me))) {
      throw forbidden("Only maintainers and the agent's managers can take it out.");
    }
    project.agentIds.delete(params.agentId);
    noteChange(space, me, 'agent_removed', project, params.agentId);
    changed(space, project);
  });
}

/**
 * False for people, as they have no agent part.
 */
const managesAgent = ({ agent }: Member, me: Member) => agent !== undefined && canManageSettings(agent, me);

/**
 * Refuses only when the given member is the sole maintainer. With two maintainers either may go,
 * and a plain member passes.
 */
function refuseLastMaintainer({ roles }: SharedProject, memberId: string): void {
  const maintainers = [...roles].filter(([, role]) => role === 'maintainer');
  if (maintainers.length === 1 && maintainers[0]?.[0] === memberId) {
    throw conflict('Make somebody else a maintainer first: every project needs one.');
  }
}

function checked(text: string, max: number, what: string): string {
  // The limit counts what is left after trimming, so spaces around the text don't use it up.
  const trimmed = text.trim();
  if (trimmed.length > max) throw badRequest(`A ${what} has at most ${max} characters.`);
  return trimmed;
}

/** Three letters of the name, or more when another project has them already. */
function freeKey(space: Space, name: string): string {
  // "Night boats" becomes NIGHTBOATS and gets NIG, or NIGH if NIG is taken, and so on. A name
  // without any letter from A to Z or digit falls back to PROJECT, which gives PRO.
  const letters = name.toUpperCase().replace(/[^A-Z0-9]/g, '') || 'PROJECT';
  // Archived projects keep their keys, so these count as taken as well.
  const taken = new Set([...projectsIn(space).values()].map(({ record }) => record.key));
  for (let length = 3; length <= letters.length; length++) {
    const key = letters.slice(0, length);
    if (!taken.has(key)) return key;
  }
  // Reached when every prefix is taken or the name has fewer than three letters: "Go" gets GO2,
  // then GO3.
  let number = 2;
  while (taken.has(`${letters}${number}`)) number += 1;
  return `${letters}${number}`;
}

const isSeenBy = ({ record, roles }: SharedProject, { id }: Member) =>
  record.visibility === 'listed' || roles.has(id);

/** Whoever isn't in it learns no more than what it is. */
function projectView(space: Space, project: SharedProject, me: Member): Project {
  const { roles, repositories, roomIds, agentIds, record } = project;
  // The key is split off so that it can't slip into what outsiders get.
  const { key, ...listed } = record;
  const myRole = roles.get(me.id);
  if (!myRole) return listed;
  // A linked room that no longer exists drops out here, so it isn't counted below either.
  const rooms = [...roomIds].flatMap((id) => space.conversations.get(id)?.record ?? []);
  // Rooms the member isn't at are only counted, not named. With three linked rooms of which they
  // are at two, otherRooms is 1.
  const own = rooms.filter(({ id }) => isAt(space, id, me));
  // Counts this project too, so a room is shared from two links on.
  const linksTo = (roomId: string) =>
    [...projectsIn(space).values()].filter((other) => other.roomIds.has(roomId)).length;
  return {
    ...listed,
    ...(space.has('task-refs') && { key }),
    myRole,
    members: [...roles].map(([memberId, role]) => ({ memberId, role })),
    repositories,
    rooms: own.map(({ id, name }) => ({ roomId: id, name: name ?? '', shared: linksTo(id) > 1 })),
    otherRooms: rooms.length - own.length,
    agentIds: [...agentIds].filter((id) => space.members.has(id)),
    ...(space.has('work-one') && { statuses: statusesOf(space, project) }),
  };
}

const statusesOf = (space: Space, { statuses }: SharedProject) => (space.has('work-one') ? statuses : []);

/**
 * A listed project is seen by the whole space, a private one by those with a role.
 */
function seersOf(space: Space, { record, roles }: SharedProject): string[] {
  return record.visibility === 'listed' ? [...space.members.keys()] : [...roles.keys()];
}

function noteChange(
  space: Space,
  me: Member,
  what: string,
  { record }: SharedProject,
  agentId?: string,
): void {
  note(space, { action: `project.${what}`, actorId: me.id, projectId: record.id, agentId });
}

/** Tells everybody who sees it, or did until now. */
function changed(space: Space, project: SharedProject, before: string[] = []): void {
  const { id } = project.record;
  // The Set sends the event once to a member who saw the project both before and after.
  space.push({ type: 'project.changed', projectId: id }, new Set([...before, ...seersOf(space, project)]));
}
