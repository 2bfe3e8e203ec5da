/*
 * Draws the filled marks that stand beside the line icons, and the tile that lays two agent marks
 * over each other. Each mark passes its path and its own view box to Glyph, which fits the drawing
 * into a square of the given size and hides it from screen readers.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { AGENT_PATH } from './agentPath';

interface MarkProps {
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** Stands for an agent. What it marks carries the label. */
export function AgentMark({ size = 14, color, style }: MarkProps) {
  return (
    <Glyph size={size} viewBox="0 0 24 24" style={style}>
      <Path d={AGENT_PATH} fill={color} fillRule="evenodd" />
    </Glyph>
  );
}

export function VercelMark({ size, color, style }: MarkProps) {
  // The view box is wider than it is high. At size 16 the triangle is 16 wide and about 13.9 high,
  // centred in the square.
  return (
    <Glyph size={size} viewBox="0 0 256 222" style={style}>
      <Path d="M128 0L256 221.705H0Z" fill={color} />
    </Glyph>
  );
}

export function StripeMark({ size, style }: Omit<MarkProps, 'color'>) {
  // The view box begins at 100 and ends at 412, so a path from 120 to 392 keeps a margin of 20 on
  // each side.
  return (
    <Glyph size={size} viewBox="100 100 312 312" style={style}>
      <Path d="M120 392L392 334.317V120L120 178.357Z" fill="#533afd" />
    </Glyph>
  );
}

interface AgentPairProps {
  size?: number;
  ink: string;
  back: string;
  tile: string;
}

/** The tile of a conversation between agents: one mark in front of another. */
export function AgentPairGlyph({ size = 40, ink, back, tile }: AgentPairProps) {
  // At size 40 each mark is 20 wide and stands 5.6 from its corner. They cover 5.6 to 25.6 and
  // 14.4 to 34.4, and so overlap.
  const mark = Math.round(size * 0.5);
  const inset = size * 0.14;
  return (
    <View aria-hidden style={{ width: size, height: size, borderRadius: size * 0.28, backgroundColor: tile }}>
      <AgentMark
        size={mark}
        color={back}
        style={{ position: 'absolute', top: inset, left: inset, opacity: 0.45 }}
      />
      <AgentMark size={mark} color={ink} style={{ position: 'absolute', bottom: inset, right: inset }} />
    </View>
  );
}

interface GlyphProps {
  size?: number;
  viewBox: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

function Glyph({ size, viewBox, style, children }: GlyphProps) {
  return (
    <View aria-hidden style={style}>
      <Svg width={size} height={size} viewBox={viewBox}>
        {children}
      </Svg>
    </View>
  );
}
