import { Keyboard } from 'react-native';
import type { Loaded } from '#/core/loaded';
import type { TaskDetail, Todo } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { copyText } from '#/platform/clipboard';
import { useLeave } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { CALM } from '../taskNews';
import { useTodoStore } from '../todos';
import type { TaskOps, TaskSheet } from './taskContext';

export function useTaskOps(
  id: string,
  around: Loaded<TaskDetail>,
  openSheet: (sheet: TaskSheet) => void,
): TaskOps {
  const { reload, reloadWithin, show } = around;
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  const toast = useToast();
  const leave = useLeave();

  /** Stores the task as answered, unless something newer was heard of it while the answer was on its way. */
  const takeIn = (task: Todo) => {
    const { todos, upsert } = store.current();
    const held = todos.get(task.id);
    // Only a strictly newer copy is kept: an answer with the same time as the held one still
    // replaces it.
    if (held && held.updatedAt > task.updatedAt) return;
    upsert(task);
  };

  return {
    open(sheet) {
      // On a phone, a field below the sheet would keep the focus: what is typed then would go there, unsaved.
      Keyboard.dismiss();
      openSheet(sheet);
    },
    leave,
    refresh: reload,

    async act(work, done) {
      try {
        await work();
        if (done) toast.show(done);
      } catch (error) {
        toast.fail(error);
      }
    },

    async save(patch) {
      // A refused change throws here, so the reload is skipped and the caller hears of it, usually
      // through `act`.
      await store.current().update(id, patch);
      reloadWithin(CALM);
    },

    async change(call) {
      await store.current().upsert(call);
      reloadWithin(CALM);
    },

    async detailed(call) {
      // The store gets the task's part of the same promise that is awaited next, so one request
      // feeds both. The subtasks follow through `takeIn`, which can't overwrite newer ones.
      await store.current().upsert(call.then(({ todo }) => todo));
      const detail = await call;
      show(detail);
      detail.subtasks.forEach(takeIn);
      return detail;
    },

    async unblock(answer) {
      const task = await api.unblockTask(id, answer);
      // An answer without an id holds no task to store. The held one is dropped, and the screen is
      // left, as it would have nothing to show.
      if (task.id) {
        takeIn(task as Todo);
        reloadWithin(CALM);
        return;
      }
      store.current().drop(id);
      leave();
      toast.show("Answered. It isn't waiting on you any more.");
    },

    async copy(text) {
      try {
        await copyText(text);
        toast.show(`Copied ${text}`);
      } catch {
        toast.fail("It couldn't be copied here.");
      }
    },
  };
}
