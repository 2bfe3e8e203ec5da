import type { NewTodo, Project } from '#/core/records/work';
import type { TaskFilter } from '#/core/server/api/tasks';
import { safeId } from '#/core/server/ids';
import type { TaskStart } from './sections';

/** Whose tasks are shown. */
export type Scope = 'you' | 'team' | `project:${string}`;

/** A scope that came from outside, or null when it is none. */
export function scopeFrom(value: unknown): Scope | null {
  if (value === 'you' || value === 'team') return value;
  if (typeof value !== 'string' || !value.startsWith('project:')) return null;
  const id = safeId(value.slice('project:'.length));
  return id && !id.includes(':') ? `project:${id}` : null;
}

export function projectOf(scope: Scope): string | null {
  return scope.startsWith('project:') ? scope.slice('project:'.length) : null;
}

/** The project that the view is narrowed to. `filter` is the one picked among the team's. */
export function projectShown(scope: Scope, filter: string | null): string | null {
  return projectOf(scope) ?? (scope === 'team' ? filter || null : null);
}

export interface Who {
  kind: 'person' | 'agent';
  id: string;
}

/** The filter with which the server is asked for the team's tasks. */
export function narrowing(scope: Scope, who: Who | null, needsMe: boolean): TaskFilter {
  if (scope !== 'team') return {};
  return {
    ...(who?.kind === 'person' && { personId: who.id }),
    ...(who?.kind === 'agent' && { agentId: who.id }),
    ...(needsMe && { attention: true }),
  };
}

/**
 * The project that a new task goes to: null for a personal one, undefined when there is none to add to. `projects`
 * are those still in use.
 */
export function addTarget(
  scope: Scope,
  filter: string | null,
  picked: string | null,
  projects: readonly Project[],
): string | null | undefined {
  if (scope === 'you') return null;
  return projectShown(scope, filter) ?? (projects.find(({ id }) => id === picked) ?? projects[0])?.id;
}

export function newTaskInput(title: string, start: TaskStart, projectId: string | null): NewTodo {
  return { title, ...start, ...(projectId && { projectId, visibility: 'project' }) };
}
