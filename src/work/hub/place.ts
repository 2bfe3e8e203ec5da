import { useEffect, useState } from 'react';
import type { Project } from '#/core/records/work';
import { readJson, writeJson } from '#/core/session/preferences';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { SharedList } from '#/core/workspace/shared';
import { projectOf, type Scope, scopeFrom } from '../rules/scope';

/** How the tasks of a team or a project are laid out. */
export type View = 'list' | 'board' | 'calendar';

export type Tab = 'tasks' | 'overview';

/** Where the hub stands. */
interface Place {
  scope: Scope;
  /** The listed project that is looked at from outside. */
  peek: string | null;
  /** The project that an address asked for, until it turns out to be one of the member's. */
  asked: string | null;
  tab: Tab;
  search: string;
}

const at = (scope: Scope): Place => ({ scope, peek: null, asked: null, tab: 'tasks', search: '' });

export type HubPlace = ReturnType<typeof usePlace>;

/** Which tasks the hub shows and how. The scope and the views are there again the next time. */
export function usePlace(start: Scope | null, projects: Pick<SharedList<Project[]>, 'value' | 'current'>) {
  const name = useWorkspaceValue(({ account, state }) => `work.${account.server}|${state.workspace.id}`);
  const [saved] = useState(() => readJson(name, { scope: 'you', team: 'list', project: 'list' }));
  const [views, setViews] = useState({ team: viewFrom(saved.team), project: viewFrom(saved.project) });
  const [place, setPlace] = useState<Place>(() => ({
    ...at(start ?? scopeFrom(saved.scope) ?? 'you'),
    asked: start && projectOf(start),
  }));
  const { scope, peek, asked } = place;
  useEffect(() => writeJson(name, { scope, ...views }), [name, scope, views]);

  const projectId = projectOf(scope);
  const isMine = (id: string) => projects.value?.some((project) => project.id === id && project.myRole);
  // A member who looks at a project from outside may be let in.
  if (peek && isMine(peek)) setPlace(at(`project:${peek}`));
  else if (asked && isMine(asked)) setPlace({ ...place, asked: null });
  // Only a current list counts: an older one lacks a project that the member has just been let into.
  else if (projects.current && projectId && !isMine(projectId)) setPlace({ ...at('you'), peek: asked });

  const kind = projectId ? 'project' : scope === 'team' ? 'team' : null;
  return {
    ...place,
    projectId,
    view: kind ? views[kind] : 'list',
    setView: (view: View) => kind && setViews({ ...views, [kind]: view }),
    goTo: (next: Scope) => setPlace(at(next)),
    peekAt: (peek: string) => setPlace((now) => ({ ...now, peek, search: '' })),
    setTab: (tab: Tab) => setPlace((now) => ({ ...now, tab })),
    setSearch: (search: string) => setPlace((now) => ({ ...now, search })),
  };
}

function viewFrom(stored: unknown): View {
  return stored === 'board' || stored === 'calendar' ? stored : 'list';
}
