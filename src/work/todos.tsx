import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { useSource, useSourceValue } from '#/core/source';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { createTodoStore, type TodoStore, type Todos } from './todoStore';

const TodosContext = createContext<TodoStore | null>(null);

/** Holds the to-dos of the workspace for everything below it. */
export function TodosProvider({ children }: { children: ReactNode }) {
  const workspace = useWorkspaceNow();
  const [store] = useState(() => createTodoStore(workspace().api, workspace().me.id));
  const connection = useWorkspaceValue((now) => now.connection);
  useEffect(() => store.start(), [store]);
  useEffect(() => store.connected(connection), [store, connection]);
  return <TodosContext value={store}>{children}</TodosContext>;
}

/** For what follows the to-dos without being drawn again. */
export function useTodoStore(): TodoStore {
  const store = use(TodosContext);
  if (!store) throw new Error('useTodos needs a TodosProvider.');
  return store;
}

/** All to-dos. Draws the caller again whenever any of them changes: rows of long lists take `useTodosValue`. */
export function useTodos(): Todos {
  return useSource(useTodoStore());
}

/**
 * One part of them. The caller is drawn again only when that part changes:
 *
 *     const todo = useTodosValue(({ todos }) => todos.get(id));
 */
export function useTodosValue<T>(selector: (todos: Todos) => T): T {
  return useSourceValue(useTodoStore(), selector);
}
