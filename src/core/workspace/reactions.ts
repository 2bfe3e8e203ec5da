import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { Notice, WorkspaceContext } from './context';
import type { Loads } from './loads';
import { noticeOf, worthNotifying } from './notices';
import { findMessage, type WorkspaceState } from './state';

export interface Workplace {
  api: Api;
  loads: Loads;
  current: () => WorkspaceContext;
  notify: (notice: Notice) => void;
}

/** What events ask for besides their place in the state: lists to load anew, a read mark, a notice. */
export function createReactions({ api, loads, current, notify }: Workplace) {
  const { refresh } = loads;

  function onMessage(message: MessageRecord, before: WorkspaceState, focused: boolean) {
    const { roomId, authorMemberId, parentId, system } = message;
    const { me } = current();
    const conversation = before.conversations.get(roomId);
    if (!conversation) {
      if (!before.archived.has(roomId)) refresh(loads.conversations);
      return;
    }
    const turned = system?.event === 'chat_reset' || system?.event === 'chat_switch';
    if (turned && before.messages.has(roomId)) loads.conversation(roomId).catch(() => {});
    if (!focused) return;
    if (before.activeConversationId === roomId) {
      if (authorMemberId !== me.id) api.markRead(roomId).catch(() => {});
      return;
    }
    const author = before.members.get(authorMemberId ?? '');
    const parent = parentId ? findMessage(before, parentId) : undefined;
    if (worthNotifying(message, conversation, me, author, parent)) {
      notify(noticeOf(message, conversation, author));
    }
  }

  function onDeletion(messageId: string, roomId: string, before: WorkspaceState) {
    if (before.latest.get(roomId)?.messageId === messageId) refresh(loads.latest);
    // Its pin goes with it, and only the server knows how many are left.
    const message = findMessage(before, messageId);
    const pinned = message ? message.pinned : before.conversations.get(roomId)?.pinCount;
    if (pinned) refresh(loads.conversations);
  }

  /** `before` is the state without the event; `focused` says whether the app is in the foreground. */
  return function react(event: WorkspaceEvent, before: WorkspaceState, focused: boolean) {
    switch (event.type) {
      case 'message.created':
        return onMessage(event.message, before, focused);
      case 'message.updated':
        // A deleted message stays while it holds a thread together.
        if (event.message.deleted) onDeletion(event.message.id, event.message.roomId, before);
        return;
      case 'message.deleted':
        return onDeletion(event.messageId, event.roomId, before);
      case 'conversation.updated':
        // New to the person, or restored: its newest message isn't known.
        if (!before.conversations.has(event.conversation.id)) refresh(loads.latest);
        return;
      case 'approvals.changed':
        return refresh(loads.approvals);
      case 'interrupted.changed':
        return refresh(loads.interrupted);
      case 'knowledge.held':
        return refresh(loads.held);
      case 'permissions.changed':
        return refresh(loads.permissions);
    }
  };
}
