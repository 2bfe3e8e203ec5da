/*
 * Answers the calls that list tasks. Without a scope a member gets the plain views of their own
 * tasks; with one, or for the agents' work, the tasks go through rows, which filters them by the
 * query and builds a row around each view. The agents' work then adds to each row what the task's
 * papers and the agent's computer tell.
 */
import type { WorkItem, WorkRow } from '#/core/records/work';
import { notFound } from '../http/refusal';
import type { Router } from '../http/router';
import { ownProject, projectsIn, roleIn, statusOf } from '../projects/projects';
import type { Space } from '../state/space';
import { needOf } from './needs';
import { type Task, tasksIn, tasksInProject, tasksOf, viewOf } from './tasks';

const DAY_MS = 24 * 3600_000;

/** The lists of tasks: a member's own, the team's, a project's, and the agents' work. */
export function taskListRoutes(routes: Router): void {
  routes.member('GET /api/todos', ({ space, me, query }) => {
    const scope = query.get('scope');
    if (scope === null) return { todos: tasksOf(space, me.id).map((task) => viewOf(space, task, me.id)) };
    if (!space.has('work-one')) throw notFound('This server lists no tasks by scope.');
    return { tasks: rows(space, inScope(space, scope, me.id), me.id, query) };
  });

  const work = routes.needing('work-view');
  work.member('GET /api/work', ({ space, me, query }) => {
    const projectId = query.get('projectId');
    // Finished work stays listed for 14 days. The times are compared as text, which gives the
    // right order as long as completedAt has the same ISO form in UTC.
    const since = new Date(space.world.clock.now() - 14 * DAY_MS).toISOString();
    const handedOver = tasksOf(space, me.id).filter(({ record }) => record.agent);
    // The set drops doubles by identity: a task of the member's own that also lies in one of their
    // projects is listed once, provided both lists give the same object.
    const listed = [...new Set([...handedOver, ...ofOwnProjects(space, me.id)])].filter(
      ({ record }) =>
        (!projectId || record.projectId === projectId) && !(record.completedAt && record.completedAt < since),
    );
    return rows(space, listed, me.id, query).map((row) => ({ ...row, ...agentWorkOn(space, row) }));
  });
}

function inScope(space: Space, scope: string, memberId: string): Task[] {
  if (scope === 'you') return tasksOf(space, memberId);
  if (scope === 'team') return ofOwnProjects(space, memberId);
  const projectId = /^project:([^:\s]+)$/.exec(scope)?.[1] ?? '';
  return tasksInProject(space, ownProject(space, projectId, memberId).record.id, memberId);
}

function ofOwnProjects(space: Space, memberId: string): Task[] {
  return [...projectsIn(space).values()]
    .filter(({ record, roles }) => record.state === 'active' && roles.has(memberId))
    .flatMap(({ record }) => tasksInProject(space, record.id, memberId));
}

function rows(space: Space, tasks: Task[], memberId: string, query: URLSearchParams): WorkItem[] {
  // “Ferry map” becomes two words, and both must occur somewhere in the title, notes, reference or
  // labels, even inside longer words. Without q there are no words, and every task passes this
  // test.
  const words = (query.get('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  const personId = query.get('personId');
  const agentId = query.get('agentId');
  return tasks
    .filter(({ record }) => {
      const { title, notes, ref = '', labels, ownerId, assigneeIds, agent, planning } = record;
      const text = [title, notes, ref, ...labels].join(' ').toLowerCase();
      // The owner counts as the doer only while nobody is assigned. Once somebody is, a search by
      // the owner's personId misses the task unless the owner is among the assignees.
      const doers = assigneeIds.length > 0 ? assigneeIds : [ownerId];
      const agents = [agent?.memberId, ...(planning?.agentIds ?? [])];
      return (
        words.every((word) => text.includes(word)) &&
        (!personId || doers.includes(personId)) &&
        (!agentId || agents.includes(agentId))
      );
    })
    .map((task) => rowOf(space, task, memberId))
    .filter(({ needsYou }) => query.get('attention') !== '1' || needsYou);
}

function rowOf(space: Space, task: Task, memberId: string): WorkItem {
  const { projectId } = task.record;
  // Without a role in the project the member still gets the row, but projectName stays null.
  const project = roleIn(space, projectId, memberId) && projectsIn(space).get(projectId ?? '');
  return {
    task: viewOf(space, task, memberId),
    needsYou: needOf(space, task, memberId),
    statusName: statusOf(space, task.record)?.name ?? null,
    projectName: project?.record.name ?? null,
  };
}

function agentWorkOn(space: Space, { task }: WorkItem): Omit<WorkRow, keyof WorkItem> {
  const papers = tasksIn(space).get(task.id)?.papers;
  const { attempts = [], evidence = [], worktrees = [] } = papers ?? {};
  const computer = space.gateways.get(space.members.get(task.agent?.memberId ?? '')?.agent?.gatewayId ?? '');
  return {
    ...(computer && {
      runsOn: {
        computerName: computer.name,
        ownerId: computer.ownerMemberId ?? null,
        serverHosted: Boolean(computer.workspaceOwned),
      },
    }),
    attempts: attempts.length,
    delegated: attempts.reduce((sum, { delegated }) => sum + delegated, 0),
    hasEvidence: evidence.length > 0,
    overlaps: worktrees.reduce((sum, { overlaps }) => sum + overlaps.length, 0),
  };
}
