import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useOnChange } from '#/core/onChange';
import type { Attachment } from '#/core/records/messages';
import { formatClock } from '#/core/text/format';
import { type Player, usePlayer } from '#/platform/audio';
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

  const player = useRef<Player>(null);
  const toggle = () => {
    if (!started) setStarted(true);
    else if (playing) player.current?.pause();
    else player.current?.play();
  };

  const fail = () => {
    // The next tap tries again, with a new player.
    setStarted(false);
    setPlaying(false);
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
        <Playback ref={player} url={file.url} onPlaying={setPlaying} onMove={setPosition} onFail={fail} />
      )}
    </View>
  );
}

interface PlaybackProps {
  ref: Ref<Player>;
  url: string;
  /** Whether it plays. Other things than the button pause it, such as a call. */
  onPlaying: (playing: boolean) => void;
  /** The position in milliseconds; 0 again after the end. */
  onMove: (position: number) => void;
  onFail: () => void;
}

/** The player itself, which begins at once. A row gets one only with its first tap: there may be hundreds. */
function Playback({ ref, url, onPlaying, onMove, onFail }: PlaybackProps) {
  // A message that changes, as by its transcript, may bring another address for the same clip.
  const [begunWith] = useState(url);
  const player = usePlayer(begunWith, 120);
  const { playing, position, finished, failed, play } = player;
  useImperativeHandle(ref, () => player);

  const begin = useEffectEvent(play);
  useEffect(() => begin(), []);
  useOnChange(playing, onPlaying);
  useOnChange(finished ? 0 : Math.round(position * 1000), onMove);
  useOnChange(failed, (now) => now && onFail());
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
