import { useAudioPlayer, useAudioPlayerStatus } from 'expo-audio';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { onForeground } from './appState';
import { setAudioMode } from './audioMode';
import { keepScreenOn } from './screen';
import { useSoundTurn } from './soundTurns';
import type { Player } from './types';

export type { Player } from './types';

const NEARLY_OVER = 0.05;

let modeSet = false;

/**
 * A player for one sound, at rest until told to play. It reports its position every `everyMs`. Leaving the screen or
 * the app pauses it, and only the person starts it again.
 */
export function usePlayer(uri: string, everyMs: number): Player {
  const player = useAudioPlayer(uri, { updateInterval: everyMs });
  const status = useAudioPlayerStatus(player);
  /** From the tap on, also while the sound loads. */
  const [playing, setPlaying] = useState(false);
  const paused = useRef(true);
  /** There is nothing to hear yet, or no more until the connection has caught up. */
  const dry = useRef(true);
  const [failed, setFailed] = useState(false);

  const pause = () => {
    paused.current = true;
    setPlaying(false);
    player.pause();
  };
  const takeTurn = useSoundTurn(pause);
  const leave = useEffectEvent(pause);
  useEffect(() => onForeground((active) => active || leave()), []);
  // A player that is let go while it plays would keep the phone's sound: the music that it interrupted would
  // never come back.
  useLayoutEffect(
    () => () => {
      paused.current = true;
      player.pause();
      // The library would keep the player for as long as the app runs.
      player.remove();
    },
    [player],
  );

  /**
   * Playing silences other apps, and only a sound that was heard lets them go on. So a sound that still loads
   * isn't started yet: the person may leave it, or it may fail, before its first second.
   */
  const start = () => {
    if (player.isLoaded) player.play();
  };
  useEffect(() => {
    setFailed(false);
    dry.current = true;
    const reports = player.addListener('playbackStatusUpdate', ({ error, playbackState }) => {
      if (playbackState === 'buffering') dry.current = true;
      else if (playbackState === 'ready' && dry.current) {
        dry.current = false;
        if (!paused.current) player.play();
      }
      // Only one report carries the error. The next one, which comes at once, has forgotten it.
      if (!error) return;
      setFailed(true);
      setPlaying(false);
    });
    return () => reports.remove();
  }, [player]);

  const follow = useEffectEvent((sounds: boolean) => {
    // After a call or another app's sound the library goes on by itself, also with what was paused meanwhile.
    if (sounds && paused.current) player.pause();
    else setPlaying(sounds);
  });
  useEffect(() => {
    follow(status.playing);
    return status.playing ? keepScreenOn() : undefined;
  }, [status.playing]);

  return {
    position: status.currentTime,
    duration: status.duration,
    playing,
    finished: status.didJustFinish,
    failed,
    play() {
      if (!modeSet) {
        modeSet = true;
        setAudioMode({ allowsRecording: false }).catch(() => {
          modeSet = false;
        });
      }
      takeTurn();
      paused.current = false;
      setPlaying(true);
      const over = player.duration > 0 && player.currentTime >= player.duration - NEARLY_OVER;
      if (status.didJustFinish || over) player.seekTo(0).then(() => paused.current || start());
      else start();
    },
    pause,
    seek: (seconds) => void player.seekTo(seconds),
  };
}
