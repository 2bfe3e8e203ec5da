import { useLoaded } from '#/core/loaded';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findConversation } from '../lookup';

interface Thread {
  root: MessageRecord | undefined;
  /** The root, then the replies; absent while they load. */
  messages: MessageRecord[] | undefined;
  replyCount: number;
  /** There is nothing to show, and nothing is being loaded. */
  failed: boolean;
}

/** The thread of a message, loaded when its screen opens. The workspace keeps it current from then on. */
export function useThread(rootId: string): Thread {
  const loadThread = useWorkspaceValue((workspace) => workspace.loadThread);
  const { value: loaded, error } = useLoaded(rootId, loadThread);
  const failed = error !== undefined;
  const { held, replies, reachable } = useWorkspaceValue((workspace) => ({
    held: workspace.state.roots.get(rootId) ?? workspace.findMessage(rootId),
    // The replies wait for the workspace's members: without them, a mention can't be told from other text.
    replies: workspace.state.ready ? workspace.state.replies.get(rootId) : undefined,
    reachable: Boolean(loaded && findConversation(workspace, loaded.roomId)),
  }));

  const root = held ?? loaded;
  const thread = { root, replyCount: replies?.length ?? root?.replyCount ?? 0 };
  if (held && replies) return { ...thread, messages: [held, ...replies], failed: false };
  if (loaded?.id === rootId && !held) {
    // The thread was lost while it was open: its message was deleted, or its conversation has gone.
    return { ...thread, messages: reachable ? [deleted(loaded)] : [], failed: !reachable };
  }
  return { ...thread, messages: failed ? [] : undefined, failed };
}

function deleted(message: MessageRecord): MessageRecord {
  return { ...message, deleted: true, reactions: [] };
}
