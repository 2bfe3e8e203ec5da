import { useRef } from 'react';
import type { TaskDetail } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isRefusal } from '#/core/workspace/retry';
import { SAME_TRY } from '../../todoStore';
import { useTask } from '../taskContext';

/** Posts a comment once, however many tries that takes. */
export function usePostComment(): (body: string) => Promise<void> {
  const { todo, detail, ops } = useTask();
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  /** What was sent without an answer, and the same said before: it may have arrived. */
  const unanswered = useRef<{ body: string; before: number; until: number }>(undefined);

  const saidIn = ({ events }: TaskDetail, body: string) =>
    events.filter((event) => event.kind === 'comment' && event.authorId === myId && event.body === body)
      .length;

  return async (body) => {
    const last = unanswered.current;
    const tried = last?.body === body && Date.now() < last.until ? last : undefined;
    if (tried && saidIn(await api.todoDetail(todo.id), body) > tried.before) {
      unanswered.current = undefined;
      return ops.refresh();
    }
    // What isn't known can't tell an older one from this: rather twice than never.
    const before = tried?.before ?? (detail ? saidIn(detail, body) : Number.POSITIVE_INFINITY);
    await ops.detailed(api.commentTodo(todo.id, body)).catch((error) => {
      unanswered.current = isRefusal(error) ? undefined : { body, before, until: Date.now() + SAME_TRY };
      throw error;
    });
    unanswered.current = undefined;
  };
}
