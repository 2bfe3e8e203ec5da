import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useOnChange } from '#/core/onChange';
import { reasonOf } from '#/core/server/reason';
import { onForeground } from '#/platform/appState';
import { tapFeedback } from '#/platform/haptics';
import { askMicrophone, type Recording, startRecording } from '#/platform/recorder';
import { useScreenFocused } from '#/platform/screenFocused';
import { useUnsent } from '#/platform/unfinished';
import { useStillOpen } from '#/ui/stillOpen';
import { heard, NO_TAKE, NOT_RECORDED, type Take } from './clips';

const LONGEST_MS = 300_000;

/** Records one voice clip after the other, each at most five minutes long. */
export function useMicrophone(onFail: (reason: string) => void) {
  const [take, setTake] = useState<Take>(NO_TAKE);
  const [recording, setRecording] = useState(false);
  useUnsent(recording);
  const [uri, setUri] = useState<string | null>(null);
  const running = useRef<Recording>(null);
  const starting = useRef(false);
  const stillOpen = useStillOpen();

  useEffect(
    () => () => {
      running.current?.stop().catch(() => {});
      running.current = null;
    },
    [],
  );

  const stop = async () => {
    const ended = running.current;
    if (!ended) return;
    running.current = null;
    try {
      const saved = await ended.stop();
      if (saved) setUri(saved);
      else onFail(NOT_RECORDED);
      tapFeedback('light');
    } catch (error) {
      onFail(reasonOf(error, NOT_RECORDED));
    }
    setRecording(false);
  };

  // Leaving the app ends the recording, or the phone would listen again when the person returns hours later.
  const left = useRef(false);
  const leave = useEffectEvent(() => {
    left.current = true;
    stop();
  });
  useEffect(() => onForeground((active) => void (active || leave())), []);
  // A notification's tap leads away without closing the recorder, which would listen on unseen.
  useOnChange(useScreenFocused(), (inFront) => void (inFront || leave()));

  const begin = async () => {
    if (!(await askMicrophone())) {
      onFail("Wickloft can't use the microphone. Allow it in Settings.");
      return;
    }
    // The person may have closed the sheet while the phone asked, or later while the recorder got ready.
    if (!stillOpen()) return;
    setTake(NO_TAKE);
    left.current = false;
    const begun = await startRecording(80, (report) => {
      setTake((soFar) => heard(soFar, report));
      if (report.durationMs >= LONGEST_MS) stop();
    });
    if (!stillOpen() || left.current) {
      await begun.stop();
      return;
    }
    running.current = begun;
    setRecording(true);
    tapFeedback('medium');
  };

  const start = async () => {
    if (starting.current) return;
    starting.current = true;
    onFail('');
    try {
      await begin();
    } catch (error) {
      onFail(reasonOf(error, NOT_RECORDED));
    }
    starting.current = false;
  };

  const forget = () => {
    setUri(null);
    setTake(NO_TAKE);
  };

  return { take, recording, uri, start, stop, forget };
}
