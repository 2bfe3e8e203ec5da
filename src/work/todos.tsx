import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { useSourceValue } from '#/core/source';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useHeadStart } from '#/core/workspace/headStart';
import { createTodoStore, type TodoStore, type Todos } from './todoStore';

const TodosContext = createContext<TodoStore | null>(null);

/** Holds the to-dos of the workspace for everything below it. */
export function TodosProvider({ children }: { children: ReactNode }) {
  const workspace = useWorkspaceNow();
  const [store] = useState(() => createTodoStore(workspace().api, workspace().me.id));
  const begun = useHeadStart();
  useEffect(() => (begun ? store.start() : undefined), [store, begun]);
  return <TodosContext value={store}>{children}</TodosContext>;
}

/** For what follows the to-dos without being drawn again. */
export function useTodoStore(): TodoStore {
  const store = use(TodosContext);
  if (!store) throw new Error('To-dos need a TodosProvider.');
  return store;
}

/**
 * One part of all to-dos. The caller is drawn again only when that part changes:
 *
 *     const todo = useTodosValue(({ todos }) => todos.get(id));
 */
export function useTodosValue<T>(selector: (todos: Todos) => T): T {
  return useSourceValue(useTodoStore(), selector);
}
