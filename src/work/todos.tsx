import { createContext, type ReactNode, use } from 'react';
import type { Todo } from '#/core/records/work';

export interface TodosStore {
  list: Todo[];
  needsYouCount: number;
  dueCount: number;
  forMessage(messageId: string): Todo[];
  /** Absent for as long as to-dos can't be made here. */
  create?: (fields: { title: string; sourceMessageId?: string }) => Promise<Todo>;
}

const none: Todo[] = [];
const empty: TodosStore = { list: none, needsYouCount: 0, dueCount: 0, forMessage: () => none };

const Todos = createContext<TodosStore | null>(null);

export function TodosProvider({ children }: { children: ReactNode }) {
  return <Todos value={empty}>{children}</Todos>;
}

export function useTodos(): TodosStore {
  const store = use(Todos);
  if (!store) throw new Error('useTodos needs a TodosProvider.');
  return store;
}
