import { useLoaded } from '#/core/loaded';
import type { WorkItem } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOnceKnown } from '#/core/workspace/onceKnown';
import { useProjectNews, useProjectStatuses } from '../projects/projectLists';
import { columnsFor } from '../rules/columns';
import { narrowing, projectOf, projectShown, type Scope, type Who } from '../rules/scope';
import { useTaskList } from '../taskList';
import { useYourWork } from '../yourWork';

/** What the team's tasks are narrowed to. */
export interface TeamFilter {
  needsMe: boolean;
  /** "" for every project. */
  projectId: string;
  who: Who | null;
}

export const WHOLE_TEAM: TeamFilter = { needsMe: false, projectId: '', who: null };

export type ScopeTasks = ReturnType<typeof useScopeTasks>;

/** The tasks of a scope as its search and filters leave them, and the columns they stand in. */
export function useScopeTasks(scope: Scope, search: string, team: TeamFilter) {
  const { list: yours } = useYourWork();
  const found = useTaskList(scope, {
    ...narrowing(scope, team.who, team.needsMe),
    q: search,
    searchOnly: scope === 'you',
  });
  // The member's own tasks are here already, and stay until a search in them is answered.
  const own = scope === 'you' && !found.items;
  const { items: listed, current } = own ? yours : found;
  const items = useOnceKnown(listed);
  const reload = async () => {
    await Promise.all([yours.reload(), found.reload()]);
  };

  const project = useProject(projectOf(scope));
  const inProject = projectShown(scope, team.projectId);
  const statuses = useProjectStatuses(scope === 'team' ? inProject : null);
  return {
    items: items && (scope === 'team' ? ofProject(items, team.projectId) : items),
    /** Whether the list is that of a search. The member's own tasks stay until the search is answered. */
    searching: search.trim() !== '' && !own,
    own,
    current,
    error: found.error ?? (own ? yours.error : undefined),
    reload,
    project,
    inProject,
    columns: columnsFor(project.value?.statuses ?? statuses),
  };
}

function ofProject(items: WorkItem[], projectId: string): WorkItem[] {
  return projectId ? items.filter(({ task }) => task.projectId === projectId) : items;
}

/** A project as its members see it; it has no value for others. */
function useProject(id: string | null) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { value, ...project } = useLoaded(id, api.project);
  useProjectNews(id, project.reload);
  return { ...project, value: value?.members && value };
}
