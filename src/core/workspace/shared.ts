import { createLoader, keepCurrent } from '#/core/loader';
import { memoized } from '#/core/memoized';
import { reasonOf } from '#/core/server/reason';
import { type Source, useSource } from '#/core/source';

interface State<T> {
  /** Absent until the first load that succeeded. It stays when a later one fails. */
  value?: T;
  /** Whether `value` is up to date. If not, there may be things that it lacks. */
  current: boolean;
  /** How the last load failed. */
  failure?: { error: unknown };
}

export interface Shared<T> extends Source<State<T>> {
  /** Loads it again now. Never fails: it ends when the state tells how it went. */
  reload(this: void): Promise<void>;
  /** Loads it again. However many ask during a load, one more follows it. */
  refresh(this: void): void;
  /** The value may have changed. It is loaded again once such news have paused, or when it is next shown. */
  outdate(this: void): void;
  /** Shows at once what an event tells, whatever a load brings that began before it. */
  change(this: void, edit: (value: T) => T): void;
}

/**
 * What several screens show of one workspace, loaded once for all of them. It is kept current while one of
 * them is there, and what was missed meanwhile is made up for when the next one comes. `pause` is how many
 * milliseconds without news it takes to load again: changes often come several at a time. Leave it out where
 * no event tells of changes: then the first screen that comes has it loaded again.
 */
export function createShared<T>(load: (before: T | undefined) => Promise<T>, pause?: number): Shared<T> {
  const loader = createLoader<T>();
  let screens = 0;
  loader.ask('', (shown) => load(shown()));
  // The same object until something in it changes: screens compare it with every change.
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
      // The first screen that comes has this loaded anew, so nothing needs to follow events before: there may
      // be one for each card.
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
  /** Whether `value` is up to date. If not, there may be things that it lacks. */
  current: boolean;
  /** Why the last load failed. */
  error: string | undefined;
}

/** Stands in where the server doesn't have something: never loads. */
export const NOTHING: Shared<never> = {
  current: () => UNKNOWN,
  subscribe: () => () => {},
  reload: async () => {},
  refresh() {},
  outdate() {},
  change() {},
};
const UNKNOWN = { current: false };

/** A shared value, for a screen. Pass nothing where the server doesn't have it: then nothing is loaded. */
export function useShared<T>(shared: Shared<T> = NOTHING): SharedList<T> {
  const { value, current, failure } = useSource(shared);
  const { reload, change } = shared;
  return { value, current, error: failure && reasonOf(failure.error), reload, change };
}
