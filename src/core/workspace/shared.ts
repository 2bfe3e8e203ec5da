import { createBus } from '#/core/bus';
import type { Source } from '#/core/source';
import { onConnected } from './buses';
import { createRetry, isRefusal, SLOW } from './retry';

interface State<T> {
  /** Absent until the first load that succeeded. It stays when a later one fails. */
  value?: T;
  /** Whether nothing may have changed since `value` was asked for: only then does it say what there isn't. */
  current: boolean;
  /** How the last load failed. */
  failure?: { error: unknown };
}

export interface Shared<T> extends Source<State<T>> {
  /** Loads it again. However many ask during a load, one more follows it. */
  refresh(this: void): void;
  /** It may have changed: it is loaded again once such news have paused, or else when it is next shown. */
  outdate(this: void): void;
  /** Shows at once what an event tells, whatever a load brings that began before it. */
  change(this: void, edit: (value: T) => T): void;
}

/**
 * What several screens show of one workspace, loaded once for all of them. It is kept current while one of them is
 * there, and what was missed meanwhile is made up for when the next one comes. `pause` is how many milliseconds
 * without news it takes to load again: changes often come several at a time.
 */
export function createShared<T>(load: (before: T | undefined) => Promise<T>, pause: number): Shared<T> {
  const changes = createBus();
  let state: State<T> = { current: false };
  let screens = 0;
  /** Something may have changed since the last load began. */
  let outdated = true;
  let loading = false;
  /** Loads are counted: an older one was given up. */
  let newest = 0;
  let began = 0;
  /** Set when another load is to follow the one on its way, at the latest when nobody waits for that any more. */
  let onceMore: ReturnType<typeof setTimeout> | undefined;
  /** What events have told during the load. */
  let edits: ((value: T) => T)[] = [];
  let planned: ReturnType<typeof setTimeout> | undefined;
  const retry = createRetry(refreshIfShown);

  async function refresh(): Promise<void> {
    const wait = began + SLOW - Date.now();
    if (loading && wait > 0) {
      onceMore ??= setTimeout(refresh, wait);
      return;
    }
    unplan();
    retry.cancel();
    clearTimeout(onceMore);
    onceMore = undefined;
    newest += 1;
    const turn = newest;
    began = Date.now();
    loading = true;
    outdated = false;
    edits = [];
    try {
      const answer = await load(state.value);
      if (turn !== newest) return;
      state = { value: edits.reduce<T>((value, edit) => edit(value), answer), current: !outdated };
    } catch (error) {
      if (turn !== newest) return;
      outdated = true;
      state = { ...state, failure: { error } };
      if (!isRefusal(error)) retry.later();
    }
    loading = false;
    changes.emit();
    if (onceMore) refresh();
  }

  function unplan() {
    clearTimeout(planned);
    planned = undefined;
  }

  function refreshIfShown() {
    unplan();
    if (screens > 0) refresh();
  }

  function doubt() {
    outdated = true;
    if (!state.current) return;
    state = { ...state, current: false };
    changes.emit();
  }

  onConnected(() => {
    doubt();
    refreshIfShown();
  });

  return {
    current: () => state,
    subscribe(screen) {
      const unsubscribe = changes.subscribe(screen);
      screens += 1;
      if (outdated && !planned) refresh();
      return () => {
        screens -= 1;
        unsubscribe();
      };
    },
    refresh,
    outdate() {
      doubt();
      unplan();
      if (screens > 0) planned = setTimeout(refreshIfShown, pause);
    },
    change(edit) {
      if (loading) edits.push(edit);
      if (state.value === undefined) return;
      state = { ...state, value: edit(state.value) };
      changes.emit();
    },
  };
}
