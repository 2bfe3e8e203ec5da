/*
 * Holds the sheet's entries that need more than a label and a handler. Each renders one Action
 * whose words follow the present state, such as saved, pinned or followed. Apart from deletion,
 * they wrap their request in `afterwards`, mostly together with the words that confirm it.
 * Deletion closes the sheet first and asks for confirmation before anything is sent.
 */
import type { InboxContext } from '#/activity/inbox';
import { seenBy } from '#/content/cards/rules';
import type { MessageRecord } from '#/core/records/messages';
import type { Todo } from '#/core/records/work';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { deleteTimeLeft, timeLeftLabel } from '#/core/workspace/messages';
import { askAlert } from '#/platform/alert';
import { useAfterwards } from '#/ui/afterwards';
import { Action } from '#/ui/controls/lists';
import { openTask } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { deletionWarning, todoTitle } from './wording';

interface TodoActionProps {
  message: MessageRecord;
  label: string;
  /**
   * Must resolve to the created to-do, because its id is needed for the "Open" button of the
   * toast.
   */
  create: (fields: { title: string; sourceMessageId: string }) => Promise<Todo>;
}

export function TodoAction({ message, label, create }: TodoActionProps) {
  const afterwards = useAfterwards();
  const toast = useToast();
  const add = async () => {
    const title = todoTitle(message.body);
    const todo = await create({ title, sourceMessageId: message.id });
    const open = { label: 'Open', onPress: () => openTask(todo.id) };
    // Just the toast is cut: a title of 120 characters is stored whole, and the toast quotes its
    // first 50.
    toast.show(`Added “${title.slice(0, 50)}”.${seenBy(todo)}`, { action: open });
  };
  // No confirming words are passed to `afterwards`, unlike in the other entries, because `add`
  // shows a toast of its own with a button in it.
  return <Action icon="list-todo" label={label} onPress={afterwards(add)} />;
}

export function SaveAction({ messageId, inbox }: { messageId: string; inbox: InboxContext }) {
  const afterwards = useAfterwards();
  // Whether the message is saved is read from the inbox at each render and not kept here, so the
  // entry can't drift from the inbox's own set.
  if (inbox.savedIds.has(messageId)) {
    return (
      <Action
        icon="bookmark-check"
        label="Remove from Saved"
        onPress={afterwards(() => inbox.unsave(messageId), 'Removed from Saved')}
      />
    );
  }
  return (
    <Action
      icon="bookmark"
      label="Save for later"
      sub="Find it in Activity › Saved"
      onPress={afterwards(() => inbox.save(messageId), 'Saved for later. Find it in Activity › Saved.')}
    />
  );
}

export function PinAction({ message: { id, pinned } }: { message: MessageRecord }) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const afterwards = useAfterwards();
  // The state comes from the message record, so the entry changes once a changed record arrives,
  // not when it is pressed.
  return pinned ? (
    <Action icon="pin-off" label="Unpin" onPress={afterwards(() => api.unpin(id), 'Unpinned')} />
  ) : (
    <Action icon="pin" label="Pin to this conversation" onPress={afterwards(() => api.pin(id), 'Pinned')} />
  );
}

interface FollowActionProps {
  rootId: string;
  following: boolean;
  inbox: InboxContext;
}

export function FollowAction({ rootId, following, inbox }: FollowActionProps) {
  const afterwards = useAfterwards();
  // Sends the opposite of the state that was rendered: an entry reading "Unfollow thread" has
  // `following` true and sends false. Both branches share this function and differ in their words.
  const follow = () => inbox.follow(rootId, { following: !following });
  return following ? (
    <Action
      icon="eye-off"
      label="Unfollow thread"
      sub="Its replies stay out of Activity"
      onPress={afterwards(follow, 'Unfollowed. Its replies stay out of Activity.')}
    />
  ) : (
    <Action
      icon="messages-square"
      label="Follow thread"
      sub="Its replies show in Activity › Threads"
      onPress={afterwards(follow, 'Following. Replies show in Activity › Threads.')}
    />
  );
}

/** `minutes` is for how long after it was sent a message can be deleted. */
export function DeleteAction({ message, minutes }: { message: MessageRecord; minutes: number }) {
  // Used for the time left in the line below the label, which is worked out anew at each render.
  const now = useNow();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { close } = useSheet();
  const toast = useToast();
  // The message leaves the screen when the server tells of the deletion.
  const remove = () => api.deleteMessage(message.id).catch((error) => toast.fail(error));
  // The request hangs on the "Delete" button alone, so cancelling sends nothing. By then the sheet
  // has been told to close, which is why a failure is shown as a toast.
  const ask = () =>
    askAlert({
      title: 'Delete this message?',
      message: deletionWarning(message),
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete', style: 'destructive', onPress: remove },
      ],
    });
  return (
    <Action
      icon="trash-2"
      tone="danger"
      label="Delete message"
      sub={`For everyone · ${timeLeftLabel(deleteTimeLeft(message, minutes, now.getTime()))}`}
      onPress={() => close(ask)}
    />
  );
}
