import { setAudioModeAsync, useAudioPlayer, useAudioPlayerStatus } from 'expo-audio';
import { useEffect, useState } from 'react';
import { keepScreenOn } from './screen';
import type { Player } from './types';

export type { Player } from './types';

/** From now on sounds play even while the phone is silenced. */
export async function playWhenSilenced(): Promise<void> {
  await setAudioModeAsync({ playsInSilentMode: true });
}

const NEARLY_OVER = 0.05;

/** A player for one sound, at rest until told to play. It reports its position every `everyMs`. */
export function usePlayer(uri: string, everyMs: number): Player {
  const player = useAudioPlayer(uri, { updateInterval: everyMs });
  const status = useAudioPlayerStatus(player);
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    setFailed(false);
    // Only one report carries the error. The next one, which comes at once, has forgotten it.
    const reports = player.addListener('playbackStatusUpdate', ({ error }) => error && setFailed(true));
    return () => reports.remove();
  }, [player]);
  useEffect(() => (status.playing ? keepScreenOn() : undefined), [status.playing]);
  return {
    position: status.currentTime,
    duration: status.duration,
    playing: status.playing,
    finished: status.didJustFinish,
    failed,
    play() {
      const over = player.duration > 0 && player.currentTime >= player.duration - NEARLY_OVER;
      if (status.didJustFinish || over) player.seekTo(0).then(() => player.play());
      else player.play();
    },
    pause: () => player.pause(),
    seek: (seconds) => void player.seekTo(seconds),
  };
}
