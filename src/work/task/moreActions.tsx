/*
 * Offers what a member can do with the opened task, and shares two of those actions, the reminder
 * and the removal, as a hook. The task, the member's access and the operations come from the task
 * context, so the sheet has to be drawn inside it. Each row hands its action to the sheet's close
 * function instead of calling it directly.
 */
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { Action, ActionList } from '#/ui/controls/lists';
import { tomorrowAt } from '#/ui/dateSheet/moments';
import { Sheet, useSheet } from '#/ui/sheet';
import { useTodoStore } from '../todos';
import { useDoers } from './doers';
import { useTask } from './taskContext';

export function MoreSheet({ onClose }: { onClose: () => void }) {
  const { todo } = useTask();
  return (
    <Sheet title={todo.title} onClose={onClose}>
      <MoreActions />
    </Sheet>
  );
}

/** What can be done with a task on any server. */
export function useMoreActions() {
  const { todo, ops } = useTask();
  const { id } = todo;
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  return {
    // The time is worked out on the press, so a screen left open past midnight still counts from
    // the current day.
    remind: () =>
      ops.act(
        () => ops.change(api.snoozeTodo(id, 'tomorrow', tomorrowAt(new Date(), 9).toISOString())),
        "I'll remind you tomorrow",
      ),
    remove: (done: string) =>
      ops.act(async () => {
        // Leaving waits for the removal: if that rejects, the member stays on the task.
        await store.current().remove(id);
        ops.leave();
      }, done),
  };
}

function MoreActions() {
  const { close } = useSheet();
  const { todo, access, ops } = useTask();
  const { ref, ownerId } = todo;
  const doers = useDoers();
  const { remind, remove } = useMoreActions();
  const { me, ownerName } = useWorkspaceValue(({ me, member }) => ({
    me,
    ownerName: member(ownerId)?.displayName ?? 'its owner',
  }));

  const handBack = () =>
    ops.act(async () => {
      // Takes only this member off: doers a, me and b are saved as a and b.
      await ops.save({ assigneeIds: doers.filter((one) => one !== me.id) });
      ops.leave();
    });
  const askToRemove = () =>
    askAlert({
      title: 'Delete this task?',
      message: "It can't be undone.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete task', style: 'destructive', onPress: () => remove('Task deleted') },
      ],
    });

  // An owner who is also assigned gets no row for handing back, as that would go to themselves.
  return (
    <ActionList>
      {ref && <Action icon="copy" label={`Copy ${ref}`} onPress={() => close(() => ops.copy(ref))} />}
      {(access.owner || access.assigned) && (
        <Action icon="alarm-clock" label="Remind me tomorrow morning" onPress={() => close(remind)} />
      )}
      {access.assigned && !access.owner && (
        <Action icon="undo-2" label={`Hand it back to ${ownerName}`} onPress={() => close(handBack)} />
      )}
      {access.owner && (
        <Action icon="trash-2" tone="danger" label="Delete task" onPress={() => close(askToRemove)} />
      )}
    </ActionList>
  );
}
