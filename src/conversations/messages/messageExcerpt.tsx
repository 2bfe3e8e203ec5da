/*
 * Draws a pressable summary of one message: the author's face and name, a line of meta, up to
 * three lines of words and an optional foot. The author is looked up in the workspace by the
 * message's member id, while the words, meta and foot come ready from the caller.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface MessageExcerptProps {
  message: MessageRecord;
  /** Stands beside the author's name. */
  meta: string;
  /** The words to show of it. */
  children: ReactNode;
  /** Stands below them. */
  foot?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A message in a list that leads to where it was written. */
export function MessageExcerpt({ message, meta, children, foot, onPress, style }: MessageExcerptProps) {
  const styles = useStyles();
  // Undefined when the workspace has no such member. The avatar then gets no name, handle, kind or
  // photo, even where the line below still finds a name.
  const author = useWorkspaceValue(({ member }) => member(message.authorMemberId));
  // The first name that isn't null or undefined wins: the member's, the bot's, then the one kept
  // for a former author. An empty string would count as a name.
  const name =
    author?.displayName ?? message.bot?.name ?? message.formerAuthor?.displayName ?? 'Removed member';
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.excerpt, style, pressed && styles.pressed]}
    >
      <Avatar
        name={author?.displayName}
        handle={author?.handle}
        kind={author?.kind}
        photo={author?.photoUrl}
        size={30}
      />
      <View style={styles.words}>
        <View style={styles.top}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={1} style={styles.meta}>
            {meta}
          </Text>
        </View>
        <Text numberOfLines={3} style={styles.text}>
          {children}
        </Text>
        {foot && <Text style={styles.meta}>{foot}</Text>}
      </View>
    </Pressable>
  );
}

/**
 * The caller's `style` comes after `excerpt` and before `pressed`, so it can change the layout but
 * not the background while pressed.
 */
const useStyles = createStyles((c) => ({
  excerpt: { flexDirection: 'row', gap: 12 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 3 },
  top: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  name: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 19,
    fontWeight: '600',
    color: c.textStrong,
  },
  meta: { ...type.meta, flexShrink: 1, color: c.textFaint },
  text: { ...type.body, color: c.textBody },
}));
