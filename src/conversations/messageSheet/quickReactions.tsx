/*
 * Shows a row of emoji to react with at a touch, and a last button that leads to the full picker.
 * The offered emoji are worked out once, when the row is first rendered, from the person's own use
 * and two fallbacks. Choosing one closes the sheet and, in the callback given to `close`, records
 * the use, gives haptic feedback and sends the reaction.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { tapFeedback } from '#/platform/haptics';
import { Emoji } from '#/ui/emoji/emoji';
import { isCustom } from '#/ui/emoji/emojiIndex';
import { customEmojiUrl } from '#/ui/emoji/store';
import { quickReactions, recordUse } from '#/ui/emoji/usage';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { useReact } from '../messages/react';

/**
 * The limit applies after duplicates and unknown emoji are gone, so neither takes up a place. With
 * 🎉 and 👀 as the used ones, the row offers 🎉, 👀 and 👍; with five or more known ones, the fallbacks
 * that come last are cut off.
 */
const MOST = 5;

interface QuickReactionsProps {
  messageId: string;
  /** Opens the picker with all emoji. */
  onMore: () => void;
}

export function QuickReactions({ messageId, onMore }: QuickReactionsProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { close } = useSheet();
  const react = useReact(messageId);
  // The offered emoji stay in place while the sheet is open, whatever the person uses meanwhile.
  const [offered] = useState(() =>
    [...new Set([...quickReactions(), '👍', '🎉'])].filter(isKnownHere).slice(0, MOST),
  );

  const choose = (emoji: string) =>
    close(() => {
      // Recording a use may change what quickReactions returns next time, but not this row, which
      // keeps its list in state.
      recordUse(emoji);
      tapFeedback('selection');
      react(emoji);
    });

  return (
    <View style={styles.row}>
      {offered.map((emoji) => (
        <ReactionButton key={emoji} label={`React with ${emoji}`} onPress={() => choose(emoji)}>
          <Emoji code={emoji} size={24} style={styles.emoji} />
        </ReactionButton>
      ))}
      <ReactionButton label="More reactions" onPress={onMore}>
        <Icon name="smile-plus" size={21} color={c.textMuted} />
      </ReactionButton>
    </View>
  );
}

/** The emoji that the person used last may be from another workspace, which has pictures of its own. */
function isKnownHere(emoji: string): boolean {
  // Ordinary emoji pass at once. For a custom one the first and last characters are cut off before
  // the lookup, so `:party:` would be looked up as `party`, and it is dropped if this workspace
  // has no picture for it.
  return !isCustom(emoji) || customEmojiUrl(emoji.slice(1, -1)) !== undefined;
}

interface ReactionButtonProps {
  label: string;
  onPress: () => void;
  children: ReactNode;
}

/**
 * The label is spoken in place of the content, which is just a picture.
 */
function ReactionButton({ label, onPress, children }: ReactionButtonProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/**
 * With `flex: 1` the buttons share the width evenly, however many emoji are offered.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: 8 },
  button: {
    flex: 1,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  emoji: { fontFamily: fonts.sans, fontSize: 24, lineHeight: 30, color: c.textStrong },
}));
