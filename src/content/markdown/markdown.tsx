import { use, useMemo } from 'react';
import { type TextStyle, View } from 'react-native';
import { type LexOptions, lexMarkdown } from '#/core/text/markdown';
import { useOfferedHold } from '#/ui/pressable';
import { useSelectable } from '#/ui/selectable';
import { scaled, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { lexBeginning, RoomContext } from './beginning';
import { drawBlocks } from './blocks';
import { useMarkdownHandlers } from './handlers';
import { useMarkdownStyles } from './pen';

const MESSAGE = { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 23 } satisfies TextStyle;
const SMALL = { fontFamily: fonts.sans, fontSize: 14, lineHeight: 20 } satisfies TextStyle;

interface MarkdownProps extends LexOptions {
  text: string;
  /** Only "message" follows the message size that the person chose. */
  size?: 'message' | 'small';
  /** Stands back behind other texts. */
  muted?: boolean;
}

/** Draws Markdown as native text. HTML in it shows as it was written. */
export function Markdown({ text, size = 'message', muted, roomMention, rooms }: MarkdownProps) {
  const { c, messageScale } = useTheme();
  const styles = useMarkdownStyles();
  const handlers = useMarkdownHandlers();
  const room = use(RoomContext);
  const held = useOfferedHold();
  const selectable = useSelectable();
  // Reading the text costs most by far: other colours or handlers must not repeat it.
  const tokens = useMemo(() => {
    const options = { roomMention, rooms };
    return room ? lexBeginning(text, options, room) : lexMarkdown(text, options);
  }, [text, roomMention, rooms, room]);

  const base = size === 'small' ? SMALL : scaled(MESSAGE, messageScale);
  const codeScale = Math.max(1, base.fontSize / MESSAGE.fontSize);
  return (
    <View>
      {drawBlocks(tokens, {
        colours: c,
        styles,
        handlers,
        text: base,
        ink: muted ? c.textMuted : c.textBody,
        codeScale,
        held,
        selectable,
      })}
    </View>
  );
}
