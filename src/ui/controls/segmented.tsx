/*
 * Shows options side by side as tabs and reports presses. The choice belongs to the caller: the
 * highlight moves only when a new `value` comes in. Equal options are returned as the bare tab
 * list, while `uneven` ones are put in a sideways scroller within a row that clips them to its
 * round ends.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { Pressable } from '../pressable';
import { Sideways } from '../sideways';
import { createStyles } from '../theme';
import { fonts, radius } from '../tokens';

/**
 * The value also serves as the React key, so no two options may share one. A count of 0 is left
 * out like a missing one.
 */
export type SegmentedOption<Value> = readonly [value: Value, label: string, count?: number];

interface SegmentedProps<Value> {
  value: Value;
  /** Told of every press, also on the option that is already chosen. */
  onChange: (value: Value) => void;
  options: readonly SegmentedOption<Value>[];
  /** Gives longer options more room, where equal shares would cut them. They scroll where all don't fit. */
  uneven?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Segmented<Value extends string | number>({
  value,
  onChange,
  options,
  uneven,
  style,
}: SegmentedProps<Value>) {
  const styles = useStyles();
  // The caller's style belongs on the outermost view: this list, or the row around it when uneven.
  // In that case `whole` sets the list's side margin to 0, since the row already has the 16
  // points.
  const segments = (
    <View role="tablist" style={[styles.segments, uneven ? styles.whole : style]}>
      {options.map(([option, label, count]) => {
        const selected = option === value;
        return (
          <Pressable
            key={option}
            role="tab"
            aria-selected={selected}
            onPress={() => onChange(option)}
            style={[styles.segment, uneven ? styles.uneven : styles.equal, selected && styles.segmentOn]}
          >
            <Text numberOfLines={1} style={[styles.segmentLabel, selected && styles.segmentTextOn]}>
              {label}
            </Text>
            {count ? (
              <Text style={[styles.segmentCount, selected && styles.segmentTextOn]}>{count}</Text>
            ) : null}
          </Pressable>
        );
      })}
    </View>
  );
  if (!uneven) return segments;
  return (
    <View style={[styles.row, style]}>
      <Sideways>{segments}</Sideways>
    </View>
  );
}

/**
 * `equal` starts each option from nothing and shares out the whole width; `uneven` starts from
 * what each one needs and shares out the rest. Gaps aside, two options that need 60 and 140 of 300
 * points get 150 each when equal, but 110 and 190 when uneven.
 */
const useStyles = createStyles((c) => ({
  segments: {
    flexDirection: 'row',
    gap: 2,
    padding: 3,
    marginHorizontal: 16,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceSunken,
  },
  segment: {
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: radius.pill,
  },
  equal: { flex: 1 },
  uneven: { flexGrow: 1, paddingHorizontal: 7 },
  row: { marginHorizontal: 16, borderRadius: radius.pill, overflow: 'hidden' },
  whole: { flexGrow: 1, marginHorizontal: 0 },
  segmentOn: { backgroundColor: c.actionPrimaryBg },
  segmentLabel: {
    fontFamily: fonts.sans,
    fontSize: 13.5,
    fontWeight: '600',
    color: c.textMuted,
    flexShrink: 1,
  },
  segmentCount: { fontFamily: fonts.mono, fontSize: 10.5, fontWeight: '600', color: c.textFaint },
  segmentTextOn: { color: c.actionPrimaryText },
}));
