import { useWorkspaceValue } from '#/core/workspace/context';
import { assigneesOf } from '../todoRules';
import { useTask } from './taskContext';

/** Who does the task, to be sent as it changes: with somebody among them who has left, the server refuses it. */
export function useDoers(): string[] {
  const { todo } = useTask();
  return useWorkspaceValue(({ member }) => assigneesOf(todo).filter((id) => member(id)));
}
