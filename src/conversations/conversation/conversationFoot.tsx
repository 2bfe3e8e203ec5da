/*
 * Decides what stands below the messages: notes, who is typing, and then exactly one of an archive
 * bar, a watching bar or the composer. Typing state is fetched once at the top, because the
 * indicator shows its names while the composer reports through its callback. The remaining props
 * pass unchanged to Writing, which words the placeholder and closes the composer where the person
 * can't reply.
 */
import { ArchivedBar } from '#/account/archivedBar';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isAgentRoom, isWatching } from '#/core/workspace/rules';
import type { OutgoingText, PickedFile } from '#/core/written/types';
import { Foot } from '../foot/foot';
import { mentionOf } from '../foot/mentionables';
import { MessageComposer } from '../foot/messageComposer';
import { WatchingBar } from '../foot/watchingBar';
import { TypingIndicator, useConversationTyping } from '../typing/typing';
import type { ConversationSheet } from './conversationSheets';
import { AgentNote, ObserversLine } from './notes';

interface ConversationFootProps {
  conversation: ConversationRecord;
  agent: Member | undefined;
  /**
   * ConversationView sets this for a private agent chat whose agent is unknown or may not be used
   * by the person.
   */
  readOnly: boolean;
  /** An earlier conversation of an agent chat is being read. */
  inPast: boolean;
  draft?: string;
  sharedFile?: PickedFile[];
  onSend: (request: OutgoingText) => void;
  onSheet: (sheet: ConversationSheet) => void;
}

/** What is said under the messages, and what the person can write with. */
export function ConversationFoot({ conversation, agent, ...writing }: ConversationFootProps) {
  const typing = useConversationTyping(conversation.id, null);
  // Archived wins over watching, so an archived room shows its archive bar even to someone who
  // only watches it.
  return (
    <Foot>
      {conversation.kind === 'agent' && <AgentNote agent={agent} />}
      {isAgentRoom(conversation) && <ObserversLine conversation={conversation} />}
      <TypingIndicator names={typing.names} />
      {conversation.archivedAt ? (
        <ArchivedBar room={conversation} />
      ) : isWatching(conversation) ? (
        <WatchingBar room={conversation} />
      ) : (
        <Writing conversation={conversation} agent={agent} onTyping={typing.onTyping} {...writing} />
      )}
    </Foot>
  );
}

function Writing({
  conversation,
  agent,
  readOnly,
  inPast,
  draft,
  sharedFile,
  onSend,
  onTyping,
  onSheet,
}: ConversationFootProps & { onTyping: (typing: boolean) => void }) {
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  const chatAgent = useWorkspaceValue(({ agentOnline }) => agent && mentionOf(agent, agentOnline(agent.id)));

  // The first match wins: a read-only chat says so even while an earlier conversation is open,
  // since the person isn't offered to continue it there.
  const placeholder = () => {
    if (readOnly) return 'This chat is read-only';
    if (inPast) return 'Continue this conversation to reply in it';
    if (conversation.kind === 'agent') return `Ask ${agent?.displayName ?? 'it'} anything`;
    return conversation.kind === 'dm' ? `Message ${title}` : `Message #${conversation.name ?? ''}`;
  };

  // `onResume` opens the list of past conversations, by way of the same sheet state that the
  // composer's other sheets use.
  return (
    <MessageComposer
      roomId={conversation.id}
      conversation={conversation}
      placeholder={placeholder()}
      closed={readOnly || inPast}
      agent={chatAgent}
      initialText={draft}
      initialPicked={sharedFile}
      onSend={onSend}
      onTyping={onTyping}
      onSheet={onSheet}
      onResume={() => onSheet({ kind: 'past' })}
    />
  );
}
