import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { opensByKey } from '#/platform/control';
import { Gradient } from '#/platform/gradient';
import { Avatar } from '#/ui/controls/avatar';
import { RelayFace } from '#/ui/faces';
import { AgentMark } from '#/ui/glyphs';
import { Holding, LONG_PRESS_MS, Pressable, PressableText } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { palette, type } from '#/ui/tokens';
import { AuthorLine, EditedMark } from './authorLine';
import { Collapsible } from './collapsible';
import { isShort } from './folds';
import { ThreadLink, type ThreadLinkProps } from './threadLink';

export interface MessageAuthor {
  name: string;
  handle?: string;
  kind: 'human' | 'agent';
  photo?: string | null;
  statusEmoji?: string;
  /** No longer in the workspace. */
  former?: boolean;
}

export interface MessageProps {
  author: MessageAuthor;
  /** In words. */
  time: string;
  /** The message continues the one above, by the same author: no face and no author line. */
  grouped?: boolean;
  /** Markdown. */
  body: string;
  roomMention?: boolean;
  rooms?: { id: string; name: string }[];
  /** "Edited <day> at <time>", or true when nobody knows when. */
  edited?: string | boolean;
  /** The note of somebody who only watches the conversation. */
  observerNote?: { first: string };
  /** The relay or service that posted it. */
  bot?: { kind: string };
  /** The program it was sent with. */
  via?: string;
  postedFor?: string;
  /** The slash command that made it. */
  command?: string;
  /** An agent answered for the author, who is away. */
  standIn?: { first: string; awayNote: boolean; onMessageOwner?: () => void };
  /** The author is an agent at work. */
  working?: boolean;
  highlight?: boolean;
  /** By this key the phone remembers whether a long body is open. */
  foldKey?: string;
  /** Between the author line and the body. */
  aside?: ReactNode;
  attachments?: ReactNode;
  footer?: ReactNode;
  reactions?: ReactNode;
  actions?: ReactNode;
  replies?: Omit<ThreadLinkProps, 'onPress'>;
  onOpenThread?: () => void;
  onLongPress?: () => void;
  onPressAuthor?: () => void;
}

const PRESS_SHOWN_AFTER_MS = 120;

/** How one message looks. It knows nothing of records and of the server. */
export function Message(props: MessageProps) {
  const { author, grouped = false, highlight = false, onLongPress } = props;
  const { c } = useTheme();
  const styles = useStyles();
  const look = [styles.message, grouped && styles.grouped, highlight && styles.highlight];
  const glow = author.kind === 'agent' && !grouped && (
    <Gradient colours={[c.agentWash, `${c.surfaceRoom}00`]} at={[0, 0.75]} to="right" />
  );
  const content = (
    <Holding onHold={onLongPress}>
      <MessageContent {...props} />
    </Holding>
  );
  if (!onLongPress) {
    // On a phone a message that can be pressed would take every touch from what scrolls inside it.
    return (
      <View style={look}>
        {glow}
        {content}
      </View>
    );
  }
  return (
    <Pressable
      {...opensByKey(onLongPress)}
      // Counted from when the press shows.
      delayLongPress={LONG_PRESS_MS - PRESS_SHOWN_AFTER_MS}
      unstable_pressDelay={PRESS_SHOWN_AFTER_MS}
      onLongPress={onLongPress}
      style={({ pressed }) => [look, pressed && styles.held]}
    >
      {({ pressed }) => (
        <>
          {!pressed && glow}
          {content}
        </>
      )}
    </Pressable>
  );
}

function MessageContent(props: MessageProps) {
  const { grouped = false, edited, standIn, replies } = props;
  const styles = useStyles();
  return (
    <>
      <View style={styles.faceColumn}>{!grouped && <Face {...props} />}</View>
      <View style={styles.content}>
        {!grouped && <AuthorLine {...props} />}
        {props.aside}
        <Body {...props} />
        {grouped && edited ? <EditedMark label={edited} /> : null}
        {standIn && <StandInLine {...standIn} />}
        {props.attachments}
        {props.footer}
        {props.reactions}
        {replies && replies.count > 0 ? <ThreadLink {...replies} onPress={props.onOpenThread} /> : null}
        {props.actions}
      </View>
    </>
  );
}

function Body({ body, roomMention, rooms, foldKey }: MessageProps) {
  if (!body?.trim()) return null;
  const text = <Markdown text={body} roomMention={roomMention} rooms={rooms} />;
  return isShort(body) ? text : <Collapsible foldKey={foldKey}>{text}</Collapsible>;
}

function Face({ author, bot, standIn, working, onPressAuthor }: MessageProps) {
  const styles = useStyles();
  const face = (
    <>
      {bot ? (
        <RelayFace kind={bot.kind} size={32} />
      ) : (
        <Avatar
          name={author.name}
          handle={author.handle}
          kind={author.kind}
          photo={author.photo}
          working={working}
          size={32}
        />
      )}
      {standIn && (
        <View style={styles.standInMark}>
          <AgentMark size={10} color={palette.signal400} />
        </View>
      )}
    </>
  );
  if (!onPressAuthor) return <View>{face}</View>;
  return (
    <Pressable role="button" aria-label={`${author.name}'s profile`} hitSlop={4} onPress={onPressAuthor}>
      {face}
    </Pressable>
  );
}

function StandInLine({ first, awayNote, onMessageOwner }: NonNullable<MessageProps['standIn']>) {
  const styles = useStyles();
  return (
    <Text style={styles.standInLine}>
      {awayNote
        ? `${first}'s away note, posted by their stand-in.`
        : `${first}'s stand-in replied while they're away.`}
      {onMessageOwner && (
        <>
          {' '}
          <PressableText role="link" onPress={onMessageOwner} style={styles.standInLink}>
            Message {first} directly
          </PressableText>
        </>
      )}
    </Text>
  );
}

const useStyles = createStyles((c) => ({
  message: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingVertical: 7, cursor: 'auto' },
  grouped: { paddingVertical: 2 },
  highlight: { backgroundColor: c.warningSoft },
  held: { backgroundColor: c.surfaceHover },
  faceColumn: { width: 32 },
  standInMark: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 17,
    height: 17,
    borderRadius: 8.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.ink900,
  },
  content: { flex: 1, minWidth: 0, gap: 6 },
  standInLine: { ...type.meta, color: c.textMuted },
  standInLink: { textDecorationLine: 'underline' },
}));
