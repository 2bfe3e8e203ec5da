import type { ConversationUpdate } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { serverHas } from '#/core/server/features';
import type { Notice, WorkspaceContext } from './context';
import { isOtherChat } from './events';
import { asksOtherwise, type Loads } from './loads';
import { noticeOf, worthNotifying } from './notices';
import { findMessage, type WorkspaceState } from './state';
import { comesInSight, countsFor, isAt, isReading, mentionsReader, threadAlone } from './unread';

export interface Workplace {
  api: Api;
  loads: Loads;
  current: () => WorkspaceContext;
  notify: (notice: Notice) => void;
}

/** What events ask for besides their place in the state: lists to load anew, a read mark, a notice. */
export function createEffects({ loads, current, notify }: Workplace) {
  const { refresh, counts } = loads;

  function onMessage(message: MessageRecord, before: WorkspaceState, focused: boolean) {
    const { roomId, authorMemberId, parentId } = message;
    const { me } = current();
    const conversation = before.conversations.get(roomId);
    const reading = isReading(before, message, { focused });
    if (reading && authorMemberId !== me.id) counts.marks.send({ roomId, rootId: threadAlone(before) });
    else if (!reading && isAt(before, message)) counts.marks.expectNews();
    if (!conversation) {
      if (!before.archived.has(roomId)) refresh(loads.conversations);
      return;
    }
    if (isOtherChat(message) && before.messages.has(roomId))
      loads.messages.conversation(roomId).catch(() => {});
    if (!reading && countsFor(message, { meId: me.id })) {
      if (parentId) counts.marks.unsettle(roomId, parentId);
      counts.counted(roomId);
    }
    if (!focused) return;
    // In the conversation on screen only a mention that the person can't see deserves a notice. Replies in a
    // thread that isn't on screen are out of sight: they get notices as anywhere else.
    const unseen = !comesInSight(before, message) && mentionsReader(message, conversation, me.handle);
    const inHiddenThread = Boolean(parentId) && parentId !== before.activeThreadId;
    if (isAt(before, message) && !inHiddenThread && !unseen) return;
    const author = before.members.get(authorMemberId ?? '');
    const parent = parentId ? findMessage(before, parentId, roomId) : undefined;
    if (worthNotifying(message, conversation, me, author, parent)) {
      notify(noticeOf(message, conversation, author));
    }
  }

  /** If the event brings other counters than ours, the person has read or marked something elsewhere. */
  function onCounters({ id, unread }: ConversationUpdate, before: WorkspaceState) {
    if (unread !== undefined && unread !== before.conversations.get(id)?.unread) counts.marks.unsettle(id);
  }

  function onDeletion(
    { id, roomId, authorMemberId }: Pick<MessageRecord, 'id' | 'roomId' | 'authorMemberId'>,
    before: WorkspaceState,
  ) {
    const conversation = before.conversations.get(roomId);
    if (before.approvals.some(({ run }) => run.triggerMessageId === id)) refresh(loads.approvals);
    // Everybody in the conversation hears of the deletion, so their phones take turns to ask the server. The
    // author's doesn't wait for one.
    const people = authorMemberId === current().me.id ? 0 : conversation?.memberIds.length;
    if (before.latest.get(roomId)?.messageId === id) refresh(loads.latest, people);
    if (!conversation) return;
    // A pinned message takes its pin along, and only the server knows how many pins are left.
    const message = findMessage(before, id, roomId);
    if (message ? message.pinned : conversation.pinCount) counts.doubt(roomId, people);
    // We can't tell whether the deleted message was counted as unread: ask the server.
    else if (conversation.unread > 0 && (!message || serverHas(before.workspace, 'inbox')))
      counts.doubt(roomId, people);
    else counts.counted(roomId, people);
  }

  function onPin({ roomId, messageId }: { roomId: string; messageId: string }, before: WorkspaceState) {
    const people = before.conversations.get(roomId)?.memberIds.length;
    // The server may repeat this event: only the message as we held it shows that.
    if (findMessage(before, messageId, roomId)) counts.counted(roomId, people);
    else counts.doubt(roomId, people);
  }

  /** `before` is the state without the event; `focused` says whether the app is in the foreground. */
  return function follow(event: WorkspaceEvent, before: WorkspaceState, focused: boolean) {
    switch (event.type) {
      case 'message.created':
        return onMessage(event.message, before, focused);
      case 'message.updated':
        // A deleted message stays while it holds a thread together.
        if (event.message.deleted) onDeletion(event.message, before);
        else if (asksOtherwise(before.approvals, event.message)) refresh(loads.approvals);
        return;
      case 'message.deleted':
        return onDeletion({ ...event, id: event.messageId }, before);
      case 'pin.changed':
        return onPin(event, before);
      case 'conversation.updated':
        onCounters(event.conversation, before);
        if (before.conversations.has(event.conversation.id)) return;
        // New to the person, or restored: neither its newest message nor its counters are known.
        refresh(loads.latest);
        counts.doubt(event.conversation.id);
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
