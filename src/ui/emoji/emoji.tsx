import { type StyleProp, Text, type TextStyle } from 'react-native';
import { Picture } from '#/platform/image';
import { fonts } from '../tokens';
import { isCustom } from './emojiIndex';
import { useCustomEmoji } from './store';

interface EmojiProps {
  /** The character, or ":name:" of one that the workspace made. */
  code: string;
  /** How large the picture of a custom one is. */
  size: number;
  style?: StyleProp<TextStyle>;
}

/** An emoji that stands by itself. A custom one that the workspace doesn't have shows as its code. */
export function Emoji({ code, size, style }: EmojiProps) {
  const custom = useCustomEmoji();
  const url = isCustom(code) && custom.find(({ name }) => name === code.slice(1, -1))?.url;
  if (!url) return <Text style={[{ fontFamily: fonts.sans }, style]}>{code}</Text>;
  return <Picture uri={url} fit="contain" accessibilityLabel={code} style={{ width: size, height: size }} />;
}
