/*
 * Draws one series as a pie or a ring in a square of 150. The paths from slicesOf are centred on
 * 75, half of that, so the two have to change together.
 */
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTheme } from '#/ui/theme';
import { colourForTone, useBlockPalette } from '../../palette';
import type { Series } from './series';
import { slicesOf } from './slices';

export function Pie({ values, isRing }: Pick<Series, 'values'> & { isRing: boolean }) {
  const { c } = useTheme();
  const colours = useBlockPalette();
  // Values of 0 or less yield no slice, but the others keep their place: [5, 0, 3] gives places 0
  // and 2.
  const slices = slicesOf(values, isRing);
  return (
    <View style={{ alignItems: 'center' }}>
      <Svg width={150} height={150}>
        {slices.map(({ place, path }) => (
          <Path
            key={place}
            d={path}
            fill={colourForTone(colours, undefined, place)}
            stroke={c.surfaceRaised}
            // A single slice needs no line between itself and others.
            strokeWidth={slices.length > 1 ? 2 : 0}
          />
        ))}
      </Svg>
    </View>
  );
}
