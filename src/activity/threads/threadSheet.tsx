/*
 * Shows what can be done with one followed thread. `ThreadSheet` asks for the follow state and
 * hands it on as `muted`, which is undefined until the state is known. The subtitle and the choice
 * between Mute and Unmute wait for that, while opening and unfollowing are there at once.
 */
import type { FollowedThread } from '#/core/records/inbox';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { openThread } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import type { InboxContext } from '../inbox';
import { useFollowState } from './followState';

interface ThreadActionsProps {
  thread: FollowedThread;
  /** Only mentions come through. Absent until it is known. */
  muted: boolean | undefined;
  inbox: InboxContext;
}

export function ThreadSheet({
  onClose,
  ...actions
}: Omit<ThreadActionsProps, 'muted'> & { onClose: () => void }) {
  const state = useFollowState(actions.inbox, actions.thread.root.id);
  // An unknown state stays undefined, and a known one without `muted` becomes false, so 'not known
  // yet' is never taken for 'not muted'.
  const muted = state && state.muted === true;
  return (
    <Sheet title="Thread" sub={state && (muted ? 'Muted' : 'Following')} onClose={onClose}>
      <ThreadActions {...actions} muted={muted} />
    </Sheet>
  );
}

function ThreadActions({ thread: { root }, muted, inbox }: ThreadActionsProps) {
  // The step to the thread is handed to `close` rather than called beside it, which leaves it to
  // the sheet when that happens.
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
      {muted === undefined ? null : muted ? (
        <Action
          icon="bell"
          label="Unmute"
          sub="Its replies come through again"
          onPress={afterwards(() => inbox.follow(root.id, { following: true }), 'Unmuted')}
        />
      ) : (
        <Action
          icon="bell-off"
          label="Mute"
          sub="Only @mentions of you come through"
          onPress={afterwards(
            () => inbox.follow(root.id, { muted: true }),
            'Muted. Only @mentions of you come through.',
          )}
        />
      )}
    </ActionList>
  );
}
