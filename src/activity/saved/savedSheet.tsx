/*
 * Offers what can be done with one saved message, and swaps that for a date picker when the person
 * wants a reminder. `SavedSheet` holds the switch between the two, and `SavedActions` picks the
 * actions that fit the item's state. Changes go through `inbox` by the message's id.
 */
import { useState } from 'react';
import type { SavedItem } from '#/core/records/inbox';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { Sheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import type { InboxContext } from '../inbox';
import { reminderPresets } from '../inboxRules';

interface SavedActionsProps {
  item: SavedItem;
  inbox: InboxContext;
  onRemind: () => void;
}

/**
 * `onRemind` is left out because the sheet supplies it, by turning to the picker.
 */
interface SavedSheetProps extends Omit<SavedActionsProps, 'onRemind'> {
  onClose: () => void;
}

/** What can be done with a saved message. Picking a reminder takes the place of the list. */
export function SavedSheet({ item, inbox, onClose }: SavedSheetProps) {
  const toast = useToast();
  const [picking, setPicking] = useState(false);
  const remind = async (at: Date) => {
    try {
      // Sent in UTC: 9:00 picked two hours ahead of UTC goes out as 07:00 with a `Z`.
      await inbox.updateSaved(item.message.id, { remindAt: at.toISOString() });
    } catch (error) {
      // The person is told here, and the error is thrown on so that the picker's `onPick` fails
      // too instead of seeming to have worked.
      toast.fail(error);
      throw error;
    }
  };
  // There is no way back to the actions from here, as nothing sets `picking` to false: closing the
  // picker closes it all.
  if (picking) {
    return (
      <DateTimeSheet
        title="Remind me"
        sub="A to-do on this message reminds you"
        presets={reminderPresets}
        action="Remind me"
        onPick={remind}
        onClose={onClose}
      />
    );
  }
  return (
    <Sheet onClose={onClose}>
      <SavedActions item={item} inbox={inbox} onRemind={() => setPicking(true)} />
    </Sheet>
  );
}

/**
 * A done item offers only the way back and removal, even if it still has a reminder. One that
 * isn't done can get a reminder, and can lose it when it has one.
 */
function SavedActions({ item: { message, doneAt, reminder }, inbox, onRemind }: SavedActionsProps) {
  const afterwards = useAfterwards();
  const { id } = message;
  return (
    <ActionList>
      {doneAt ? (
        <Action
          icon="undo-2"
          label="Move back to Saved"
          onPress={afterwards(() => inbox.updateSaved(id, { done: false }), 'Back in Saved')}
        />
      ) : (
        <Action
          icon="circle-check"
          label="Done"
          onPress={afterwards(() => inbox.updateSaved(id, { done: true }), 'Marked done')}
        />
      )}
      {!doneAt && <Action icon="alarm-clock" label="Remind me" onPress={onRemind} />}
      {!doneAt && reminder && (
        <Action
          icon="bell-off"
          label="No reminder"
          onPress={afterwards(() => inbox.updateSaved(id, { remindAt: null }), 'Reminder cleared')}
        />
      )}
      <Action
        icon="trash-2"
        tone="danger"
        label="Remove"
        onPress={afterwards(() => inbox.unsave(id), 'Removed from Saved')}
      />
    </ActionList>
  );
}
