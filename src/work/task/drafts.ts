import { useTyped } from '#/ui/form';
import { useTask } from './taskContext';

/** The text of one box of a task. It is there again when the section around the box went or the task was left. */
export function useDraft(box: 'comment' | 'sub-task' | 'feedback' | 'planning answer' | 'planning wishes') {
  return useTyped(`task:${useTask().todo.id}:${box}`);
}
