import { createLoader, keepCurrent } from '#/core/loader';
import { memoized } from '#/core/memoized';
import { reasonOf } from '#/core/server/reason';
import { type Source, useSource } from '#/core/source';

interface State<T> {
  /** Absent until the first load that succeeded. It stays when a later one fails. */
  value?: T;
  /** Whether nothing may have changed since `value` was asked for: only then does it say what there isn't. */
  current: boolean;
  /** How the last load failed. */
  failure?: { error: unknown };
}

export interface Shared<T> extends Source<State<T>> {
  /** Loads it again now. Never fails: it ends when the state tells how it went. */
  reload(this: void): Promise<void>;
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
 * without news it takes to load again: changes often come several at a time. Without it no event tells of changes, and
 * whoever comes to see it has it loaded again.
 */
export function createShared<T>(load: (before: T | undefined) => Promise<T>, pause?: number): Shared<T> {
  const loader = createLoader<T>();
  let screens = 0;
  loader.ask('', (shown) => load(shown()));
  // One object for as long as it says the same: it is compared with every change.
  const stateOf = memoized(
    (value: T | undefined, current: boolean, failure: State<T>['failure']): State<T> => ({
      value,
      current,
      failure,
    }),
  );

  let stopFollowing = pause === undefined ? () => {} : keepCurrent(loader);

  return {
    current() {
      const { value, fresh, failure } = loader.state();
      return stateOf(value, fresh, failure);
    },
    subscribe(screen) {
      // Loaded anew for whoever comes, it needn't be followed before: there may be one for each card.
      if (pause === undefined && screens === 0) {
        loader.doubt();
        stopFollowing = keepCurrent(loader);
      }
      screens += 1;
      const stops = [loader.subscribe(screen), loader.look()];
      return () => {
        screens -= 1;
        for (const stop of stops) stop();
        if (pause === undefined && screens === 0) stopFollowing();
      };
    },
    reload: loader.reload,
    refresh: loader.refresh,
    outdate() {
      loader.doubt();
      loader.reloadAfter(pause ?? 0);
    },
    change: loader.change,
  };
}

export interface SharedList<T> extends Pick<Shared<T>, 'reload' | 'change'> {
  /** Absent until the first answer. It stays when a later load fails. */
  value: T | undefined;
  /** Whether `value` says what there isn't, too. */
  current: boolean;
  /** Why the last load failed. */
  error: string | undefined;
}

/** For where there is nothing to ask for. */
export const NOTHING: Shared<never> = {
  current: () => UNKNOWN,
  subscribe: () => () => {},
  reload: async () => {},
  refresh() {},
  outdate() {},
  change() {},
};
const UNKNOWN = { current: false };

/** All of it, for a screen. Nothing is asked for where a server doesn't have it. */
export function useShared<T>(shared: Shared<T> = NOTHING): SharedList<T> {
  const { value, current, failure } = useSource(shared);
  const { reload, change } = shared;
  return { value, current, error: failure && reasonOf(failure.error), reload, change };
}
