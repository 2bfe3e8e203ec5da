import { useEffect, useState, useSyncExternalStore } from 'react';
import { returnToDraft } from '#/composer/drafts';
import { onWorkspaceEvent } from '#/core/workspace/buses';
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
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type !== 'message.created') return;
        const { roomId, authorMemberId } = event.message;
        if (roomId === conversationId && authorMemberId === meId) queue.arrived(event.message);
      }),
    [queue, conversationId, meId],
  );

  return {
    pending,
    send: (request: SendRequest) => queue.send(request, place),
    retry: queue.retry,
    discard: queue.discard,
  };
}

function unsentWords(place: string, files: string[], withText: boolean): string {
  const what = files.length > 0 ? `: ${files.join(', ')}` : '';
  const sentence = `Not sent${place && ` to ${place}`}${what}.`;
  return withText ? `${sentence} Your text is back in the box there.` : sentence;
}
