import type { Todo } from '#/core/records/work';
import { compareNames } from '#/core/text/collation';

/** What the task could be linked with: open tasks first, then by name. */
export function linkable(todo: Todo, todos: ReadonlyMap<string, Todo>): Todo[] {
  const { id, parentId, dependsOn = [], blocking = [], related = [] } = todo;
  const linked = new Set([id, parentId, ...[...dependsOn, ...blocking, ...related].map((link) => link.id)]);
  return [...todos.values()]
    .filter((other) => !linked.has(other.id) && !other.suggestion && other.parentId !== id)
    .sort(
      (a, b) => Number(a.status === 'done') - Number(b.status === 'done') || compareNames(a.title, b.title),
    );
}
