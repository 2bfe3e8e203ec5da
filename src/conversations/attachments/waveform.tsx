import { View } from 'react-native';
import { createStyles, useTheme } from '#/ui/theme';
import { resample } from './levels';

interface WaveformProps {
  /** From 0 to 100, as many as there are. */
  levels: readonly number[];
  bars: number;
  /** Of the whole strip. The loudest bar leaves a point free above and below. */
  height: number;
  /** Of the quietest bar. */
  least: number;
  /** The fraction that stands out; nothing does without it. */
  played?: number;
}

/** How loud a recording is, from its start to its end. */
export function Waveform({ levels, bars, height, least, played = -1 }: WaveformProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View aria-hidden style={[styles.strip, { height }]}>
      {resample(levels, bars).map((level, bar) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: bars differ only by their place
          key={bar}
          style={[
            styles.bar,
            {
              height: Math.max(least, Math.round((level / 100) * (height - 2))),
              backgroundColor: bar / bars <= played ? c.textStrong : c.lineStrong,
            },
          ]}
        />
      ))}
    </View>
  );
}

const useStyles = createStyles(() => ({
  strip: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 2 },
  bar: { flex: 1, borderRadius: 1.5 },
}));
