/*
 * Draws a followed thread as one pressable card, from its place and last reply down to the number
 * of replies. `ThreadCard` works out the place, the author and the news once and uses them both
 * for what is seen and for the spoken label. Each reply is a component of its own because its
 * author comes from a hook, which can't be called in a loop of varying length.
 */
import { Text, View } from 'react-native';
import type { FollowedThread } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import { firstName, formatTime, plural, shorten } from '#/core/text/format';
import { useToday } from '#/core/today';
import { itemText } from '#/core/workspace/messages';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { useAuthor } from '../messages/author';
import { usePlace } from '../messages/place';

interface ThreadCardProps {
  thread: FollowedThread;
  onPress: () => void;
  onMore: () => void;
}

/** A thread with how it began and its newest replies. */
export function ThreadCard({ thread, onPress, onMore }: ThreadCardProps) {
  const styles = useStyles();
  const today = useToday();
  // `replies` are drawn as they come, while the number below them is `replyCount`: two replies may
  // stand above a count of 12.
  const { root, where, unread, lastReplyAt, replies, replyCount } = thread;
  const place = usePlace(root, where);
  // An author without a name is 'Someone', on the card and in its label.
  const author = useAuthor(root).name ?? 'Someone';
  const beginning = itemText(root);
  // Empty when nothing is unread, and that alone leaves out the pill, the stronger border and the
  // end of the label: 3 gives '3 new', 0 gives ''.
  const news = unread > 0 ? `${unread} new` : '';
  // The label is spoken in place of the card's texts, for example 'Thread in Design, Ana: Hello, 2
  // new'. Empty parts are filtered out, so no comma is left at the end without news. For a place
  // without a text the label says `where`, and the card 'a conversation'.
  return (
    <Pressable
      role="button"
      aria-label={[`Thread in ${place.text || where}`, `${author}: ${shorten(beginning, 200)}`, news]
        .filter(Boolean)
        .join(', ')}
      onPress={onPress}
      onLongPress={onMore}
      style={({ pressed }) => [styles.card, news !== '' && styles.withNews, pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.place}>
          {place.locked && '🔒 '}
          {place.text || 'a conversation'}
        </Text>
        {news !== '' && (
          <View style={styles.pill}>
            <Text style={styles.pillText}>{news}</Text>
          </View>
        )}
        <Text style={styles.time}>{formatTime(lastReplyAt, today)}</Text>
      </View>
      <Text numberOfLines={2} style={styles.root}>
        <Text style={styles.rootAuthor}>{author}</Text> {beginning}
      </Text>
      {replies.length > 0 && (
        <View style={styles.replies}>
          {replies.map((reply) => (
            <Reply key={reply.id} reply={reply} />
          ))}
        </View>
      )}
      <Text style={styles.count}>{plural(replyCount, 'reply', 'replies')}</Text>
    </Pressable>
  );
}

function Reply({ reply }: { reply: MessageRecord }) {
  const styles = useStyles();
  const { name } = useAuthor(reply);
  return (
    <Text numberOfLines={2} style={styles.reply}>
      <Text style={styles.replyAuthor}>{firstName(name)}</Text> {itemText(reply)}
    </Text>
  );
}

/**
 * `withNews` changes only the border and `pressed` only the background, so a card with news keeps
 * its strong border under the finger.
 */
const useStyles = createStyles((c) => ({
  card: {
    gap: 8,
    marginTop: 10,
    marginHorizontal: 16,
    paddingVertical: 13,
    paddingHorizontal: 15,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
  },
  withNews: { borderColor: c.lineStrong },
  pressed: { backgroundColor: c.surfaceHover },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  place: { ...type.small, flex: 1, fontWeight: '600', color: c.textMuted },
  pill: {
    height: 20,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: radius.pill,
    backgroundColor: c.actionPrimaryBg,
  },
  pillText: { fontFamily: fonts.mono, fontSize: 11, fontWeight: '600', color: c.actionPrimaryText },
  time: { ...type.meta, color: c.textFaint },
  root: { ...type.body, color: c.textStrong },
  rootAuthor: { fontWeight: '700' },
  replies: { gap: 4, paddingLeft: 11, borderLeftWidth: 2, borderLeftColor: c.line },
  reply: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
  replyAuthor: { fontWeight: '600', color: c.textBody },
  count: { ...type.meta, color: c.textFaint },
}));
