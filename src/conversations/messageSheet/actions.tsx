/*
 * Builds the first view of a message's sheet: quick reactions, a short preview, and a list of
 * entries for what can be done with the message. Actions works out a few facts up front, such as
 * the thread root, the text and the server's features, and messageAbilities turns message,
 * conversation and features into the flags that gate most entries. An entry then takes one of
 * three paths: it hands a step to `onStep`, it closes the sheet and navigates, or it runs a
 * request through `afterwards`. The pin, save, follow, to-do and delete entries bring their own
 * logic from the entries module.
 */
import { Text, View } from 'react-native';
import { useOptionalInbox } from '#/activity/inbox';
import { useFollowState } from '#/activity/threads/followState';
import { KnowledgeAction } from '#/content/messageActions/knowledgeAction';
import { RelayActions } from '#/content/messageActions/relayActions';
import { offersKnowledge } from '#/content/messageActions/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { useWorkspace, useWorkspaceValue } from '#/core/workspace/context';
import { messageAbilities } from '#/core/workspace/messages';
import { copyText } from '#/platform/clipboard';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { openScreen, openThread } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useTodosValue } from '#/work/todos';
import type { MessageSheetStep } from '../messageSheet';
import { shownAuthor } from '../messages/author';
import { DeleteAction, FollowAction, PinAction, SaveAction, TodoAction } from './entries';
import { QuickReactions } from './quickReactions';

interface ActionsProps {
  message: MessageRecord;
  conversation: ConversationRecord;
  inThread: boolean;
  /**
   * Receives 'emoji', 'edit' or 'share' from here. These entries don't call `close` themselves;
   * what a step shows is up to the owner of this callback.
   */
  onStep: (step: MessageSheetStep) => void;
}

/** Reactions, the message in short, and everything that this person may do with it here. */
export function Actions({ message, conversation, inThread, onStep }: ActionsProps) {
  const styles = useStyles();
  const workspace = useWorkspace();
  // May be missing. Saving, marking unread and following all call the inbox, so each of those
  // entries checks for it first.
  const inbox = useOptionalInbox();
  const create = useTodosValue((todos) => todos.create);
  const { close } = useSheet();
  const afterwards = useAfterwards();

  // A reply with parentId 'a' gives 'a', and a message without a parent gives its own id. Opening
  // and following a thread both need the root, not the reply that was pressed.
  const rootId = message.parentId ?? message.id;
  // A message that is neither a reply nor has replies belongs to no thread yet, so null is passed
  // instead of an id. Further down, `following` is compared with undefined and not tested for
  // truth, because false must still show the entry that offers to follow.
  const following = useFollowState(inbox, message.parentId || message.replyCount ? rootId : null)?.following;
  // Trimmed, but with its markdown kept, and this is what "Copy text" copies. A deleted, absent or
  // blank body becomes '', which also hides the share entry.
  const text = message.deleted ? '' : (message.body?.trim() ?? '');
  const author = workspace.member(message.authorMemberId);
  const agent = author?.kind === 'agent' && !message.standIn ? author : undefined;
  // An absent `canPost` counts as allowed; just an explicit false closes the conversation. This
  // gates the knowledge entry and the relay actions, while replying and editing go by `can`.
  const open = conversation.canPost !== false && !conversation.archivedAt && !message.deleted;
  /** On newer servers relays take part too, and the actions stand in another order. */
  const withRelays = serverHas(workspace, 'message-actions');
  // Null when the server can't delete messages. The value goes into messageAbilities and is tested
  // again beside DeleteAction, which needs a real number of minutes.
  const deleteMinutes = serverHas(workspace, 'message-delete')
    ? workspace.capabilities.messageDeleteMinutes
    : null;
  const can = messageAbilities(message, conversation, workspace.me.id, {
    inThread,
    canEdit: serverHas(workspace, 'message-edit'),
    deleteMinutes,
  });

  // PinAction stands in the list twice under opposite conditions on `withRelays`, so at most one
  // of them appears: before the knowledge entry on newer servers, after the follow entry on
  // others. Keep the two conditions opposite when moving either.
  return (
    <View style={styles.body}>
      {can.react && <QuickReactions messageId={message.id} onMore={() => onStep('emoji')} />}
      <Preview message={message} />
      <ActionList>
        {can.reply && (
          <Action
            icon="messages-square"
            label="Reply in thread"
            onPress={() => close(() => openThread(conversation.id, rootId))}
          />
        )}
        {can.edit && <Action icon="pencil" label="Edit message" onPress={() => onStep('edit')} />}
        {can.askAgent && (
          <Action
            icon="agent"
            tone="agent"
            label="Ask an agent about this"
            sub="Opens the thread with @ ready"
            onPress={() => close(() => openThread(conversation.id, rootId, { mention: true }))}
          />
        )}
        {can.personal && (
          <TodoAction message={message} label={withRelays ? 'Add task' : 'Add to to-dos'} create={create} />
        )}
        {can.personal && inbox && <SaveAction messageId={message.id} inbox={inbox} />}
        {can.pin && withRelays && <PinAction message={message} />}
        {withRelays &&
          open &&
          serverHas(workspace, 'knowledge') &&
          offersKnowledge(conversation, message) && (
            <KnowledgeAction message={message} conversation={conversation} />
          )}
        {can.personal && inbox && (
          <Action
            icon="mail"
            label="Mark unread"
            onPress={afterwards(() => inbox.markUnread(message.id), 'Marked unread')}
          />
        )}
        {can.personal && inbox && following !== undefined && (
          <FollowAction rootId={rootId} following={following} inbox={inbox} />
        )}
        {can.pin && !withRelays && <PinAction message={message} />}
        {can.copy && (
          <Action icon="copy" label="Copy text" onPress={afterwards(() => copyText(text), 'Copied')} />
        )}
        {conversation.kind === 'agent' && agent && text !== '' && (
          <Action icon="share" label="Share to a room…" onPress={() => onStep('share')} />
        )}
        {agent && (
          <Action
            icon="activity"
            label={`See what ${agent.displayName} did`}
            onPress={() => close(() => openScreen(`/agent/${agent.id}?tab=runs`))}
          />
        )}
        {can.delete && deleteMinutes && <DeleteAction message={message} minutes={deleteMinutes} />}
      </ActionList>
      {withRelays && open && <RelayActions message={message} conversation={conversation} />}
    </View>
  );
}

/** Which message this is about. */
function Preview({ message }: { message: MessageRecord }) {
  const today = useToday();
  const styles = useStyles();
  // Picks just the name. The false concerns the page address of a relay, which the preview doesn't
  // use.
  const author = useWorkspaceValue(({ member }) => shownAuthor(message, member, false).name);
  // Marks of markdown are taken out here, unlike in the copied text, so that the two lines hold
  // words. A deleted message keeps its author and time but shows no text.
  const text = message.deleted ? '' : plainText(message.body);
  return (
    <View style={styles.preview}>
      <Text numberOfLines={1} style={styles.author}>
        {author} · {formatTime(message.createdAt, today)}
      </Text>
      {text !== '' && (
        <Text numberOfLines={2} style={styles.text}>
          {text}
        </Text>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  body: { gap: 12, paddingBottom: 4 },
  preview: {
    gap: 3,
    paddingVertical: 11,
    paddingHorizontal: 14,
    borderRadius: 14,
    backgroundColor: c.surfaceSunken,
  },
  author: { ...type.meta, color: c.textFaint },
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, color: c.textBody },
}));
