import { useState } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { tomorrowAt } from '#/ui/dateSheet/moments';
import { Sheet, useSheet } from '#/ui/sheet';
import { useTask } from '../../task/taskContext';
import { useTodoStore } from '../../todos';

export function MoreSheet({ onClose }: { onClose: () => void }) {
  const { todo } = useTask();
  return (
    <Sheet title={todo.title} onClose={onClose}>
      <MoreActions />
    </Sheet>
  );
}

function MoreActions() {
  const { close } = useSheet();
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  const [armed, setArmed] = useState(false);

  const remind = () =>
    ops.act(
      () => api.snoozeTodo(todo.id, 'tomorrow', tomorrowAt(9).toISOString()),
      "I'll remind you tomorrow",
    );
  const remove = () =>
    ops.act(async () => {
      await store.current().remove(todo.id);
      ops.leave();
    }, 'Deleted');

  return (
    <ActionList>
      <Action icon="alarm-clock" label="Remind me tomorrow morning" onPress={() => close(remind)} />
      <Action
        icon={armed ? 'triangle-alert' : 'trash-2'}
        tone="danger"
        label={armed ? 'Tap again to delete it' : 'Delete to-do'}
        onPress={() => (armed ? close(remove) : setArmed(true))}
      />
    </ActionList>
  );
}
