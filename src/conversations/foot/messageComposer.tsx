/*
 * Wires the composer to one conversation or thread. Workspace state, the people who may be
 * mentioned, the agent that answers unasked, the slash commands and the scope of the draft go in
 * as props, and what the person does comes back through callbacks. A text to send has to pass a
 * check before it reaches `onSend`; a scheduled one goes to `schedule` without that check. A
 * closed conversation or an empty room id disables the composer, while being offline only pauses
 * it.
 */
import { Composer } from '#/composer/composer';
import { useSlashHost } from '#/composer/host/slashHost';
import { roomMentionPeople } from '#/composer/roomMentions';
import { type Mentionable, NO_FILE_STORAGE } from '#/composer/types';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { formatMoment } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { schedule } from '#/core/written/schedule';
import type { OutgoingText, PickedFile } from '#/core/written/types';
import { useToast } from '#/ui/toast';
import { useAskThenAdd } from '../bringing/askThenAdd';
import type { CommonSheet } from '../commonSheets';
import { useAnswers } from '../guidelines/answers';
import { useMentionables } from './mentionables';

interface MessageComposerProps {
  /** Empty while the conversation isn't known: then nothing can be written. */
  roomId: string;
  conversation: ConversationRecord | undefined;
  /** The thread's root; absent at a conversation's top level. */
  rootId?: string;
  /**
   * May still be undefined while `rootId` is set: the thread is known by its id before its first
   * message has arrived.
   */
  root?: MessageRecord;
  placeholder: string;
  /** Nothing can be written, and no draft is kept. */
  closed?: boolean;
  /** The agent of a private agent chat. */
  agent?: Mentionable;
  initialText?: string;
  initialPicked?: PickedFile[];
  mentionOpen?: boolean;
  onSend: (request: OutgoingText) => void;
  onTyping: (typing: boolean) => void;
  onSheet: (sheet: CommonSheet) => void;
  /** Opens the past conversations of an agent chat. */
  onResume?: () => void;
}

/** The composer of a conversation or a thread, with everything that it knows of its place. */
export function MessageComposer({
  roomId,
  conversation,
  rootId,
  root,
  placeholder,
  closed = false,
  agent,
  onSend,
  onSheet,
  onResume,
  ...composer
}: MessageComposerProps) {
  const today = useToday();
  const toast = useToast();
  const { api, rooms, offline, scope, capabilities, member } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    rooms: workspace.rooms,
    offline: workspace.connection === 'offline',
    scope: draftScope(workspace, roomId, rootId),
    capabilities: workspace.capabilities,
    member: workspace.member,
  }));
  const agentChat = conversation?.kind === 'agent';
  const everyone = roomMentionPeople({ member, capabilities }, agentChat ? undefined : conversation);
  // In an agent chat this leaves the list of agents empty, so that only people can be mentioned
  // beside the chat's own agent.
  const members = useMentionables(agentChat);
  // Who answers in a thread isn't known before its first message is.
  const answers = useAnswers(rootId && !root ? undefined : conversation, root);
  // A thread passes no callback, so the `bring` sheet can be opened from here only at the top
  // level.
  const { check, prompt } = useAskThenAdd(
    conversation,
    rootId ? undefined : (bringing) => onSheet({ kind: 'bring', ...bringing }),
  );

  const slash = useSlashHost({
    conversation: closed ? undefined : conversation,
    threadRootId: rootId ?? null,
    onResume,
  });

  // Resolves to false when the check turns the text down, and `onSend` isn't called then.
  // Undefined means that the text was passed on, not that the server has it.
  const send = async (request: OutgoingText) => {
    if (!(await check(request.body))) return false;
    onSend(request);
    return undefined;
  };

  // The time travels in UTC: 09:00 picked on a phone two hours ahead is sent as 07:00Z. A failure
  // is shown here and then thrown again, since the caller would otherwise take the promise for a
  // success.
  const sendLater = async (body: string, at: Date) => {
    let sendAt: string;
    try {
      ({ sendAt } = await schedule(api, { roomId, parentId: rootId, body, sendAt: at.toISOString() }));
    } catch (error) {
      toast.fail(error);
      throw error;
    }
    // Shows the time from the answer, not the one that was picked.
    toast.show(rootId ? 'Scheduled' : `Scheduled for ${formatMoment(sendAt, today)}`);
  };

  // The rest props are spread first, so the ones named after them win.
  return (
    <>
      <Composer
        {...composer}
        draftScope={closed ? null : scope}
        placeholder={offline ? 'Offline · sending is paused' : placeholder}
        disabled={closed || !roomId}
        paused={offline}
        members={members}
        everyone={everyone}
        chatAgent={agent}
        answers={answers}
        slash={slash}
        rooms={rooms}
        canAttach={capabilities.files || NO_FILE_STORAGE}
        maxBytes={capabilities.maxUploadBytes ?? null}
        onSend={send}
        onSchedule={closed ? undefined : sendLater}
        actions={{
          clip: (video) => onSheet({ kind: 'clip', video }),
          search: (query) => onSheet({ kind: 'search', query }),
        }}
      />
      {prompt}
    </>
  );
}
