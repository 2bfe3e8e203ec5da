/*
 * Opens a thread from the ids in the address and joins its parts: header, messages, composer and
 * sheets. `ThreadScreen` checks the ids and mounts `Thread`, which loads the messages through
 * `useThread` and takes the conversation from the root message once that is known. Sending, drafts
 * and reading place are tied to the root's id. An address may also name a reply; `useWayToRoot`
 * then moves the draft and rewrites the address, and the screen starts again on the real root with
 * that reply to be shown.
 */
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { safeId } from '#/core/server/ids';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { isWatching } from '#/core/workspace/rules';
import { draftScope } from '#/core/written/draftScope';
import { writtenAt } from '#/core/written/written';
import { useMarkInteractive } from '#/platform/observe';
import { ConnectionBanner } from '#/ui/connectionBanner';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { type CommonSheet, CommonSheets } from './commonSheets';
import { useConversationSearch } from './conversationSearch';
import { useFarewell } from './farewell';
import { useConversation } from './lookup';
import { useFlashId } from './messages/flash';
import { MessageList } from './messages/messageList';
import { useReadingPlace } from './readingPlace';
import { useSender } from './sending/sender';
import { ThreadShareSheet } from './thread/shareSheet';
import { ThreadFoot } from './thread/threadFoot';
import { ThreadHeader } from './thread/threadHeader';
import { useThread } from './thread/useThread';

type Parameters = Partial<Record<'id' | 'room' | 'message' | 'mention', string>>;

export function ThreadScreen() {
  const { id, room, message, mention } = useLocalSearchParams<Parameters>();
  const rootId = safeId(id);
  // Without a usable id there is nothing to load, so only a bar with a way back is drawn.
  if (!rootId) return <NavBar title="Thread" sub="Couldn't open it" onBack={goBack} />;
  // Keyed by the thread, so a change of id in the address mounts it anew. No open sheet or other
  // state carries over from the thread before.
  return (
    <Thread
      key={rootId}
      rootId={rootId}
      knownRoomId={safeId(room)}
      messageId={safeId(message)}
      mentionOpen={mention === '1'}
    />
  );
}

interface ThreadProps {
  rootId: string;
  /** The conversation, if the address names it. */
  knownRoomId: string | null;
  /** The message to show. */
  messageId: string | null;
  mentionOpen: boolean;
}

/** A message with its replies, and a composer that answers there. */
function Thread({ rootId, knownRoomId, messageId, mentionOpen }: ThreadProps) {
  const { messages, ...thread } = useThread(rootId);
  useWayToRoot(rootId, thread.root);
  // The root message knows its room for certain; until it has loaded, the address may name one.
  // Empty means that neither does yet.
  const roomId = thread.root?.roomId ?? knownRoomId ?? '';
  const conversation = useConversation(roomId);
  const { connection, retryNow } = useWorkspaceValue((workspace) => ({
    connection: workspace.connection,
    retryNow: workspace.retryNow,
  }));
  // Holds which sheet is open and for which message. The share sheet has its own flag below.
  const [sheet, setSheet] = useState<CommonSheet | null>(null);
  const [sharing, setSharing] = useState(false);
  const [flashId, setFlashId] = useFlashId(messageId);
  const sender = useSender(roomId, rootId);
  const markInteractive = useMarkInteractive();
  useReadingPlace(roomId, rootId);
  useConversationSearch(roomId || null);
  const wasShown = useFarewell(conversation);
  // The conversation was on screen and has gone, so nothing more is drawn. This return must stay
  // below all the hooks, which have to run on each render.
  if (!conversation && wasShown) return null;

  return (
    <View style={{ flex: 1 }}>
      <ThreadHeader
        {...thread}
        roomId={roomId}
        conversation={conversation}
        onShare={() => setSharing(true)}
      />
      <ConnectionBanner state={connection} onRetry={retryNow} />
      <MessageList
        conversationId={roomId}
        messages={messages}
        inRoom={false}
        threadRootId={rootId}
        // A thread that couldn't be loaded yet may still hold the message: we look for it later.
        flashId={thread.failed ? null : flashId}
        onFlashed={() => setFlashId(null)}
        pending={sender.pending}
        onLongPress={({ id }) => setSheet({ kind: 'message', messageId: id })}
        onAddReaction={
          isWatching(conversation)
            ? undefined
            : ({ id }) => setSheet({ kind: 'message', messageId: id, emoji: true })
        }
        onRetry={sender.retry}
        onDiscard={sender.discard}
        onShown={markInteractive}
      />
      <ThreadFoot
        roomId={roomId}
        conversation={conversation}
        rootId={rootId}
        root={thread.root}
        mentionOpen={mentionOpen}
        onSend={sender.send}
        onSheet={setSheet}
      />
      {sheet && (
        <CommonSheets
          sheet={sheet}
          roomId={roomId}
          conversation={conversation}
          messages={messages}
          rootId={rootId}
          onClose={() => setSheet(null)}
        />
      )}
      {sharing && <ThreadShareSheet rootId={rootId} roomId={roomId} onClose={() => setSharing(false)} />}
    </View>
  );
}

/** Whoever opens a thread by one of its replies is led on to the thread itself, at that reply. */
function useWayToRoot(id: string, found: MessageRecord | undefined) {
  const navigation = useNavigation<{ setParams: (parameters: Parameters) => void }>();
  const workspaceNow = useWorkspaceNow();
  // For a reply this is its parent, for a root its own id. Until the message is found it equals
  // `id`, so nothing happens yet. Opening reply r7 of thread m1 gives m1, and the address becomes
  // thread m1 with r7 as the message to show.
  const rootId = found?.parentId || found?.id || id;
  // An effect event, so it reads the current workspace and navigation without making the effect
  // below run again when they change.
  const goOn = useEffectEvent(() => {
    const draftAt = (thread: string) => writtenAt(draftScope(workspaceNow(), '', thread)).draft;
    // What the person typed before the thread had loaded goes along.
    draftAt(rootId).putBack(draftAt(id).now());
    // Cleared only after the text has been put back under the root; the other way round there
    // would be nothing left to move.
    draftAt(id).clear();
    navigation.setParams({ id: rootId, message: id });
  });
  useEffect(() => {
    if (rootId !== id) goOn();
  }, [rootId, id]);
}
