import { useEffect, useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isWatching } from '#/core/workspace/rules';
import type { PendingMessage } from '#/core/written/outgoing';
import { useMarkInteractive } from '#/platform/observe';
import { ConnectionBanner } from '#/ui/connectionBanner';
import { openThread } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { useFlashId } from '../messages/flash';
import { MessageList } from '../messages/messageList';
import { useReadingPlace } from '../readingPlace';
import { useSender } from '../sending/sender';
import { ConversationFoot } from './conversationFoot';
import { type ConversationSheet, ConversationSheets } from './conversationSheets';
import { Empty } from './empty';
import { Header } from './header';
import { OwnerAsks } from './notes';
import { PastBanner, usePastChat } from './pastChat';
import { useSharedFile } from './sharedFile';

interface ConversationViewProps {
  conversation: ConversationRecord;
  /** Goes into the composer, over a stored draft. */
  draft?: string;
  /** The message to show. */
  messageId: string | null;
  /** A file of the workspace to send. */
  sharedFileId: string | null;
}

/** One conversation: its messages between a header and what the person can write with. */
export function ConversationView({ conversation, draft, messageId, sharedFileId }: ConversationViewProps) {
  const { id, agentId } = conversation;
  const agentChat = conversation.kind === 'agent';
  const { connection, retryNow, loadConversation, loaded, agent, readOnly } = useWorkspaceValue(
    (workspace) => {
      const member = agentChat ? workspace.member(agentId) : undefined;
      return {
        connection: workspace.connection,
        retryNow: workspace.retryNow,
        loadConversation: workspace.loadConversation,
        loaded: workspace.state.messages.get(id),
        agent: member,
        readOnly: agentChat && !(member && workspace.canUseAgent(member)),
      };
    },
  );
  const [sheet, setSheet] = useState<ConversationSheet | null>(null);
  const [flashId, setFlashId] = useFlashId(messageId);
  const past = usePastChat(conversation);
  const inPast = past.view !== null;
  const sender = useSender(id, null);
  const sharedFile = useSharedFile(sharedFileId);
  const markInteractive = useMarkInteractive();
  const toast = useToast();

  useEffect(() => {
    // After a failure what is there stays: the cached messages, or the rows that say they load.
    loadConversation(id).catch(() => {});
  }, [id, loadConversation]);
  // This effect has to come second: once the conversation counts as on screen, loading it brings back all
  // pages that were read so far, however far up.
  useReadingPlace(id, null, inPast);

  const justCame = useFirstComposer(!inPast && !conversation.archivedAt && !isWatching(conversation));
  const messages = past.view ? past.view.messages : loaded;
  /** Each earlier conversation has a list and a composer of its own, and so has the live one. */
  const viewKey = past.view?.chat.id ?? 'live';

  const showElsewhere = async (message: MessageRecord) => {
    if (!agentChat) {
      const open = () => openThread(id, message.parentId ?? message.id, { message: message.id });
      toast.show('This message is further back.', {
        action: { label: 'Open', onPress: open },
        duration: 12_000,
      });
    } else if (await past.showHolding(message)) {
      setFlashId(message.id);
    }
  };

  return (
    <View style={{ flex: 1 }}>
      <Header conversation={conversation} agent={agent} onSheet={setSheet} />
      <ConnectionBanner state={connection} onRetry={retryNow} />
      {agent && <OwnerAsks agent={agent} />}
      {past.view && (
        <PastBanner
          chat={past.view.chat}
          onBack={past.close}
          onContinue={readOnly || past.view.chat.current ? undefined : past.goOn}
        />
      )}
      <MessageList
        key={viewKey}
        conversationId={id}
        messages={agentChat ? messages?.filter(isShownInChat) : messages}
        inRoom={!agentChat}
        tickets={!inPast}
        flashId={flashId}
        onFlashed={() => setFlashId(null)}
        onElsewhere={showElsewhere}
        pending={inPast ? NONE : sender.pending}
        empty={
          !inPast && (
            <Empty
              conversation={conversation}
              agent={agent}
              readOnly={readOnly}
              onSend={(body) => sender.sendFirst({ body, picked: [] })}
              onBring={() => setSheet({ kind: 'bring' })}
            />
          )
        }
        onLongPress={(message) => setSheet({ kind: 'message', messageId: message.id })}
        onAddReaction={
          isWatching(conversation)
            ? undefined
            : (message) => setSheet({ kind: 'message', messageId: message.id, emoji: true })
        }
        onOpenThread={agentChat ? undefined : (rootId) => openThread(id, rootId)}
        onRetry={sender.retry}
        onDiscard={sender.discard}
        onShown={markInteractive}
      />
      <ConversationFoot
        key={`foot ${viewKey}`}
        conversation={conversation}
        agent={agent}
        readOnly={readOnly}
        inPast={inPast}
        draft={justCame ? draft : undefined}
        sharedFile={justCame ? sharedFile : undefined}
        onSend={sender.send}
        onSheet={setSheet}
      />
      {sheet && (
        <ConversationSheets
          sheet={sheet}
          conversation={conversation}
          messages={messages}
          agent={agent}
          onSheet={setSheet}
          onFlash={setFlashId}
          onPast={past.pick}
        />
      )}
    </View>
  );
}

const NONE: PendingMessage[] = [];

/** In a private agent chat no line says that it began anew. */
function isShownInChat({ system }: MessageRecord): boolean {
  return system?.event !== 'chat_reset';
}

/**
 * Whether the screen still has its first composer. Only that one gets the text and the file from the address:
 * a later one would offer them again after they were sent.
 */
function useFirstComposer(shown: boolean): boolean {
  const [stage, setStage] = useState<'before' | 'first' | 'later'>('before');
  if (stage === 'before' && shown) setStage('first');
  if (stage === 'first' && !shown) setStage('later');
  return stage !== 'later';
}
