import { useLayoutEffect, useRef } from 'react';

/** Something has just been typed, and isn't drawn yet. */
let undrawn = false;

/** For the shared text fields: what to call when something is typed. It counts as drawn once the field is. */
export function useNoteTyped(): () => void {
  useLayoutEffect(() => {
    undrawn = false;
  });
  return noteTyped;
}

function noteTyped() {
  undrawn = true;
}

/**
 * Lets a press wait until what was typed is drawn. A busy phone hands over the last letters and the press at
 * once: without the wait, the press would send or change the text without those letters. It does nothing if
 * `act` has gone by then.
 */
export function useAfterTyping<Args extends unknown[]>(
  act: ((...args: Args) => void) | null | undefined,
): ((...args: Args) => void) | undefined {
  const latest = useRef(act);
  useLayoutEffect(() => {
    latest.current = act;
  });
  if (!act) return undefined;
  return (...args) => {
    if (undrawn) setTimeout(() => latest.current?.(...args));
    else act(...args);
  };
}
