import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { useWorkspaceValue } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { useDraft as useText } from '#/core/written/useDraft';
import { writtenAt } from '#/core/written/written';
import { useToast } from '#/ui/toast';
import { useTask } from './taskContext';

/** The boxes whose text is on its way. Whoever leaves the task and comes back can't send it once more. */
const underWay = new Set<string>();
const changes = createBus();

/**
 * The text of one box of a task. The phone keeps it, also when the section around the box goes or the task is left,
 * and it leaves the box only once it was accepted:
 *
 *     const comment = useDraft('comment');
 *     <Input value={comment.text} onChangeText={comment.change} />
 *     <Button
 *       busy={comment.busy}
 *       disabled={!comment.trimmed}
 *       onPress={() => comment.send((body) => ops.detailed(api.commentTodo(todo.id, body)))}
 *     />
 */
export function useDraft(box: string) {
  const { id } = useTask().todo;
  const scope = useWorkspaceValue((workspace) => draftScope(workspace, `task:${id}:${box}`));
  const { draft } = writtenAt(scope);
  const { text } = useText(draft);
  const busy = useSyncExternalStore(changes.subscribe, () => underWay.has(scope));
  const toast = useToast();

  /** Does something with the trimmed text. What is typed meanwhile stays. Fails as the work does. */
  const handIn = async (work: (text: string) => Promise<unknown>) => {
    const sent = draft.now().text.trim();
    await work(sent);
    const now = draft.now().text;
    if (now.trim() === sent) draft.finish(now);
  };

  return {
    text,
    trimmed: text.trim(),
    change: draft.write,
    busy,
    handIn,
    /** The same for a button of its own: once at a time, and a failure is told in a toast. */
    async send(work: (text: string) => Promise<unknown>): Promise<void> {
      if (underWay.has(scope)) return;
      underWay.add(scope);
      changes.emit();
      await handIn(work).catch(toast.fail);
      underWay.delete(scope);
      changes.emit();
    },
  };
}
