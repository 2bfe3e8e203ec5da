import { createLoader } from '#/core/loader';
import { memoized } from '#/core/memoized';
import type { Source } from '#/core/source';
import { onOutdated } from './buses';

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
  const loader = createLoader<T>();
  loader.ask('', (shown) => load(shown()));
  // One object for as long as it says the same: it is compared with every change.
  const stateOf = memoized(
    (value: T | undefined, current: boolean, failure: State<T>['failure']): State<T> => ({
      value,
      current,
      failure,
    }),
  );

  onOutdated(() => {
    loader.doubt();
    loader.refresh();
  });

  return {
    current() {
      const { value, fresh, failure } = loader.state();
      return stateOf(value, fresh, failure);
    },
    subscribe(screen) {
      const stops = [loader.subscribe(screen), loader.look()];
      return () => {
        for (const stop of stops) stop();
      };
    },
    refresh: loader.refresh,
    outdate() {
      loader.doubt();
      loader.reloadAfter(pause);
    },
    change: loader.change,
  };
}
