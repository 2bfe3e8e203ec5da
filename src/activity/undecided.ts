import { memoized } from '#/core/memoized';
import type { PermissionRequest } from '#/core/records/runs';
import type { Todo } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { WorkspaceState } from '#/core/workspace/state';
import { needsYou } from '#/work/todoRules';
import { useTodosValue } from '#/work/todos';

/** What agents ask to be allowed, as long as nobody has decided it. */
export function undecidedPermissions({
  permissions,
}: Pick<WorkspaceState, 'permissions'>): PermissionRequest[] {
  return permissions.filter(({ status }) => status === 'pending');
}

/** The to-dos that go on only with the person. */
export function useUndecidedTodos(): Todo[] {
  const meId = useWorkspaceValue(({ me }) => me.id);
  return useTodosValue(({ list }) => undecidedOf(list, meId));
}

/** The badge needs this list after every event, and there may be thousands of to-dos. */
const undecidedOf = memoized((list: Todo[], meId: string) => list.filter((todo) => needsYou(todo, meId)));
