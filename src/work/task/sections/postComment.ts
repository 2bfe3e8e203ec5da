import { useWorkspaceValue } from '#/core/workspace/context';
import { createOnce } from '#/core/workspace/once';
import { useTask } from '../taskContext';

/** The text outlives the task's screen, and so must what was tried. */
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
