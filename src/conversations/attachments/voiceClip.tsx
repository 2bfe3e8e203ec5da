import { useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';
import type { Attachment } from '#/core/records/messages';
import { formatClock } from '#/core/text/format';
import { playWhenSilenced, usePlayer } from '#/platform/audio';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { radius, type } from '#/ui/tokens';
import { ClipTranscript } from './transcript';
import { Waveform } from './waveform';

interface VoiceClipProps {
  file: Attachment;
  width: number;
}

let heardWhenSilenced = false;

/** A voice clip, played where it stands. */
export function VoiceClip({ file, width }: VoiceClipProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const [started, setStarted] = useState(false);
  const [playing, setPlaying] = useState(false);
  const [position, setPosition] = useState(0);
  const { durationMs = 0, waveform = [] } = file.clip ?? {};
  const played = durationMs > 0 ? position / durationMs : 0;

  const toggle = () => {
    if (!heardWhenSilenced) {
      heardWhenSilenced = true;
      playWhenSilenced().catch(() => {});
    }
    setStarted(true);
    setPlaying(!playing);
  };

  const fail = () => {
    setPlaying(false);
    // The next tap tries again, with a new player.
    setStarted(false);
    toast.fail("Couldn't play this clip.");
  };

  return (
    <View style={{ width }}>
      <View style={styles.card}>
        <Pressable
          role="button"
          aria-label={playing ? 'Pause voice clip' : 'Play voice clip'}
          hitSlop={6}
          onPress={toggle}
          style={styles.button}
        >
          <Icon name={playing ? 'pause' : 'play'} size={16} color={c.actionPrimaryText} />
        </Pressable>
        <Waveform
          levels={waveform}
          bars={36}
          height={28}
          least={3}
          played={playing || played > 0 ? played : undefined}
        />
        <Text style={styles.time}>{formatClock(position || durationMs)}</Text>
      </View>
      <ClipTranscript file={file} />
      {started && (
        <Playback
          url={file.url}
          playing={playing}
          onMove={setPosition}
          onEnd={() => setPlaying(false)}
          onFail={fail}
        />
      )}
    </View>
  );
}

interface PlaybackProps {
  url: string;
  playing: boolean;
  /** The position in milliseconds; 0 again after the end. */
  onMove: (position: number) => void;
  onEnd: () => void;
  onFail: () => void;
}

/** The player itself. Rows get one with their first tap only: a long past would hold hundreds. */
function Playback({ url, playing, onMove, onEnd, onFail }: PlaybackProps) {
  const player = usePlayer(url, 120);
  const { position, finished, failed } = player;

  const follow = useEffectEvent(() => (playing ? player.play() : player.pause()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of `playing` starts or stops it
  useEffect(() => follow(), [playing]);

  const report = useEffectEvent(() => {
    if (finished) onEnd();
    onMove(finished ? 0 : Math.round(position * 1000));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports go by what the player tells
  useEffect(() => report(), [position, finished]);

  const tellFailure = useEffectEvent(onFail);
  useEffect(() => {
    if (failed) tellFailure();
  }, [failed]);
  return null;
}

const useStyles = createStyles((c) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  button: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.actionPrimaryBg,
  },
  time: { ...type.meta, minWidth: 36, textAlign: 'right', color: c.textMuted },
}));
