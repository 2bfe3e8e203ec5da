import Svg, { Path } from 'react-native-svg';

interface SendGlyphProps {
  size?: number;
  color: string;
  /** The speed lines behind the plane. */
  accent?: string;
}

/** Decorates the send button, which carries the name. */
export function SendGlyph({ size = 19, color, accent = color }: SendGlyphProps) {
  return (
    <Svg aria-hidden width={size} height={size} viewBox="0 0 24 24" fill="none">
      <Path d="M1.5 12H6.5M3 7.6H6.2M3 16.4H6.2" stroke={accent} strokeWidth={2} strokeLinecap="round" />
      <Path
        d="M22.4 11.1A1 1 0 0 1 22.4 12.9L9.3 20.1A1.13 1.13 0 0 1 7.7 18.7L10.4 12L7.7 5.3A1.13 1.13 0 0 1 9.3 3.9Z"
        fill={color}
      />
    </Svg>
  );
}
