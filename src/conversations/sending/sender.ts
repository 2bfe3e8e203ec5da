import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { returnToDraft } from '#/composer/drafts';
import { keepUnsent, takeLeftBehind } from '#/composer/unsent';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { draftScope, findConversation, placeName } from '../place/place';
import { createQueue, type Destination, fileNamesOf, type SendRequest } from './queue';

export type { SendRequest } from './queue';

interface Place extends Destination {
  name: string;
  draft: string;
}

/** Sends what is written in a conversation or, with a root, in a thread, and shows what is on its way. */
export function useSender(conversationId: string, parentId: string | null) {
  const toast = useToast();
  const sendFiles = useWorkspaceValue((workspace) => workspace.sendFiles);
  const place = useWorkspaceValue((workspace) => {
    const name = placeName(workspace, findConversation(workspace, conversationId));
    return {
      roomId: conversationId,
      parentId,
      name: parentId && name ? `the thread in ${name}` : name,
      draft: draftScope(workspace, conversationId, parentId),
    };
  });

  const [queue] = useState(() =>
    createQueue<Place>({
      sendFiles,
      keep: ({ draft }, text, after) => keepUnsent(draft, { text, after }),
      giveBack({ name, draft }, unsent) {
        const texts = unsent.map(({ body }) => body).filter((body) => body.trim());
        for (const text of texts) returnToDraft(draft, text);
        toast.show(unsentWords(name, unsent.flatMap(fileNamesOf), texts.length > 0));
      },
    }),
  );
  const pending = useSyncExternalStore(queue.subscribe, queue.pending, queue.pending);
  useEffect(() => queue.shown(), [queue]);

  const meId = useWorkspaceValue((workspace) => workspace.me.id);
  /** The messages there, once the server has told of them: the cached ones may be old. */
  const there = useWorkspaceValue(({ state }) => {
    if (parentId) return state.replies.get(parentId);
    return state.complete.has(conversationId) ? state.messages.get(conversationId) : undefined;
  });
  const own = there?.filter(({ authorMemberId }) => authorMemberId === meId);
  // Before it is painted: no message stands there twice.
  useLayoutEffect(() => own && queue.arrived(own), [own, queue]);
  useEffect(() => {
    if (!own) return;
    for (const { text, after } of takeLeftBehind(place.draft)) {
      const arrived = after !== undefined && own.some((m) => m.body === text && m.createdAt > after);
      if (!arrived) returnToDraft(place.draft, text);
    }
  }, [own, place.draft]);

  return {
    pending,
    send: (request: SendRequest) => queue.send(request, place, there && (there.at(-1)?.createdAt ?? '')),
    retry: queue.retry,
    discard: queue.discard,
  };
}

function unsentWords(place: string, files: string[], withText: boolean): string {
  const what = files.length > 0 ? `: ${files.join(', ')}` : '';
  const sentence = `Not sent${place && ` to ${place}`}${what}.`;
  return withText ? `${sentence} Your text is back in the box there.` : sentence;
}
