import type { FollowedThread } from '#/core/records/inbox';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { openThread } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import type { InboxContext } from '../inbox';

interface ThreadActionsProps {
  thread: FollowedThread;
  inbox: InboxContext;
}

export function ThreadSheet({ onClose, ...actions }: ThreadActionsProps & { onClose: () => void }) {
  return (
    <Sheet title="Thread" sub="Following" onClose={onClose}>
      <ThreadActions {...actions} />
    </Sheet>
  );
}

function ThreadActions({ thread: { root }, inbox }: ThreadActionsProps) {
  const { close } = useSheet();
  const afterwards = useAfterwards();
  return (
    <ActionList>
      <Action
        icon="arrow-right"
        label="Open the thread"
        onPress={() => close(() => openThread(root.roomId, root.id))}
      />
      <Action
        icon="eye-off"
        label="Unfollow"
        sub="Its replies stay out of Activity"
        onPress={afterwards(() => inbox.follow(root.id, { following: false }), 'Unfollowed')}
      />
      <Action
        icon="bell-off"
        label="Mute"
        sub="Only @mentions of you come through"
        onPress={afterwards(
          () => inbox.follow(root.id, { muted: true }),
          'Muted. Only @mentions of you come through.',
        )}
      />
    </ActionList>
  );
}
