/*
 * Notices that a run has just succeeded and draws the short card for it. useDoneMoment compares
 * the status between renders and answers true for 2060 ms after a change to "succeeded"; DoneCard
 * fades in, stands and fades out over the same span through useFading. The two clocks aren't
 * linked: they agree because both are built from SHOWN_MS and LEAVING_MS, so the card has to be
 * mounted as the moment begins.
 */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
  ZoomIn,
} from 'react-native-reanimated';
import type { Run, RunStatus } from '#/core/records/runs';
import { formatDuration, secondsBetween } from '#/core/text/format';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { useReducedMotion } from '#/ui/motion';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

const SHOWN_MS = 1800;
const LEAVING_MS = 260;

/** True for a moment when a run succeeds before the person's eyes, never for one that was over before. */
export function useDoneMoment(status: RunStatus): boolean {
  // Starts as the first status seen, so a run that is already over on mount causes no change and
  // no moment.
  const [before, setBefore] = useState(status);
  const [done, setDone] = useState(false);
  if (status !== before) {
    // Set while rendering, so React renders again before it shows the outdated state. Without this
    // line the condition would stay true and the renders would loop.
    setBefore(status);
    // Even a run that seemed to be interrupted can still succeed.
    setDone(status === 'succeeded');
  }
  useEffect(() => {
    if (!done) return;
    const timer = setTimeout(() => setDone(false), SHOWN_MS + LEAVING_MS);
    return () => clearTimeout(timer);
  }, [done]);
  return done;
}

export function DoneCard({ run, agentName }: { run: Run; agentName: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  const still = useReducedMotion();
  const fading = useFading();
  return (
    <Animated.View aria-live="polite" style={[styles.line, fading]}>
      <Animated.View entering={still ? undefined : zoomIn} style={styles.badge}>
        <Icon name="check" size={13} strokeWidth={3} color={c.agentOn} />
      </Animated.View>
      <Text style={styles.words}>
        <Strong>{agentName}</Strong> is done
      </Text>
      <View style={{ flex: 1 }} />
      {run.startedAt && (
        <Text style={styles.time}>{formatDuration(secondsBetween(run.startedAt, run.finishedAt))}</Text>
      )}
    </Animated.View>
  );
}

/** The card fades first and is removed afterwards: otherwise it would fade over the message that moves up. */
function useFading() {
  const opacity = useSharedValue(0);
  useEffect(() => {
    // The fade also runs when the system asks for less motion; DoneCard leaves out just the zoom
    // then.
    const reduceMotion = ReduceMotion.Never;
    const appear = withTiming(1, { duration: 220, reduceMotion });
    const leave = withTiming(0, { duration: LEAVING_MS, reduceMotion });
    // The 220 ms of appearing count towards SHOWN_MS: 220 + 1580 of waiting ends at 1800, and 260
    // of leaving ends at 2060, when useDoneMoment turns false.
    opacity.set(withSequence(reduceMotion, appear, withDelay(SHOWN_MS - 220, leave, reduceMotion)));
  }, [opacity]);
  return useAnimatedStyle(() => ({ opacity: opacity.get() }));
}

const zoomIn = ZoomIn.springify().damping(14).reduceMotion(ReduceMotion.Never);

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 9, paddingVertical: 6 },
  badge: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.agent,
  },
  words: { ...type.body, flexShrink: 1, color: c.textBody },
  time: { ...type.meta, color: c.textFaint },
}));
