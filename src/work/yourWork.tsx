import { createContext, type ReactNode, use } from 'react';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useHeadStart } from '#/core/workspace/headStart';
import { movingCount, waitingCount } from './rules/needs';
import { type TaskList, useTaskList } from './taskList';
import { useTodosValue } from './todos';

interface YourWork {
  /** The member's own tasks. On servers without the newer work screens they are never loaded. */
  list: TaskList;
  /** How many things wait on the member. */
  needs: number;
  /** How many tasks are in progress. */
  moving: number;
}

const YourWorkContext = createContext<YourWork | null>(null);

/** Keeps the member's own task list for everything below it. */
export function YourWorkProvider({ children }: { children: ReactNode }) {
  const begun = useHeadStart();
  const newer = useWorkspaceValue((workspace) => serverHas(workspace, 'work-one'));
  const approvals = useWorkspaceValue(({ state }) => state.approvals);
  const needsYouCount = useTodosValue((todos) => todos.needsYouCount);
  const list = useTaskList('you', { off: !(newer && begun) });
  const needs = waitingCount(list.items, approvals, needsYouCount);
  const moving = movingCount(list.items ?? []);
  return <YourWorkContext value={{ list, needs, moving }}>{children}</YourWorkContext>;
}

export function useYourWork(): YourWork {
  const yourWork = use(YourWorkContext);
  if (!yourWork) throw new Error('useYourWork needs a YourWorkProvider.');
  return yourWork;
}
