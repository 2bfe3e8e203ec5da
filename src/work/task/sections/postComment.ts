import { useWorkspaceValue } from '#/core/workspace/context';
import { createOnce } from '#/core/workspace/once';
import { useTask } from '../taskContext';

/**
 * Kept outside the screen, as the comment's text is: after a lost answer the person may leave and try again
 * later.
 */
const once = createOnce();

/** Posts a comment once, however many tries that takes. */
export function usePostComment(): (body: string) => Promise<unknown> {
  const { todo, detail, ops } = useTask();
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));

  return (body) =>
    once({
      asked: JSON.stringify([todo.id, body]),
      known: detail?.events,
      look: async () => {
        const { events } = await ops.detailed(api.todoDetail(todo.id));
        return events.filter(
          (event) => event.kind === 'comment' && event.authorId === myId && event.body === body,
        );
      },
      make: () => ops.detailed(api.commentTodo(todo.id, body)),
    });
}
