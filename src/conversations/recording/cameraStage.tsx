/*
 * Shows the live camera, records a video and hands its file and duration to `onFilmed`.
 * `LiveCamera` reports through `getReady` and `miss`, and `film` starts only while the camera is
 * ready. Stopping, by the button or because the screen is no longer in front, only tells the
 * camera: the result is dealt with in `film`, once `record` has settled. The `recording` state
 * drives the clock, the look of the buttons and the mark for unsent work.
 */
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useOnChange } from '#/core/onChange';
import { reasonOf } from '#/core/server/reason';
import { formatClock } from '#/core/text/format';
import { type CameraHandle, LiveCamera } from '#/platform/camera';
import { tapFeedback } from '#/platform/haptics';
import { useScreenFocused } from '#/platform/screenFocused';
import { useUnsent } from '#/platform/unfinished';
import { ErrorLine } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { palette, radius, type } from '#/ui/tokens';
import { NOT_RECORDED } from './clips';

export interface FilmedVideo {
  uri: string;
  durationMs: number;
}

/**
 * The hint under the controls says the same in words, so the two have to change together.
 */
const LONGEST_SECONDS = 120;

/**
 * A constant because `getReady` compares the shown error with it.
 */
const CAMERA_MISSING = "The camera isn't free. Another app may be using it.";

/** The live camera with its controls. */
export function CameraStage({ onFilmed }: { onFilmed: (video: FilmedVideo) => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const camera = useRef<CameraHandle>(null);
  const [facing, setFacing] = useState<'front' | 'back'>('front');
  // False at first, after a switch of cameras and when the camera is missing.
  const [ready, setReady] = useState(false);
  const [recording, setRecording] = useState(false);
  useUnsent(recording);
  const [elapsed, setElapsed] = useState(0);
  const [error, setError] = useState('');

  // The time is worked out from the start at each tick, not added up, so late ticks don't make the
  // clock drift. It stands still at the last value once recording ends.
  useEffect(() => {
    if (!recording) return;
    const start = Date.now();
    const timer = setInterval(() => setElapsed(Date.now() - start), 250);
    return () => clearInterval(timer);
  }, [recording]);

  // A notification's tap leads away without closing the recorder, which would film on unseen.
  useOnChange(useScreenFocused(), (inFront) => void (inFront || camera.current?.stop()));

  const film = async () => {
    const view = camera.current;
    // A press before the camera is ready does nothing.
    if (!view || !ready) return;
    setError('');
    setRecording(true);
    // Without this the clock would show the length of the previous take until the first tick, 250
    // ms later.
    setElapsed(0);
    tapFeedback('medium');
    // The duration is the time that passes around `record`, not one read from the file.
    const start = Date.now();
    try {
      const uri = await view.record(LONGEST_SECONDS);
      // No file without a failure counts as not recorded. `onFilmed` runs inside the `try`, so
      // what it throws at once ends up as an error line too.
      if (uri) onFilmed({ uri, durationMs: Date.now() - start });
      else setError(NOT_RECORDED);
    } catch (failure) {
      setError(reasonOf(failure, NOT_RECORDED));
    }
    // Reached after a success, an empty result and a failure alike, since the `catch` doesn't
    // throw again.
    setRecording(false);
  };

  const getReady = () => {
    setReady(true);
    // Takes back only the notice of a missing camera; an error from the last recording stays. The
    // updater form sees the current error even if this callback comes from an earlier render.
    setError((shown) => (shown === CAMERA_MISSING ? '' : shown));
  };

  // May also follow an earlier `getReady`, when the camera is lost later on. `film` then refuses
  // to start until the camera reports ready again.
  const miss = () => {
    setReady(false);
    setError(CAMERA_MISSING);
  };

  const turn = () => {
    // The other camera has to get ready first.
    setReady(false);
    // The button is disabled while recording, so a take isn't cut by a switch.
    setFacing(facing === 'front' ? 'back' : 'front');
  };

  return (
    <View style={styles.stage}>
      <View style={styles.view}>
        <LiveCamera ref={camera} facing={facing} onReady={getReady} onMissing={miss} style={styles.camera} />
        <Text style={[styles.clock, recording && styles.clockRunning]}>{formatClock(elapsed)}</Text>
      </View>
      <View style={styles.controls}>
        <View style={styles.side} />
        <Pressable
          role="button"
          aria-label={recording ? 'Stop recording' : 'Start recording'}
          onPress={recording ? () => camera.current?.stop() : film}
          style={styles.record}
        >
          <View style={recording ? styles.stopMark : styles.startMark} />
        </Pressable>
        <Pressable
          role="button"
          aria-label="Switch camera"
          disabled={recording}
          onPress={turn}
          style={[styles.side, styles.turn, recording && styles.dimmed]}
        >
          <Icon name="refresh-cw" size={20} color={c.textStrong} />
        </Pressable>
      </View>
      <Text style={styles.hint}>Up to 2 minutes.</Text>
      {error ? <ErrorLine>{error}</ErrorLine> : null}
    </View>
  );
}

/**
 * `side` also sizes the empty view on the left, which balances the switch button and keeps the
 * record button in the middle. That button's 72 less a border of 3 on each side leaves 66, so the
 * start mark of 56 has a gap of 5 all round.
 */
const useStyles = createStyles((c) => ({
  stage: { flex: 1 },
  view: { flex: 1, borderRadius: radius.xl, overflow: 'hidden', backgroundColor: palette.ink950 },
  camera: { flex: 1 },
  clock: {
    ...type.meta,
    position: 'absolute',
    top: 12,
    left: 12,
    paddingVertical: 3,
    paddingHorizontal: 9,
    borderRadius: radius.md,
    overflow: 'hidden',
    color: '#FFFFFF',
    backgroundColor: 'rgba(10,10,9,0.55)',
  },
  clockRunning: { backgroundColor: palette.ember600 },
  controls: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 14,
    marginHorizontal: 24,
  },
  side: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  turn: { backgroundColor: c.surfaceSunken },
  dimmed: { opacity: 0.4 },
  record: {
    width: 72,
    height: 72,
    borderRadius: 36,
    borderWidth: 3,
    borderColor: c.lineStrong,
    alignItems: 'center',
    justifyContent: 'center',
  },
  startMark: { width: 56, height: 56, borderRadius: 28, backgroundColor: c.danger },
  stopMark: { width: 28, height: 28, borderRadius: 6, backgroundColor: c.danger },
  hint: { ...type.small, marginTop: 10, textAlign: 'center', color: c.textMuted },
}));
