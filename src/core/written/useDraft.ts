import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { onForeground } from '#/platform/appState';
import { useUnsent } from '#/platform/unfinished';
import type { Draft } from './draft';
import type { Written } from './types';

/** Shows a draft in a box, for as long as that is on screen. With `over` the box begins with that instead. */
export function useDraft(draft: Draft, over?: string): Written {
  const now = useSyncExternalStore(draft.subscribe, draft.now, draft.now);
  /** The text `over`, until the draft has it. */
  const [first, setFirst] = useState(over);
  useUnsent(now.picked.length > 0);

  const open = useEffectEvent(() => {
    setFirst(undefined);
    return draft.open(first);
  });
  useEffect(() => {
    const close = open();
    const stop = onForeground((active) => !active && draft.flush());
    return () => {
      stop();
      close();
    };
  }, [draft]);

  return first === undefined ? now : { ...now, text: first };
}
