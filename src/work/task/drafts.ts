import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { useBusy } from '#/ui/busy';
import { useTask } from './taskContext';

/** What has been typed into the boxes of a task and isn't sent yet, by the name of the box. */
export interface Drafts {
  get(box: string): string;
  set(box: string, text: string): void;
  subscribe(this: void, listener: () => void): () => void;
}

export function createDrafts(): Drafts {
  const changes = createBus();
  const texts = new Map<string, string>();
  return {
    get: (box) => texts.get(box) ?? '',
    set(box, text) {
      texts.set(box, text);
      changes.emit();
    },
    subscribe: changes.subscribe,
  };
}

/**
 * The text of one box of a task's screen. It stays when the section around the box goes and comes back, as it does
 * when the task moves on, and leaves the box only once it was accepted:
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
  const { drafts } = useTask();
  const text = useSyncExternalStore(drafts.subscribe, () => drafts.get(box));
  const { busy, run } = useBusy();
  return {
    text,
    trimmed: text.trim(),
    change: (next: string) => drafts.set(box, next),
    busy,
    /** Does something with the trimmed text. What is typed meanwhile stays, and a failure is told in a toast. */
    send: (work: (text: string) => Promise<unknown>) =>
      run(async () => {
        const sent = drafts.get(box).trim();
        await work(sent);
        if (drafts.get(box).trim() === sent) drafts.set(box, '');
      }),
  };
}
