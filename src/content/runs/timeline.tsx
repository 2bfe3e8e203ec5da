/*
 * Draws the steps of a run as a vertical list of icons joined by a line, each with the time since
 * the run started. A long list begins with its last eight steps, and a button brings back the
 * rest. Each row is known by its place in the whole list rather than on screen, which ties
 * together the keys, the highlighted step and the end of the line.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Run, RunStep } from '#/core/records/runs';
import { formatDuration, secondsBetween } from '#/core/text/format';
import { Icon } from '#/ui/icon';
import { useReducedMotion } from '#/ui/motion';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { fadeIn, slideIn } from './pieces';
import { STEP_ICONS, stepSort } from './stepSort';

const SHOWN = 8;

interface TimelineProps {
  steps: readonly RunStep[];
  startedAt: Run['startedAt'];
  /** The newest step is under way. */
  live: boolean;
}

/** The steps of a run in the words that its computer reported. */
export function Timeline({ steps, startedAt, live }: TimelineProps) {
  const styles = useStyles();
  const [showAll, setShowAll] = useState(false);
  // Eleven steps hide 3, and five hide 0. Without `Math.max` five would give -3, and `slice(-3)`
  // would show only the last three.
  const hidden = showAll ? 0 : Math.max(0, steps.length - SHOWN);
  const newest = steps.length - 1;
  return (
    <Animated.View entering={fadeIn} style={styles.timeline}>
      {hidden > 0 && (
        <Pressable role="button" hitSlop={8} onPress={() => setShowAll(true)} style={styles.earlier}>
          <Text style={styles.earlierText}>Show {hidden} earlier</Text>
        </Pressable>
      )}
      {steps.slice(hidden).map((step, index) => {
        // The place in the full list stays the same when a ninth step pushes the first out of
        // view. With `index` as the key, the eight rows would be reused for other steps, and the
        // new one wouldn't slide in.
        const place = hidden + index;
        return (
          <TimelineRow
            key={place}
            step={step}
            time={startedAt ? formatDuration(secondsBetween(startedAt, step.at)) : null}
            live={live && place === newest}
            last={place === newest}
          />
        );
      })}
    </Animated.View>
  );
}

interface TimelineRowProps {
  step: RunStep;
  /**
   * Null when the run has no start time to count from. The row then leaves the time out.
   */
  time: string | null;
  live: boolean;
  last: boolean;
}

function TimelineRow({ step, time, live, last }: TimelineRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // `slideIn` is set to play whatever the phone asks for, so the wish for less motion is respected
  // here by passing no animation at all.
  const still = useReducedMotion();
  // Being under way outranks the kind: a tool step has the live colour first and takes the marker
  // colour once a newer step follows or the run is no longer live.
  const ink = live ? c.agentInk : step.kind === 'tool' ? c.agentLogMarker : c.textFaint;
  // A reply holds the agent's own words, so it is set in an italic serif instead of the mono type
  // of the other steps.
  const isReply = step.kind === 'text';
  return (
    <Animated.View entering={still ? undefined : slideIn} style={styles.row}>
      <View style={styles.rail}>
        <View style={[styles.marker, live && styles.liveMarker]}>
          <Icon name={STEP_ICONS[stepSort(step)]} size={11} color={ink} />
        </View>
        {!last && <View style={styles.join} />}
      </View>
      <Text style={[styles.text, isReply && styles.reply, live && styles.liveText]}>{step.text}</Text>
      {time && <Text style={styles.time}>{time}</Text>}
    </Animated.View>
  );
}

const useStyles = createStyles((c) => ({
  timeline: { paddingHorizontal: 12, paddingTop: 2, paddingBottom: 6 },
  earlier: { alignSelf: 'flex-start', paddingLeft: 30, paddingBottom: 8 },
  earlierText: { ...type.small, fontWeight: '600', color: c.textMuted },
  row: { flexDirection: 'row', gap: 10 },
  rail: { width: 20, alignItems: 'center' },
  marker: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: c.line,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceRaised,
  },
  liveMarker: { borderColor: c.agentStrong, backgroundColor: c.agentWash },
  join: { flex: 1, width: 1, minHeight: 6, backgroundColor: c.line },
  text: {
    flex: 1,
    fontFamily: fonts.mono,
    fontSize: 12,
    lineHeight: 17,
    paddingTop: 1.5,
    paddingBottom: 8,
    color: c.textMuted,
  },
  reply: { fontFamily: fonts.serif, fontStyle: 'italic', fontSize: 13.5, color: c.textBody },
  liveText: { color: c.textStrong },
  time: { ...type.meta, fontSize: 11, paddingTop: 2.5, color: c.textFaint },
}));
