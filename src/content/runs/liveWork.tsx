/*
 * Shows a dot and a shimmering text as one image with a label, so that a screen reader meets a
 * single element with the plain text.
 */
import { View } from 'react-native';
import { LiveDot, Shimmer } from '#/ui/animations';
import { useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';

interface LiveWorkProps {
  text: string;
  size?: number;
  colour?: string;
}

/** One line about what an agent is doing right now. */
export function LiveWork({ text, size = 13, colour }: LiveWorkProps) {
  // The line height follows the size: 13 gives 17.55, which is rounded to 18.
  const { c } = useTheme();
  return (
    <View
      role="img"
      aria-label={text}
      style={{ flexDirection: 'row', alignItems: 'center', gap: 6, flexShrink: 1, minWidth: 0 }}
    >
      <LiveDot size={7} />
      <Shimmer
        text={text}
        colour={colour ?? c.agentInk}
        highlight={c.textStrong}
        style={{ fontFamily: fonts.sans, fontSize: size, lineHeight: Math.round(size * 1.35) }}
      />
    </View>
  );
}
