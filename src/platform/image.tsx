import { Image, type ImageStyle } from 'expo-image';
import type { StyleProp } from 'react-native';

export interface PictureProps {
  uri: string;
  style?: StyleProp<ImageStyle>;
  /** Fill the frame and crop ("cover", the default) or show all of it. */
  fit?: 'cover' | 'contain';
  /** Milliseconds that a newly loaded picture takes to appear. */
  fade?: number;
  /** What the picture is of, in lists that reuse their rows: a change clears the old picture at once. */
  recyclingKey?: string;
  /** What a screen reader says. Without it the picture is decoration. */
  accessibilityLabel?: string;
  /** Called with the picture's own size in pixels. */
  onLoad?: (size: { width: number; height: number }) => void;
  onError?: () => void;
}

/** A picture from the network or the phone, kept in memory and on disk once loaded. */
export function Picture({ uri, fit = 'cover', fade, accessibilityLabel, onLoad, ...rest }: PictureProps) {
  return (
    <Image
      {...rest}
      source={uri}
      contentFit={fit}
      transition={fade}
      cachePolicy="memory-disk"
      // With "accessible", a screen reader would stop at a button and once more at the picture in it.
      accessibilityLabel={accessibilityLabel ?? ''}
      onLoad={onLoad && (({ source }) => onLoad({ width: source.width, height: source.height }))}
    />
  );
}
