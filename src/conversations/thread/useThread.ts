import { useEffect, useEffectEvent, useState } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { RETRY_DELAY } from '#/core/workspace/retry';
import { findConversation } from '../place/place';

interface Thread {
  root: MessageRecord | undefined;
  /** The root, then the replies; absent while they load. */
  messages: MessageRecord[] | undefined;
  replyCount: number;
  /** There is nothing to show, and none is on its way. */
  failed: boolean;
}

/** The thread of a message, loaded when its screen opens. The workspace keeps it current from then on. */
export function useThread(rootId: string): Thread {
  const [loaded, setLoaded] = useState<MessageRecord>();
  /** Loads that failed since the last answer. */
  const [failures, setFailures] = useState(0);
  const refused = failures > 0;
  const { held, replies, reachable, online, loadThread } = useWorkspaceValue((workspace) => ({
    held: workspace.state.roots.get(rootId) ?? workspace.findMessage(rootId),
    // Before its members are known, no text could tell whom it mentions.
    replies: workspace.state.ready ? workspace.state.replies.get(rootId) : undefined,
    reachable: Boolean(loaded && findConversation(workspace, loaded.roomId)),
    online: workspace.connection === 'online',
    loadThread: workspace.loadThread,
  }));

  const load = useEffectEvent(() => {
    loadThread(rootId).then(
      (root) => {
        setLoaded(root);
        setFailures(0);
      },
      () => setFailures((count) => count + 1),
    );
  });
  useEffect(() => load(), []);
  const loadAgain = useEffectEvent(() => refused && load());
  useEffect(() => {
    // Of threads that were never loaded the workspace doesn't know that they are open.
    if (online) loadAgain();
  }, [online]);
  useEffect(() => {
    if (failures === 0) return;
    const again = setTimeout(() => load(), RETRY_DELAY);
    return () => clearTimeout(again);
  }, [failures]);

  const root = held ?? loaded;
  const thread = { root, replyCount: replies?.length ?? root?.replyCount ?? 0 };
  if (held && replies) return { ...thread, messages: [held, ...replies], failed: false };
  if (loaded && !held) {
    // It went while it was open: deleted, or together with its conversation.
    return { ...thread, messages: reachable ? [deleted(loaded)] : [], failed: !reachable };
  }
  return { ...thread, messages: refused ? [] : undefined, failed: refused };
}

function deleted(message: MessageRecord): MessageRecord {
  return { ...message, deleted: true, reactions: [] };
}
