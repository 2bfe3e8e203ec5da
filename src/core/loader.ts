import { createBurst } from './burst';
import { createBus } from './bus';
import { onConnected, onDoubt } from './workspace/buses';
import { createRetry, isRefusal, SLOW } from './workspace/retry';
import { reuseParts } from './workspace/reuse';

interface State<T> {
  /** Absent until the first load that succeeded. It stays when a later one fails. */
  value?: T;
  /** What `value` is the answer to. */
  answers?: string;
  /** Whether nothing may have changed since `value` was asked for. */
  fresh: boolean;
  loading: boolean;
  /** How the last load failed. */
  failure?: { error: unknown };
}

/** Asks the server. `shown` gives the answer to the same request that is on screen by then, if any. */
type Ask<T> = (shown: () => T | undefined) => Promise<T>;

export type Loader<T> = ReturnType<typeof createLoader<T>>;

/**
 * Loads the same thing again and again, and knows which answer counts and what it doesn't know yet. A load that got
 * no answer is tried again by itself. It rests while nobody looks, and makes up for that when somebody does.
 *
 * An answer that says the same changes nothing, unless each one is `another` thing: a page that didn't open may do so
 * from the same address.
 */
export function createLoader<T>({ another = false } = {}) {
  const changes = createBus();
  let state: State<T> = { fresh: false, loading: true };
  const set = (next: Partial<State<T>>) => {
    state = { ...state, ...next };
    changes.emit();
  };

  let asked: { key: string; ask: Ask<T> } | undefined;
  let lookers = 0;
  /** Loads are counted: the newest that began, and the one whose answer is shown. */
  let newest = 0;
  let shown = 0;
  /** When the newest one began. */
  let began = 0;
  /** Something may have changed since then. */
  let outdated = true;
  /** The request to whose answer something is being added. */
  let extending: string | undefined;

  /** Changes made while a load was on its way, each with the newest load of that moment. */
  let edits: { during: number; edit: (value: T) => T }[] = [];
  const keepEdit = (edit: (value: T) => T) => {
    if (state.loading) edits.push({ during: newest, edit });
  };

  /** Lets the next load wait until news pauses. */
  const news = createBurst();
  /** The load that follows the one on its way, at the latest when that has taken too long. */
  let following: ReturnType<typeof setTimeout> | undefined;
  const unplan = () => {
    news.cancel();
    clearTimeout(following);
    following = undefined;
  };
  const retry = createRetry(() => reload());

  async function reload(): Promise<void> {
    unplan();
    retry.cancel();
    outdated = true;
    if (!asked || lookers === 0) return;
    const { key, ask } = asked;
    newest += 1;
    const turn = newest;
    began = Date.now();
    outdated = false;
    if (!state.loading) set({ loading: true });
    try {
      const answer = await ask(() => (asked?.key === key && state.answers === key ? state.value : undefined));
      // An answer that a newer load has overtaken still counts until that one is answered.
      if (asked?.key !== key || turn < shown) return;
      shown = turn;
      const value = edits.reduce<T>((now, { during, edit }) => (during < turn ? now : edit(now)), answer);
      edits = edits.filter(({ during }) => during > turn);
      const last = turn === newest;
      set({
        value: another ? value : reuseParts(state.value, value),
        answers: key,
        fresh: last && !outdated,
        loading: !last && state.loading,
        failure: undefined,
      });
    } catch (error) {
      if (asked?.key !== key || turn < newest) return;
      outdated = true;
      set({ failure: { error }, fresh: false, loading: false });
      if (!isRefusal(error)) retry.later();
    }
    if (following && turn === newest) reload();
  }

  function refresh(): void {
    // News never ends in a large team: a slow load would soon have many others beside it.
    const wait = state.loading ? began + SLOW - Date.now() : 0;
    if (wait <= 0) {
      reload();
      return;
    }
    outdated = true;
    following ??= setTimeout(reload, wait);
  }

  function plan(ms: number) {
    outdated = true;
    if (lookers > 0) news.add(ms, refresh);
  }

  return {
    subscribe: changes.subscribe,
    state: () => state,

    /** What is asked for from now on, and how. The answer to anything else doesn't count any more. */
    ask(key: string, ask: Ask<T>): void {
      if (asked?.key !== key) outdated = true;
      asked = { key, ask };
    },
    /** Loads, and keeps what is shown current, until the last who looks has called what this returns. */
    look(): () => void {
      lookers += 1;
      if (outdated && !news.isOn()) reload();
      return () => {
        lookers -= 1;
        if (lookers > 0) return;
        unplan();
        retry.cancel();
      };
    },

    /** Loads again now. Never fails: it ends when `value` or `failure` tells how it went. */
    reload,
    /** Loads again, once for all that ask during a load, and after it. */
    refresh,
    /** Loads again after so many milliseconds, once for all that asked meanwhile. */
    reloadWithin(ms: number): void {
      if (!news.isOn()) plan(ms);
    },
    /** Loads again once nobody has asked for it for so many milliseconds, or has for too long. */
    reloadAfter: plan,
    /** The value may have changed, and isn't loaded again yet. */
    doubt(): void {
      outdated = true;
      if (state.fresh) set({ fresh: false });
    },

    /** Shows what an action answered. A load that began before it changes nothing any more. */
    show(value: T): void {
      keepEdit(() => value);
      set({ value, answers: state.answers ?? asked?.key, failure: undefined });
    },
    /**
     * Changes what is shown, and in the same way what a load brings that began before. So it may meet a value that has
     * the change already.
     */
    change(edit: (value: T) => T): void {
      keepEdit(edit);
      if (state.answers !== undefined) set({ value: edit(state.value as T) });
    },

    /**
     * Adds to what is shown, one piece at a time. When that has been loaded anew meanwhile, the piece is loaded again
     * from there. Fails as `load` does.
     */
    async extend(load: (value: T) => Promise<(value: T) => T>): Promise<void> {
      const key = state.answers;
      if (key === undefined || extending === key) return;
      extending = key;
      try {
        while (state.answers === key) {
          const from = shown;
          const add = await load(state.value as T);
          if (from !== shown) continue;
          set({ value: add(state.value as T) });
          break;
        }
      } finally {
        if (extending === key) extending = undefined;
      }
    },
  };
}

/** Loads again whenever the value may have changed without an event. Returns what ends that. */
export function keepCurrent(loader: Pick<Loader<unknown>, 'doubt' | 'reload' | 'refresh'>): () => void {
  const stops = [
    onConnected(() => {
      loader.doubt();
      // A load on its way may have died with the connection before.
      loader.reload();
    }),
    onDoubt(() => {
      loader.doubt();
      loader.refresh();
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
