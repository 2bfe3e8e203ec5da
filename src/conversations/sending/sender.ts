import { useEffect, useLayoutEffect, useSyncExternalStore } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { PAGE_SIZE } from '#/core/workspace/state';
import { draftScope } from '#/core/written/draftScope';
import type { Way } from '#/core/written/outbox';
import type { PendingMessage } from '#/core/written/outgoing';
import type { OutgoingText } from '#/core/written/types';
import { writtenAt } from '#/core/written/written';
import { useUnfinished } from '#/platform/unfinished';
import { useToast } from '#/ui/toast';
import { conversationName, findConversation } from '../lookup';

/** Sends what is written in a conversation or, with a root, in a thread, and shows what is on its way. */
export function useSender(roomId: string, rootId: string | null) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const scope = useWorkspaceValue((workspace) => draftScope(workspace, roomId, rootId));
  const { outbox } = writtenAt(scope);
  const pending = useSyncExternalStore(outbox.subscribe, outbox.pending, outbox.pending);
  // If the app ends, only the text of a failed message is kept, not its files.
  useUnfinished(pending.some(({ status, fileNames }) => status === 'sending' || fileNames.length > 0));

  useEffect(() => {
    const way = wayTo(workspaceNow, roomId, rootId, (words, duration) => {
      toast.show(words, { icon: 'triangle-alert', duration });
    });
    return outbox.shown(way);
  }, [outbox, workspaceNow, toast, roomId, rootId]);

  const there = useWorkspaceValue((workspace) => messagesAt(workspace, roomId, rootId));
  // This happens before the screen is painted, so that no message shows twice: as sent, and on its way.
  useLayoutEffect(() => {
    outbox.arrived(ownMessages(workspaceNow(), there));
  }, [there, outbox, workspaceNow]);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type !== 'message.created') return;
        const { message } = event;
        if (message.roomId !== roomId || message.parentId !== rootId) return;
        const { showMessage } = workspaceNow();
        // A list that may lack newer messages doesn't add this one by itself.
        if (outbox.arrived(ownMessages(workspaceNow(), [message]))) showMessage(message);
      }),
    [outbox, workspaceNow, roomId, rootId],
  );

  return {
    pending,
    send: outbox.send,
    /** For the suggestions in an empty conversation: of several taps only the first one sends. */
    sendFirst: (request: OutgoingText) => {
      if (outbox.pending().length === 0) outbox.send(request);
    },
    retry: outbox.retry,
    discard: outbox.discard,
  };
}

function wayTo(
  workspaceNow: () => WorkspaceContext,
  roomId: string,
  rootId: string | null,
  tell: (words: string, duration?: number) => void,
): Way {
  const conversation = () => findConversation(workspaceNow(), roomId);
  let name = '';
  return {
    parentId: rootId,
    post(files, body, options) {
      const workspace = workspaceNow();
      name = conversationName(workspace, conversation());
      return workspace.sendFiles(roomId, files, body, rootId, options);
    },
    newest() {
      const workspace = workspaceNow();
      const known = [messagesAt(workspace, roomId, rootId).at(-1), workspace.state.latest.get(roomId)];
      const times = known.flatMap((message) => message?.createdAt ?? []);
      return times.sort().at(-1) ?? '';
    },
    async loadOwnSince(time) {
      const { api, loadConversation, loadThread } = workspaceNow();
      await (rootId ? loadThread(rootId) : loadConversation(roomId));
      let messages = messagesAt(workspaceNow(), roomId, rootId);
      // The server sends a thread whole, but of a conversation only the newest page.
      let older = !rootId && messages.length >= PAGE_SIZE;
      while (older && (messages[0]?.createdAt ?? '') > time) {
        const page = await api.messages(roomId, messages[0]?.createdAt);
        messages = [...page, ...messages];
        older = page.length >= PAGE_SIZE;
      }
      return ownMessages(workspaceNow(), messages);
    },
    tellReturned(unsent) {
      name = conversationName(workspaceNow(), conversation()) || name;
      // No box can take the text back if the conversation was archived, or isn't the person's any more.
      const hasBox = workspaceNow().state.conversations.has(roomId);
      const words = unsentWords(rootId && name ? `the thread in ${name}` : name, unsent, hasBox);
      // Nothing else ever tells of the lost files, and the app may still be starting.
      tell(words, unsent.some(({ fileNames }) => fileNames.length > 0) ? 12_000 : undefined);
    },
  };
}

const NONE: MessageRecord[] = [];

function messagesAt({ state }: WorkspaceContext, roomId: string, rootId: string | null): MessageRecord[] {
  return (rootId ? state.replies.get(rootId) : state.messages.get(roomId)) ?? NONE;
}

function ownMessages({ me }: WorkspaceContext, messages: MessageRecord[]): MessageRecord[] {
  return messages.filter(({ authorMemberId }) => authorMemberId === me.id);
}

function unsentWords(place: string, unsent: PendingMessage[], hasBox: boolean): string {
  const files = unsent.flatMap(({ fileNames }) => fileNames);
  const what = files.length > 0 ? `: ${files.join(', ')}` : '';
  const sentence = `Not sent${place && ` to ${place}`}${what}.`;
  return hasBox && unsent.some(({ body }) => body.trim())
    ? `${sentence} Your text is back in the box there.`
    : sentence;
}
