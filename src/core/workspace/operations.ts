/*
 * Turns what a screen asks for into dispatches to the store, requests to the server and calls to
 * the loads. A plain record is dispatched at once; a promise goes through `ask`, whose callback
 * also learns what happened while it was under way. Where read marks are involved, the dispatch
 * comes first and the mark is told after it. The socket is looked up at each call, and without one
 * the call does nothing.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { ON_ITS_WAY_MS } from '#/platform/onItsWay';
import type { WorkspaceContext } from './context';
import type { Loads } from './loads';
import type { EventConnection } from './socket';
import type { WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';

/** The part of the context that does something. */
export type Operations = Pick<
  WorkspaceContext,
  | 'retryNow'
  | 'setTyping'
  | 'setActiveConversation'
  | 'setFarUp'
  | 'markRead'
  | 'leaveUnread'
  | 'loadConversation'
  | 'loadOlder'
  | 'loadThread'
  | 'loadPins'
  | 'reload'
  | 'searchConversation'
  | 'refreshConversations'
  | 'loadApprovals'
  | 'approveRun'
  | 'loadPermissions'
  | 'send'
  | 'sendFiles'
  | 'showMessage'
  | 'upsertConversation'
  | 'openArchived'
  | 'upsertMember'
  | 'onNotice'
>;

export function createOperations(
  { ask, dispatch, parts, state }: WorkspaceStore,
  api: Api,
  loads: Loads,
  onNotice: WorkspaceContext['onNotice'],
  connection: () => EventConnection | null,
): Operations {
  const { marks } = loads.counts;
  const requestOf = (runId: string) => state().approvals.find(({ run }) => run.id === runId)?.text;

  /** Shows a sent message, unless an event has told of it meanwhile: that is newer. */
  const sent = (call: () => Promise<MessageRecord>) =>
    ask(null, call, (message, { since }) => {
      // If the message was deleted before the answer to its own posting came, dispatching that
      // answer would bring it back.
      if (since.some((action) => tellsOf(action, message.id))) return;
      dispatch({ type: 'message', message, unheard: parts().connection !== 'online' });
    });

  return {
    retryNow: () => connection()?.retryNow(),
    setTyping: (roomId, parentId, typing) => connection()?.setTyping(roomId, parentId, typing),
    setActiveConversation(id, threadId) {
      dispatch({ type: 'active', id, threadId });
      if (!id) return;
      marks.expectNews();
      loads.messages.catchUpSoon();
    },
    setFarUp(id, farUp) {
      // Without a change there is neither a dispatch nor a reason to read, so a scroll handler may
      // call this as often as it likes.
      if (state().farUp.has(id) === farUp) return;
      dispatch({ type: 'far-up', id, farUp });
      marks.readOnScreen();
    },
    markRead: (id) => marks.read(id),
    leaveUnread({ id, roomId, parentId }) {
      // A message at the top level has no parent and counts as its own root.
      dispatch({ type: 'left-unread', id: roomId, rootId: parentId ?? id });
      marks.takeBack(roomId);
    },
    loadConversation: loads.messages.conversation,
    loadOlder: loads.messages.older,
    loadThread: loads.messages.thread,
    loadPins: loads.messages.pins,
    async reload() {
      await loads.workspace();
    },
    searchConversation: loads.search,
    refreshConversations: () => loads.refresh(loads.conversations),
    loadApprovals: loads.approvals,
    // The default is worked out when the button is pressed, before the await below. It therefore
    // holds the text that was in the state then, not the one that the load brings.
    async approveRun(runId, read = requestOf(runId)) {
      // No event tells the agent's owner of an edit in a conversation that they aren't in.
      await loads.readApprovals();
      // Looked up again after the load. If `read` was "Count them" and this is "Delete them", the
      // run isn't approved.
      const request = requestOf(runId);
      // Of a request that isn't in the list any more, the server says what became of it.
      if (request !== undefined && request !== read) {
        // The new text comes right under the finger, and the second half of a double tap must not approve it. So the
        // button stays busy until that has passed.
        await new Promise<void>((resolve) => setTimeout(resolve, ON_ITS_WAY_MS));
        throw new Error('The request has changed. Read it again.');
      }
      await api.approveRun(runId);
    },
    loadPermissions: loads.permissions,
    send: (roomId, body, parentId) => sent(() => api.postMessage(roomId, body, parentId)),
    sendFiles(roomId, files, body, parentId = null, options = {}) {
      // With files, the options go along whole. Without any, `onProgress` and `clip` are dropped
      // and `abort` becomes an argument of its own.
      if (files.length > 0) return sent(() => api.uploadFiles(roomId, files, { ...options, body, parentId }));
      const { onProgress, abort, clip, ...extra } = options;
      return sent(() => api.postMessage(roomId, body, parentId, extra, abort));
    },
    async showMessage(message) {
      if ('then' in message) await sent(() => message);
      else dispatch({ type: 'message', message });
    },
    async upsertConversation(conversation) {
      // A record has no `then` and is dispatched as it is. The answer to a promise is dispatched
      // with `asked`, so that the state can weigh it against what came in between.
      if (!('then' in conversation)) return dispatch({ type: 'conversation', conversation });
      await ask(
        null,
        () => conversation,
        (answer, asked) => dispatch({ type: 'conversation', conversation: answer, asked }),
      );
    },
    openArchived: (conversation) => dispatch({ type: 'archived-open', conversation }),
    async upsertMember(member) {
      if (!('then' in member)) return dispatch({ type: 'member', member });
      await ask(
        null,
        () => member,
        (answer, asked) => dispatch({ type: 'member', member: answer, asked }),
      );
    },
    onNotice,
  };
}

/**
 * Only events count as news here, not the app's own actions. A deletion carries just the message's
 * id, the other two the whole message.
 */
function tellsOf(action: WorkspaceAction, messageId: string): boolean {
  if (action.type !== 'event') return false;
  const { event } = action;
  if (event.type === 'message.deleted') return event.messageId === messageId;
  return (
    (event.type === 'message.created' || event.type === 'message.updated') && event.message.id === messageId
  );
}
