/*
 * Draws a switch whose state belongs to the caller: a press only reports the opposite of `on`, and
 * the knob slides once the new `on` comes back as a prop. A shared value from 0 to 1 drives the
 * slide, while the colours change at once with the render.
 */
import { useEffect } from 'react';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Pressable } from '../pressable';
import { createStyles } from '../theme';
import { palette, radius } from '../tokens';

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
  // Begins at the present state, so a switch that is first shown on doesn't slide there.
  const place = useSharedValue(on ? 1 : 0);
  useEffect(() => place.set(withTiming(on ? 1 : 0, SLIDE)), [on, place]);
  // The knob's way is what the track leaves free: 51 wide, less 27 for the knob and 2 at each end,
  // makes 20.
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
}));
