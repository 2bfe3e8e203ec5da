import { useLayoutEffect, useRef } from 'react';

/** Something has just been typed, and isn't drawn yet. */
let undrawn = false;

/** For the shared text fields: what to call when something is typed. It counts as drawn with the field. */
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
 * A busy phone hands over the last letters and the press that follows them at once: acting on what is drawn by then
 * would send or change the text without them. The press waits that moment. It does nothing where they leave it nothing
 * to do.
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
