/*
 * Records a voice clip, then lets the person listen to it and send it or start over.
 * `useMicrophone` owns the take and the address of the file, and that address alone picks the
 * view: without one the stage with the record button shows, with one the playback and the send
 * row. `redo` forgets the address and so leads back to the stage. The hooks and the player all
 * report failures through the same `setError`, and both views show that text.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useOnChange } from '#/core/onChange';
import { formatClock } from '#/core/text/format';
import { usePlayer } from '#/platform/audio';
import { ErrorLine } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { Waveform } from '../attachments/waveform';
import { NOT_PLAYED, type SendClip, type Take, voiceClip, waveformOf } from './clips';
import { SendRow, useSending } from './sending';
import { useMicrophone } from './useMicrophone';

export function VoiceRecorder({ onSend }: { onSend: SendClip }) {
  const [error, setError] = useState('');
  const { take, recording, uri, start, stop, forget } = useMicrophone(setError);
  const { progress, send } = useSending(onSend, setError);

  // The address is set once a stopped recording has left a file. A recording that failed therefore
  // stays on this stage, with the reason under the button and the next attempt one tap away.
  if (!uri) {
    return (
      <Stage take={take} recording={recording} onPress={recording ? stop : start}>
        {error}
      </Stage>
    );
  }
  // The error is cleared as well, or a message about the discarded clip, such as a failed
  // playback, would still show on the stage.
  const redo = () => {
    setError('');
    forget();
  };
  return (
    <View>
      <Playback uri={uri} take={take} onFail={setError} />
      {error ? <ErrorLine>{error}</ErrorLine> : null}
      <SendRow
        again={{ label: 'Redo', icon: 'trash-2', onPress: redo }}
        progress={progress}
        onSend={() => send(voiceClip(uri, take))}
      />
    </View>
  );
}

interface StageProps {
  take: Take;
  recording: boolean;
  onPress: () => void;
  /** What went wrong. */
  children: string;
}

/**
 * While recording, the strip gets the newest 64 levels, so it moves along with the voice: at one
 * report every 80 ms that is about the last five seconds. When nothing is being recorded it gets
 * no levels. The clock shows the duration from the last report instead of running a timer of its
 * own, so it agrees with the length that is sent.
 */
function Stage({ take, recording, onPress, children }: StageProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.stage}>
      <View style={styles.strip}>
        <Waveform
          levels={recording ? take.levels.slice(-64) : []}
          bars={40}
          height={56}
          least={4}
          played={recording ? 1 : undefined}
        />
      </View>
      <Text style={styles.clock}>{formatClock(take.durationMs)}</Text>
      <Pressable
        role="button"
        aria-label={recording ? 'Stop recording' : 'Start recording'}
        onPress={onPress}
        style={({ pressed }) => [styles.record, recording && styles.stop, pressed && styles.shrunk]}
      >
        <Icon
          name={recording ? 'square' : 'mic'}
          size={28}
          color={recording ? '#FFFFFF' : c.actionPrimaryText}
        />
      </Pressable>
      <Text style={styles.hint}>
        {recording ? 'Tap to stop. Up to 5 minutes.' : 'Tap to start recording.'}
      </Text>
      {children ? <ErrorLine>{children}</ErrorLine> : null}
    </View>
  );
}

interface PlaybackProps {
  uri: string;
  take: Take;
  onFail: (reason: string) => void;
}

/** The recording as the person can listen to it before it goes out. */
function Playback({ uri, take, onFail }: PlaybackProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { position, playing, failed, play, pause } = usePlayer(uri, 100);
  // Reports when `failed` changes to true, not on each render, so the message does not come back
  // by itself after a later one has replaced it.
  useOnChange(failed, (now) => now && onFail(NOT_PLAYED));
  // The position is in seconds and the take in milliseconds: 3 s into a take of 12,000 ms gives
  // 3000 / 12000 = 0.25. A take without any length would divide by zero, so it counts as not
  // played.
  const played = take.durationMs > 0 ? (position * 1000) / take.durationMs : 0;
  return (
    <View style={styles.player}>
      <Pressable
        role="button"
        aria-label={playing ? 'Pause' : 'Play'}
        hitSlop={4}
        disabled={failed}
        onPress={playing ? pause : play}
        style={styles.play}
      >
        <Icon name={playing ? 'pause' : 'play'} size={18} color={c.actionPrimaryText} />
      </Pressable>
      <Waveform levels={waveformOf(take)} bars={40} height={32} least={3} played={played} />
      <Text style={styles.duration}>{formatClock(take.durationMs)}</Text>
    </View>
  );
}

/**
 * `record` and `play` are circles because their radius is half their width, so the numbers have to
 * change together. `stop` comes after `record` in the button's style list, which is how its colour
 * wins while recording.
 */
const useStyles = createStyles((c) => ({
  stage: { alignItems: 'center', paddingTop: 10, paddingBottom: 8 },
  strip: { flexDirection: 'row', alignSelf: 'stretch' },
  clock: {
    marginTop: 10,
    marginBottom: 16,
    fontFamily: fonts.mono,
    fontSize: 26,
    lineHeight: 32,
    color: c.textStrong,
  },
  record: {
    width: 76,
    height: 76,
    borderRadius: 38,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.actionPrimaryBg,
  },
  stop: { backgroundColor: c.danger },
  shrunk: { transform: [{ scale: 0.94 }] },
  hint: { ...type.small, marginTop: 14, color: c.textMuted },
  player: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  play: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.actionPrimaryBg,
  },
  duration: { ...type.meta, color: c.textMuted },
}));
