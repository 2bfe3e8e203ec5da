/*
 * Offers two actions on the current to-do, a reminder for tomorrow morning and deletion, in a
 * sheet titled with the to-do's own title. Both are passed to the sheet's close function.
 */
import { Action, ActionList } from '#/ui/controls/lists';
import { useSecondTap } from '#/ui/secondTap';
import { Sheet, useSheet } from '#/ui/sheet';
import { useMoreActions } from '../../task/moreActions';
import { useTask } from '../../task/taskContext';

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
  const { remind, remove } = useMoreActions();
  // The first tap arms the row, which changes its icon and label, and the second one closes the
  // sheet and deletes.
  const { armed, press } = useSecondTap(() => close(() => remove('Deleted')));
  return (
    <ActionList>
      <Action icon="alarm-clock" label="Remind me tomorrow morning" onPress={() => close(remind)} />
      <Action
        icon={armed ? 'triangle-alert' : 'trash-2'}
        tone="danger"
        label={armed ? 'Tap again to delete it' : 'Delete to-do'}
        onPress={press}
      />
    </ActionList>
  );
}
