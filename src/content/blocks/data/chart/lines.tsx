/*
 * Draws each series as a line with a dot on its last point, and fills the space down to the
 * baseline for area charts and for the first series.
 */
import { Circle, G, Path } from 'react-native-svg';
import { inOrder } from '#/ui/inOrder';
import { lineThrough } from './path';
import { BASELINE, type Plot, pointsOf } from './plot';
import type { Series } from './series';

interface LinesProps {
  series: Series[];
  plot: Plot;
  /** Whether the chart is one of areas: what lies below every line is filled. */
  areAreas: boolean;
}

export function Lines({ series, plot, areAreas }: LinesProps) {
  return inOrder(series, (one, place) => {
    const points = pointsOf(one, plot);
    const [first, last] = [points[0], points.at(-1)];
    // A series without points draws nothing, yet still counts as a place, so the second series
    // stays dashed even when the first is empty.
    if (!first || !last) return null;
    // The fill reuses this path, dropping to the baseline, running back to the first x and
    // closing.
    const line = lineThrough(points);
    return (
      <G>
        {(areAreas || place === 0) && (
          <Path
            d={`${line}V${BASELINE}H${first.x.toFixed(3)}Z`}
            fill={one.colour}
            fillOpacity={areAreas ? 0.18 : 0.08}
          />
        )}
        <Path
          d={line}
          fill="none"
          stroke={one.colour}
          strokeWidth={2}
          strokeDasharray={areAreas || place === 0 ? undefined : [5, 4]}
        />
        <Circle cx={last.x} cy={last.y} r={3} fill={one.colour} />
      </G>
    );
  });
}
