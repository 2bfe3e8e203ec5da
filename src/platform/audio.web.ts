/*
 * Plays one sound through the browser's `Audio` element, whose own state is what counts. Its
 * events, and a timer while it plays, copy that state into React, so `playing` follows the element
 * and not the tap. `pause` is handed to `useSoundTurn`, and `play` takes the turn before it starts
 * the element.
 */
import { useEffect, useRef, useState } from 'react';
import { useSoundTurn } from './soundTurns';
import type { Player } from './types';

export type { Player } from './types';

const AT_REST = { position: 0, duration: 0, playing: false, finished: false, failed: false };
const CHANGES = ['durationchange', 'play', 'pause', 'seeked', 'ended', 'error'];

export function usePlayer(uri: string, everyMs: number): Player {
  const sound = useRef<HTMLAudioElement>(null);
  const [status, setStatus] = useState(AT_REST);

  useEffect(() => {
    const element = new Audio(uri);
    sound.current = element;
    const report = () =>
      setStatus({
        position: element.currentTime,
        duration: knownDuration(element),
        playing: !element.paused && !element.ended,
        finished: element.ended,
        failed: element.error !== null,
      });
    for (const change of CHANGES) element.addEventListener(change, report);
    const reports = setInterval(() => element.paused || report(), everyMs);
    // The listeners go before the pause, whose event would otherwise still report for a sound that
    // was put away.
    return () => {
      clearInterval(reports);
      for (const change of CHANGES) element.removeEventListener(change, report);
      element.pause();
      element.removeAttribute('src');
    };
  }, [uri, everyMs]);

  const pause = () => sound.current?.pause();
  const takeTurn = useSoundTurn(pause);
  return {
    ...status,
    play() {
      const element = sound.current;
      if (!element) return;
      takeTurn();
      const duration = knownDuration(element);
      // The last 0.05 seconds count as the end: a clip of 6 seconds that stands at 5.96 starts
      // again from 0. An unknown length is 0 and leaves only `ended` to decide.
      if (element.ended || (duration > 0 && element.currentTime >= duration - 0.05)) element.currentTime = 0;
      // `play` rejects when a pause comes before the first sound, which is no failure.
      element.play().catch(() => {});
    },
    pause,
    seek(seconds) {
      if (sound.current) sound.current.currentTime = seconds;
    },
  };
}

/** The browser calls its own recordings endless, which is as good as an unknown length. */
function knownDuration({ duration }: HTMLAudioElement): number {
  // Before the browser knows the length it is NaN, which becomes 0 too.
  return Number.isFinite(duration) ? duration : 0;
}
