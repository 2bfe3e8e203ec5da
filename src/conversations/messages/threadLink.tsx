/*
 * Draws a pressable line with up to three faces, the number of replies and, if given, when the
 * last one came. It keeps no state: the data comes in through props, and a press goes straight to
 * `onPress`. The styles follow the theme, and the count shown is also the start of the label for
 * screen readers.
 */
import { Text, View } from 'react-native';
import { plural } from '#/core/text/format';
import { Avatar } from '#/ui/controls/avatar';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';

/**
 * Spread as a whole onto `Avatar`, so a field added here reaches it as well.
 */
interface ReplyFace {
  name: string;
  handle?: string;
  /**
   * An agent's face gets a round ring, any other the squarer one.
   */
  kind?: 'human' | 'agent';
  photo?: string | null;
}

export interface ThreadLinkProps {
  count: number;
  /** When the last reply came, in words. */
  last?: string;
  /**
   * Only the first three are drawn, so their order decides who is seen.
   */
  faces: ReplyFace[];
  onPress?: () => void;
}

/** Leads from a message to the replies under it. */
export function ThreadLink({ count, last, faces, onPress }: ThreadLinkProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const replies = plural(count, 'reply', 'replies');
  return (
    <Pressable
      role="button"
      aria-label={`${replies}, open thread`}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Icon name="message-square-reply" size={14} color={c.textMuted} />
      <View style={styles.faces}>
        {faces.slice(0, 3).map((face, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: several faces may have no name, and none has a state.
          <View key={index} style={[styles.face, face.kind === 'agent' && styles.round]}>
            <Avatar {...face} size={20} />
          </View>
        ))}
      </View>
      <Text style={styles.count}>{replies}</Text>
      {last ? (
        <Text numberOfLines={1} style={styles.last}>
          last {last}
        </Text>
      ) : null}
      <Icon name="chevron-right" size={14} color={c.textFaint} />
    </Pressable>
  );
}

/**
 * A face of 20 with a ring of 2 on each side is 24 wide. The margin of -8 starts the next one 16
 * further on, so they overlap by 8. `round` is half of 24, which makes the ring a circle.
 */
const useStyles = createStyles((c) => ({
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: 7,
    minHeight: 34,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: radius.md,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { borderColor: c.lineStrong, backgroundColor: c.surfaceHover },
  faces: { flexDirection: 'row', paddingLeft: 4 },
  // The ring lies outside of the face.
  face: {
    marginVertical: -2,
    marginLeft: -8,
    marginRight: 0,
    borderWidth: 2,
    borderRadius: 8,
    borderColor: c.surfaceRaised,
    backgroundColor: c.surfaceRaised,
  },
  round: { borderRadius: 12 },
  count: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '600', color: c.textStrong, flexShrink: 0 },
  last: { ...type.meta, color: c.textFaint, flexShrink: 1 },
}));
