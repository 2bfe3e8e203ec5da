/*
 * Offers what can be done with one inbox item: open it, switch it between read and unread, and
 * save it or take it off the saved ones. ItemSheet keeps onClose for the sheet and passes the rest
 * on to ItemActions, which is rendered inside Sheet and gets close from useSheet.
 */
import type { InboxItem } from '#/core/records/inbox';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { Sheet, useSheet } from '#/ui/sheet';
import type { InboxContext } from '../inbox';

interface ItemActionsProps {
  item: InboxItem;
  inbox: InboxContext;
  onOpen: () => void;
}

export function ItemSheet({ onClose, ...actions }: ItemActionsProps & { onClose: () => void }) {
  return (
    <Sheet onClose={onClose}>
      <ItemActions {...actions} />
    </Sheet>
  );
}

/**
 * Open hands onOpen to close instead of calling it directly. An item counts as saved by its own
 * flag or by savedIds, so either one is enough to offer the removal.
 */
function ItemActions({ item: { message, unread, saved }, inbox, onOpen }: ItemActionsProps) {
  const { close } = useSheet();
  const afterwards = useAfterwards();
  const { id } = message;
  return (
    <ActionList>
      <Action icon="arrow-right" label="Open" onPress={() => close(onOpen)} />
      {unread ? (
        <Action
          icon="circle-check"
          label="Mark read"
          onPress={afterwards(() => inbox.markRead([id]), 'Marked read')}
        />
      ) : (
        <Action
          icon="mail"
          label="Mark unread"
          onPress={afterwards(() => inbox.markUnread(id), 'Marked unread')}
        />
      )}
      {saved || inbox.savedIds.has(id) ? (
        <Action
          icon="bookmark-check"
          label="Remove from Saved"
          onPress={afterwards(() => inbox.unsave(id), 'Removed from Saved')}
        />
      ) : (
        <Action
          icon="bookmark"
          label="Save for later"
          onPress={afterwards(() => inbox.save(id), 'Saved for later')}
        />
      )}
    </ActionList>
  );
}
