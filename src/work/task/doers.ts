import { useWorkspaceValue } from '#/core/workspace/context';
import { assigneesOf } from '../todoRules';
import { useTask } from './taskContext';

/**
 * Who does the task, without people who have left the team: the server refuses a change that names one of
 * them.
 */
export function useDoers(): string[] {
  const { todo } = useTask();
  return useWorkspaceValue(({ member }) => assigneesOf(todo).filter((id) => member(id)));
}
