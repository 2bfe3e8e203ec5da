/*
 * Draws a status as a row of emoji and words, leaving out whichever is empty. Words that are too
 * long shrink to the room beside the emoji and are cut after one line. The caller's styles come
 * last, so they win over the ones here.
 */
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import type { MemberStatus } from '#/core/records/workspace';
import { Emoji } from '#/ui/emoji/emoji';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/**
 * `style` goes to the whole row, `textStyle` to the words alone.
 */
interface StatusLineProps {
  status: MemberStatus;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** A person's status on one line. The emoji may be a picture, so it stands beside the words. */
export function StatusLine({ status: { emoji, text }, style, textStyle }: StatusLineProps) {
  const styles = useStyles();
  return (
    <View style={[styles.line, style]}>
      {emoji ? <Emoji code={emoji} size={16} style={styles.emoji} /> : null}
      {text ? (
        <Text numberOfLines={1} style={[styles.text, textStyle]}>
          {text}
        </Text>
      ) : null}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  emoji: { fontFamily: fonts.sans, fontSize: 14, color: c.textBody },
  text: { ...type.small, flexShrink: 1, color: c.textBody },
}));
