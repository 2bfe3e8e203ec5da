import { Pressable, Text, View } from 'react-native';
import type { SearchHit } from '#/core/records/messages';
import { formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openConversation, openThread } from '#/shell/navigation';
import { Avatar } from '#/ui/controls/avatar';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { rememberQuery, snippetOf } from './queries';

interface HitRowProps {
  hit: SearchHit;
  query: string;
}

/** A found message: who wrote it, where and when, and the part of it that was searched for. */
export function HitRow({ hit: { message, roomId }, query }: HitRowProps) {
  const styles = useStyles();
  const { close } = useSheet();
  const { author, place } = useWorkspaceValue(({ state, member, conversationTitle }) => {
    const conversation = state.conversations.get(roomId);
    const title = conversation && conversationTitle(conversation);
    return {
      author: member(message.authorMemberId),
      place: conversation?.kind === 'room' ? `#${title}` : (title ?? ''),
    };
  });
  const writer =
    author?.displayName ?? message.bot?.name ?? message.formerAuthor?.displayName ?? 'Removed member';
  const { before, match, after } = snippetOf(plainText(message.body), query);

  const open = () => {
    rememberQuery(query);
    close(() => {
      if (message.parentId) openThread(roomId, message.parentId, { message: message.id });
      else openConversation(roomId, { message: message.id });
    });
  };

  return (
    <Pressable role="button" onPress={open} style={({ pressed }) => [styles.hit, pressed && styles.pressed]}>
      <Avatar
        name={author?.displayName}
        handle={author?.handle}
        kind={author?.kind}
        photo={author?.photoUrl}
        size={30}
      />
      <View style={styles.words}>
        <View style={styles.top}>
          <Text numberOfLines={1} style={styles.writer}>
            {writer}
          </Text>
          <Text numberOfLines={1} style={styles.meta}>
            {place} · {formatTime(message.createdAt)}
          </Text>
        </View>
        <Text numberOfLines={3} style={styles.body}>
          {before}
          {match ? <Text style={styles.match}>{match}</Text> : null}
          {after}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  hit: { flexDirection: 'row', gap: 12, paddingVertical: 10, paddingHorizontal: 4, borderRadius: 12 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 3 },
  top: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  writer: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 19,
    fontWeight: '600',
    color: c.textStrong,
  },
  meta: { ...type.meta, flexShrink: 1, color: c.textFaint },
  body: { ...type.body, color: c.textBody },
  match: { backgroundColor: c.mentionAgentBg },
}));
