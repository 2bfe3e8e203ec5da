import { useTyped } from '#/ui/form';
import { useTask } from './taskContext';

/** The text of one box of a task. It is there again when the section around the box went or the task was left. */
export function useDraft(box: 'comment' | 'sub-task') {
  return useTyped(`task:${useTask().todo.id}:${box}`);
}

/**
 * The same for what answers agents. It belongs to what they said: under their next question it would stand ready to
 * be sent, and answer something else.
 */
export function useReply(
  box: 'feedback' | 'planning answer' | 'planning wishes',
  said: string | null | undefined,
) {
  return useTyped(`task:${useTask().todo.id}:${box}:${(said ?? '').slice(0, ENOUGH)}`);
}

/** How much of what somebody said tells it from the next. */
const ENOUGH = 100;
