import { useTyped } from '#/ui/form';
import { useTask } from './taskContext';

/** The text of one box of a task. It is there again when the section around the box went or the task was left. */
export function useDraft(box: 'comment' | 'sub-task') {
  return useTyped(`task:${useTask().todo.id}:${box}`);
}

/**
 * The text of an answer to an agent. It belongs to what the agent said: below the agent's next question it
 * would stand ready to be sent, and answer something else.
 */
export function useReply(
  box: 'feedback' | 'planning answer' | 'planning wishes',
  said: string | null | undefined,
) {
  return useTyped(`task:${useTask().todo.id}:${box}:${(said ?? '').slice(0, ENOUGH)}`);
}

/** So many characters of what the agent said tell one question from the next. */
const ENOUGH = 100;
