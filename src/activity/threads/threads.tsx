/*
 * Lists followed threads as cards. A tap opens the thread at its first unread message, and a long
 * press keeps the thread in `pressed`, which shows its sheet until that is closed.
 */
import { useState } from 'react';
import type { FollowedThread } from '#/core/records/inbox';
import { openThread } from '#/ui/navigation';
import type { InboxContext } from '../inbox';
import { ActivityList } from '../lists/activityList';
import { useInboxList } from '../lists/inboxList';
import { ListEnd } from '../lists/listEnd';
import { ThreadCard } from './threadCard';
import { ThreadSheet } from './threadSheet';

/** The threads that the person follows, those with the newest replies first. */
export function Threads({ inbox }: { inbox: InboxContext }) {
  // The name of the list is ignored, as there is only one here. `before` is passed on to the API
  // to ask for a further part of the list.
  const list = useInboxList(inbox, 'threads', (_, before) => inbox.api.threads(before));
  const [pressed, setPressed] = useState<FollowedThread>();
  // A thread without a `firstUnreadId` opens with no message named: null is turned into undefined.
  return (
    <>
      <ActivityList
        data={list.items ?? []}
        keyExtractor={({ root }) => root.id}
        estimatedItemSize={170}
        renderItem={({ item: thread }) => (
          <ThreadCard
            thread={thread}
            onPress={() =>
              openThread(thread.root.roomId, thread.root.id, { message: thread.firstUnreadId ?? undefined })
            }
            onMore={() => setPressed(thread)}
          />
        )}
        ListFooterComponent={
          <ListEnd
            list={list}
            icon="messages-square"
            empty="No followed threads. Start one, reply in one, or choose Follow thread on a message."
          />
        }
      />
      {pressed && <ThreadSheet thread={pressed} inbox={inbox} onClose={() => setPressed(undefined)} />}
    </>
  );
}
