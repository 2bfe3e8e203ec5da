/*
 * Turns a message record into the props and slots of the general `Message` component. `MessageRow`
 * skips unchanged props and sets up the error boundary; `MessageOfRecord` asks the workspace for
 * names and the agent's state, then fills the slots with `Aside`, `Content`, the footer, reactions
 * and tickets. A deletion empties the aside and footer and puts its own line where attachments
 * would be. The text comes from `shownBody`, which leaves it out where a card stands for it.
 */
import { Fragment, memo } from 'react';
import { Text, View } from 'react-native';
import { postedForLabel } from '#/activity/asks/postedFor';
import { Blocks } from '#/content/blocks/blocks';
import { BotCard } from '#/content/cards/botCard';
import { isCompactCard } from '#/content/cards/rules';
import { MessageActionAnswers } from '#/content/messageActions/messageActionAnswers';
import { PollCard } from '#/content/polls/pollCard';
import type { MessageRecord } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { firstName, formatEdited, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { openViewer } from '#/files/viewerHandoff';
import { AppCard } from '#/integrations/appCard';
import { MeetingCard } from '#/meetings/meetingCard';
import { tapFeedback } from '#/platform/haptics';
import { Icon } from '#/ui/icon';
import { openComing, openScreen } from '#/ui/navigation';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { Attachments } from '../attachments/attachments';
import { AskLine } from './askLine';
import { shownAuthor } from './author';
import { Message } from './message';
import { MessageReactions } from './messageReactions';
import { RowBoundary } from './rowBoundary';
import { Tickets } from './tickets';
import { TodoMarker } from './todoMarker';

export interface MessageRowProps {
  message: MessageRecord;
  /** The message continues the one above, by the same author. */
  grouped: boolean;
  /** The main list of a room or a direct message. */
  inRoom: boolean;
  /** Shows the agent work that the message started. By default where `inRoom` is set. */
  withTickets?: boolean;
  /** Makes it stand out for a moment. */
  flash?: boolean;
  onLongPress: (message: MessageRecord) => void;
  /**
   * Gets the id of the thread's root, also when the row shows a reply.
   */
  onOpenThread?: (rootId: string) => void;
  onAddReaction?: (message: MessageRecord) => void;
}

/** A message of a conversation or thread. Its list draws all rows again, so it compares its own props. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  // The boundary has to be a parent of what may throw, as a React component can't catch errors of
  // its own rendering.
  return (
    <RowBoundary item={props.message}>
      <MessageOfRecord {...props} />
    </RowBoundary>
  );
});

function MessageOfRecord({
  message,
  grouped,
  inRoom,
  withTickets = inRoom,
  flash,
  onLongPress,
  onOpenThread,
  onAddReaction,
}: MessageRowProps) {
  // `author` keeps what remains after the three other fields are taken out, and goes to `Message`
  // as it is.
  const { profile, relay, standInFor, ...author } = useWorkspaceValue((workspace) =>
    shownAuthor(message, workspace.member, serverHas(workspace, 'relay-dms')),
  );
  // `writer` goes by the message's own `authorMemberId`, which differs from the shown author when
  // an agent answered for a person.
  const { working, writer, requester } = useWorkspaceValue(({ member, agentRunning }) => ({
    working: author.kind === 'agent' && Boolean(agentRunning(message.authorMemberId ?? '')),
    writer: firstName(member(message.authorMemberId)?.displayName),
    requester: firstName(member(message.postedFor?.requesterId)?.displayName),
  }));
  const today = useToday();
  const messageOwner = useMessageOwner(standInFor);
  const replies = useReplies(message, inRoom);
  // The default covers a record without a list; missing and empty ones alike leave the reactions
  // slot null.
  const { id, deleted, postedFor, reactions = [] } = message;

  // Lists give a row to one message after another. What holds a state of its own goes by the message's id, so
  // that the next message doesn't take it over.
  return (
    <Message
      author={author}
      time={formatTime(message.createdAt, today)}
      grouped={grouped}
      body={shownBody(message)}
      roomMention={message.roomMention}
      rooms={message.rooms}
      edited={message.editedAt ? formatEdited(message.editedAt, today) : false}
      observerNote={message.observerNote ? { first: writer } : undefined}
      bot={relay ? { kind: relay } : undefined}
      via={message.via ?? undefined}
      postedFor={postedFor ? postedForLabel(requester, postedFor.fromLabel) : undefined}
      command={message.command?.name}
      standIn={
        standInFor
          ? {
              first: firstName(author.name),
              awayNote: message.standIn?.kind === 'away_note',
              onMessageOwner: messageOwner,
            }
          : undefined
      }
      working={working}
      highlight={flash}
      foldKey={id}
      aside={deleted ? null : <Aside key={`aside ${id}`} message={message} />}
      attachments={deleted ? <DeletedLine /> : <Content key={`content ${id}`} message={message} />}
      footer={
        deleted ? null : (
          <Fragment key={`footer ${id}`}>
            <TodoMarker messageId={id} />
            <MessageActionAnswers message={message} />
          </Fragment>
        )
      }
      reactions={
        reactions.length > 0 ? (
          <MessageReactions
            key={`reactions ${id}`}
            message={message}
            reactions={reactions}
            onAdd={onAddReaction}
          />
        ) : null
      }
      replies={replies}
      actions={withTickets ? <Tickets rootId={id} /> : null}
      onOpenThread={onOpenThread && (() => onOpenThread(message.parentId ?? id))}
      onLongPress={() => {
        tapFeedback('medium');
        onLongPress(message);
      }}
      onPressAuthor={profile ? () => openScreen(profile) : undefined}
    />
  );
}

/** The text of a message; empty where a card says it all. */
function shownBody({
  body,
  deleted,
  taskCard,
  poll,
  scheduledHuddle,
  card,
  blocks,
  bot,
}: MessageRecord): string {
  // A standalone card replaces the text only when it is also compact, and blocks only when a bot
  // sent them and there is at least one. With `blocks: []` the length is 0, so the text stays.
  const cardOnly =
    taskCard ||
    poll ||
    scheduledHuddle ||
    (card?.standalone && isCompactCard(card)) ||
    (bot && blocks?.length);
  // The parts above may be objects, numbers or undefined, so they count by truthiness alone.
  return deleted || cardOnly ? '' : body;
}

/** Opens the direct message with a person; undefined for the user's own stand-in. */
function useMessageOwner(ownerId: string | undefined): (() => void) | undefined {
  const workspaceNow = useWorkspaceNow();
  const own = useWorkspaceValue(({ me }) => ownerId === me.id);
  const toast = useToast();
  // Comes after the hooks, since React needs them to run in the same order at each draw.
  if (!ownerId || own) return;
  return () => {
    // Read at the press and not while drawing, so the call goes through the workspace of that
    // moment. If opening fails, the toast reports it.
    const workspace = workspaceNow();
    openComing(workspace, workspace.api.openDm([ownerId])).catch(toast.fail);
  };
}

/**
 * Gives undefined outside the main list and for a count of 0 or less. Someone hidden or not found
 * keeps a place in `faces` with an empty name, so three author ids give three faces.
 */
function useReplies({ replyCount = 0, replyAuthorIds = [], lastReplyAt }: MessageRecord, inRoom: boolean) {
  const today = useToday();
  const repliers = useWorkspaceValue(({ member }) => replyAuthorIds.map((id) => member(id)));
  if (!inRoom || replyCount <= 0) return;
  return {
    count: replyCount,
    last: formatTime(lastReplyAt, today),
    faces: repliers.map((member) =>
      member && !member.hidden
        ? { name: member.displayName, handle: member.handle, kind: member.kind, photo: member.photoUrl }
        : { name: '' },
    ),
  };
}

/**
 * Only the first match is drawn, in this order: a message with both a poll and an `app` shows the
 * poll alone.
 */
function Aside({ message }: { message: MessageRecord }) {
  const { poll, scheduledHuddle, ask, app } = message;
  if (poll) return <PollCard message={message} poll={poll} />;
  if (scheduledHuddle) return <MeetingCard message={message} meeting={scheduledHuddle} />;
  if (ask) return <AskLine ask={ask} />;
  return app ? <AppCard message={message} /> : null;
}

/**
 * Blocks win over a card: with one block the card isn't drawn, with an empty list it is. Files
 * come below either, and the section also appears with no attachments left, since a `filesRemoved`
 * of 1 is enough.
 */
function Content({ message }: { message: MessageRecord }) {
  const { attachments = [], filesRemoved = 0, card, blocks, roomId } = message;
  // Without the server's feature this is undefined, and `Attachments` gets no function for loading
  // previews.
  const filePreview = useWorkspaceValue((workspace) =>
    serverHas(workspace, 'file-previews') ? workspace.api.filePreview : undefined,
  );
  return (
    <>
      {blocks?.length ? <Blocks message={message} /> : card && <BotCard card={card} />}
      {attachments.length > 0 || filesRemoved > 0 ? (
        <Attachments
          items={attachments}
          removed={filesRemoved}
          loadPreview={filePreview}
          onOpen={(file, items) => openViewer(items, file, { roomId })}
        />
      ) : null}
    </>
  );
}

/**
 * Takes the place of the attachments, as `shownBody` returns an empty text for a deletion.
 */
function DeletedLine() {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.deleted}>
      <Icon name="trash-2" size={13} color={c.textFaint} />
      <Text style={styles.deletedText}>Message deleted</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  deleted: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  deletedText: { ...type.meta, fontStyle: 'italic', color: c.textFaint },
}));
