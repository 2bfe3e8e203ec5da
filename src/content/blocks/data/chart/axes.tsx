import type { ReactNode } from 'react';
import { View } from 'react-native';
import Svg, { G, Line, Text as SvgText } from 'react-native-svg';
import { shorten } from '#/core/text/format';
import { inOrder } from '#/ui/inOrder';
import { useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { readable } from '../numbers';
import { barX, gridOf, HEIGHT, labelStep, lineX, type Plot, RIGHT, slotWidth } from './plot';

interface AxesProps {
  plot: Plot;
  labels: string[];
  /** Whether each label has a slot of its own, as for bars, or they reach from edge to edge. */
  inSlots: boolean;
  children: ReactNode;
}

/** About what a letter takes at this size. */
const LETTER = 4.8;

/** The lines, numbers and labels around the values. */
export function Axes({ plot, labels, inSlots, children }: AxesProps) {
  const { c } = useTheme();
  const { width, left, count } = plot;
  const words = { fontFamily: fonts.sans, fontSize: 9, fill: c.textFaint };
  const step = labelStep(count);
  const letters = Math.max(3, Math.floor((slotWidth(plot) * step) / LETTER) - 1);
  return (
    // Narrower places, such as columns, show the same drawing smaller.
    <View style={{ width: '100%', maxWidth: width, aspectRatio: width / HEIGHT }}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${width} ${HEIGHT}`}>
        {gridOf(plot).map(({ y, value }) => (
          <G key={y}>
            <Line x1={left} x2={width - RIGHT} y1={y} y2={y} stroke={c.line} />
            <SvgText {...words} x={left - 4} y={y + 3} textAnchor="end">
              {readable(value)}
            </SvgText>
          </G>
        ))}
        {children}
        {inOrder(labels, (label, place) => {
          if (place % step !== 0) return null;
          const x = inSlots ? barX(plot, place) : lineX(plot, place);
          const text = shorten(label, letters);
          // Centred, the last one would be cut off at the edge.
          const isOver = x + (text.length * LETTER) / 2 > width;
          return (
            <SvgText {...words} x={isOver ? width : x} y={156} textAnchor={isOver ? 'end' : 'middle'}>
              {text}
            </SvgText>
          );
        })}
      </Svg>
    </View>
  );
}

/** Room for the longest of the numbers beside the lines. */
export function leftOf(scale: Pick<Plot, 'top' | 'bottom'>): number {
  const letters = gridOf(scale).map(({ value }) => readable(value).length);
  return Math.max(30, 6 + Math.max(...letters) * LETTER);
}
