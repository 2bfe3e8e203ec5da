/*
 * Draws a download's progress as a filled bar, or as a moving segment while the ratio is null.
 */
import { View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useLoop } from '#/ui/animations';
import { useReducedMotion } from '#/ui/motion';
import { createStyles } from '#/ui/theme';

/** How far a download has come, from 0 to 1; null while nobody knows. */
export function ProgressBar({ ratio }: { ratio: number | null }) {
  const styles = useStyles();
  // 0.456 becomes 46. Undefined leaves out `aria-valuenow`, which marks the progress as
  // indeterminate.
  const percent = ratio === null ? undefined : Math.round(ratio * 100);
  return (
    <View
      role="progressbar"
      aria-label="Download"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.track}
    >
      {percent === undefined ? <Passing /> : <View style={[styles.fill, { width: `${percent}%` }]} />}
    </View>
  );
}

/**
 * The segment's width in percent of the track.
 */
const SEGMENT = 35;

/** A segment that passes through the track again and again. */
function Passing() {
  const styles = useStyles();
  const still = useReducedMotion();
  const progress = useLoop(!still, { duration: 1300 });
  const passing = useAnimatedStyle(() => {
    // Progress 0 gives -35 and 1 gives 100, so the segment starts and ends just outside the track.
    // With reduced motion it rests in the middle, at 32.5.
    const left = still ? (100 - SEGMENT) / 2 : progress.get() * (100 + SEGMENT) - SEGMENT;
    // A percentage in `translateX` refers to the segment's own width, hence the division: 70
    // percent of the track is 200 percent of the segment.
    return { transform: [{ translateX: `${(left / SEGMENT) * 100}%` }] };
  });
  return <Animated.View style={[styles.fill, { width: `${SEGMENT}%` }, passing]} />;
}

const useStyles = createStyles((c) => ({
  track: { height: 8, overflow: 'hidden', borderRadius: 4, backgroundColor: c.surfaceSunken },
  fill: { height: 8, borderRadius: 4, backgroundColor: c.agentStrong },
}));
