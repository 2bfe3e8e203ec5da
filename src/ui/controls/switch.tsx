import { type ReactNode, useEffect } from 'react';
import { Pressable, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Icon } from '../icon';
import { createStyles, useTheme } from '../theme';
import { fonts, palette, radius, type } from '../tokens';

interface SwitchProps {
  on: boolean;
  onChange: (on: boolean) => void;
  /** What a screen reader says. */
  label: string;
  disabled?: boolean;
}

const SLIDE = { duration: 220, easing: Easing.bezier(0.3, 0.9, 0.3, 1) };

export function Switch({ on, onChange, label, disabled }: SwitchProps) {
  const styles = useStyles();
  const place = useSharedValue(on ? 1 : 0);
  useEffect(() => place.set(withTiming(on ? 1 : 0, SLIDE)), [on, place]);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: place.get() * 20 }] }));
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={on}
      disabled={disabled}
      hitSlop={6}
      onPress={() => onChange(!on)}
      style={[styles.track, on && styles.trackOn, disabled && styles.switchDimmed]}
    >
      <Animated.View style={[styles.knob, on && styles.knobOn, slide]} />
    </Pressable>
  );
}

export type SegmentedOption<Value> = readonly [value: Value, label: string, count?: number];

interface SegmentedProps<Value> {
  value: Value;
  /** Told of every press, also on the option that is already chosen. */
  onChange: (value: Value) => void;
  options: readonly SegmentedOption<Value>[];
  /** Gives longer options more room, where equal shares would cut them. */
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
  return (
    <View role="tablist" style={[styles.segments, style]}>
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
}

interface ChoiceProps {
  on: boolean;
  /** A face in place of the ring. */
  lead?: ReactNode;
  label: ReactNode;
  detail?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  disabled?: boolean;
  /** Picked or not by itself, whatever else is picked. */
  single?: boolean;
}

/** One of several cards of which a person picks one. */
export function Choice({ on, lead, label, detail, onPress, style, disabled, single }: ChoiceProps) {
  const styles = useStyles();
  return (
    <Pressable
      role={single ? 'checkbox' : 'radio'}
      aria-checked={on}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        lead != null && styles.choiceWithLead,
        on && styles.choiceOn,
        pressed && styles.choicePressed,
        disabled && styles.choiceDimmed,
        style,
      ]}
    >
      {lead ?? <View style={[styles.ring, on && styles.ringOn]} />}
      <View style={styles.choiceText}>
        <Text style={styles.choiceLabel}>{label}</Text>
        {detail ? <Text style={styles.choiceDetail}>{detail}</Text> : null}
      </View>
    </Pressable>
  );
}

/** What is chosen among several once one of them was pressed. */
export function toggled(chosen: readonly string[], id: string): string[] {
  return chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
}

/** Shows whether the row around it is chosen; the row carries the state for a screen reader. */
export function Check({ on }: { on: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.check, on && styles.checkOn]}>
      {on && <Icon name="check" size={14} color={c.surfaceRoom} strokeWidth={2.5} />}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  track: { width: 51, height: 31, borderRadius: radius.pill, backgroundColor: c.lineStrong },
  trackOn: { backgroundColor: palette.ink900, borderWidth: 1, borderColor: c.lineStrong },
  switchDimmed: { opacity: 0.4 },
  knob: {
    position: 'absolute',
    top: 2,
    left: 2,
    width: 27,
    height: 27,
    borderRadius: 13.5,
    backgroundColor: '#FFFFFF',
    shadowColor: '#000000',
    shadowOpacity: 0.2,
    shadowRadius: 2,
    shadowOffset: { width: 0, height: 2 },
    elevation: 2,
  },
  // The track's border moves its inside by one point.
  knobOn: { top: 1, left: 1, backgroundColor: palette.signal400 },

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
  uneven: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 4 },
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

  choice: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 12,
    paddingVertical: 13,
    paddingHorizontal: 14,
    margin: 1,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  choiceWithLead: { alignItems: 'center', paddingVertical: 10 },
  choiceOn: { margin: 0, borderWidth: 2, borderColor: c.controlChecked },
  choicePressed: { backgroundColor: c.surfaceHover },
  choiceDimmed: { opacity: 0.45 },
  ring: {
    width: 20,
    height: 20,
    marginTop: 1,
    borderRadius: 10,
    borderWidth: 1.5,
    borderColor: c.lineStrong,
  },
  ringOn: { borderWidth: 6, borderColor: c.controlChecked },
  choiceText: { flex: 1, gap: 2 },
  choiceLabel: {
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 19.5,
    fontWeight: '600',
    color: c.textStrong,
  },
  choiceDetail: { ...type.small, color: c.textMuted },

  check: {
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  checkOn: { borderWidth: 0, backgroundColor: c.controlChecked },
}));
