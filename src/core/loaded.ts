import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { createBus } from './bus';
import { reasonOf } from './server/reason';
import { ApiError } from './server/request';
import { createRetry, isRefusal, SLOW } from './workspace/retry';

export interface Loaded<T> {
  /** Absent until the first answer. It stays while the next one is on its way, and when that fails. */
  value: T | undefined;
  /** Whether `value` answers what is asked for now: only then may a screen say that there is nothing. */
  current: boolean;
  loading: boolean;
  /** Why the last load failed. */
  error: string | undefined;
  /** The server refused it: it doesn't exist, or isn't for this person. A lost request never says so. */
  gone: boolean;

  /** Loads again now. Never fails: it ends when `value` or `error` tells how it went. */
  reload(this: void): Promise<void>;
  /** Loads again after so many milliseconds, once for all that asked meanwhile, and after a load on its way. */
  reloadWithin(this: void, ms: number): void;
  /** Loads again once nobody has asked for it for so many milliseconds. */
  reloadAfter(this: void, ms: number): void;

  /** Shows what an action answered. A load that began before it changes nothing anymore. */
  show(this: void, value: T): void;
  /**
   * Changes what is shown after an action has succeeded, and in the same way what a load brings that began
   * before. So it may meet a value that has the change already.
   */
  change(this: void, edit: (value: T) => T): void;
  /**
   * Adds to what is shown, one piece at a time. When that has been loaded anew meanwhile, the piece is loaded again
   * from there. Fails as `load` does.
   */
  extend(this: void, load: (value: T) => Promise<(value: T) => T>): Promise<void>;
}

interface Options<Request, T> {
  /**
   * Keeps showing the last answer when something else is asked for, as a list does under another filter. Without
   * it a new request stands for another thing, of which the old answer says nothing. A text names the thing: the
   * answer is kept for as long as that stays the same.
   */
  keep?: boolean | string;
  /**
   * Brings an answer as far as the shown one, to which `extend` has added: that is asked for as it stands by then,
   * and absent when there is none to this request.
   */
  catchUp?: (request: Request, answer: T, shown: () => T | undefined) => Promise<T>;
}

/**
 * What a screen loads from the server, once it is shown and whenever the request says something else:
 *
 *     const { value, error, reloadWithin } = useLoaded(roomId, api.scheduled);
 *     useEffect(() => onWorkspaceEvent((event) => isOf(event, roomId) && reloadWithin(400)), [roomId, reloadWithin]);
 *
 * Requests are compared by what they say, as JSON. With null there is nothing to ask for. An answer that comes
 * late is dropped, and a load that got no answer is tried again by itself.
 */
export function useLoaded<Request, T>(
  request: Request | null,
  load: (request: Request) => Promise<T>,
  { keep = false, catchUp }: Options<Request, T> = {},
): Loaded<T> {
  const key = request === null ? null : JSON.stringify(request);
  const thing = keep === false || key === null ? key : String(keep);
  const [held, setHeld] = useState(() => ({ thing, loader: createLoader<T>() }));
  // Whatever still happens for the thing before, such as an action's answer, goes to its own loader.
  if (held.thing !== thing) setHeld({ thing, loader: createLoader() });
  const { loader } = held;

  const ask = useEffectEvent((shown: () => T | undefined) => {
    const asked = request as Request;
    const answer = load(asked);
    return catchUp ? answer.then((first) => catchUp(asked, first, shown)) : answer;
  });
  useEffect(() => (key === null ? undefined : loader.start(key, (shown) => ask(shown))), [loader, key]);

  const { value, answers, loading, failure } = useSyncExternalStore(loader.subscribe, loader.state);
  const { reload, reloadWithin, reloadAfter, show, change, extend } = loader;
  return {
    value,
    current: answers !== undefined && answers === key,
    loading: loading && key !== null,
    error: failure && reasonOf(failure.error),
    gone: failure !== undefined && isGone(failure.error),
    reload,
    reloadWithin,
    reloadAfter,
    show,
    change,
    extend,
  };
}

interface State<T> {
  value?: T;
  /** The request that `value` answers. */
  answers?: string;
  loading: boolean;
  failure?: { error: unknown };
}

type Ask<T> = (shown: () => T | undefined) => Promise<T>;

function createLoader<T>() {
  const changes = createBus();
  let state: State<T> = { loading: true };
  const set = (next: Partial<State<T>>) => {
    state = { ...state, ...next };
    changes.emit();
  };

  /** What is asked for, and how; absent while nobody looks. */
  let asked: { key: string; ask: Ask<T> } | undefined;
  /** Loads are counted: the newest that began, and the one whose answer is shown. */
  let newest = 0;
  let shown = 0;
  /** When the newest one began. */
  let began = 0;
  /** The request to whose answer something is being added. */
  let extending: string | undefined;

  /** What was changed while a load was on its way, with the newest one of that moment. */
  let edits: { during: number; edit: (value: T) => T }[] = [];

  let planned: ReturnType<typeof setTimeout> | undefined;
  const unplan = () => {
    clearTimeout(planned);
    planned = undefined;
  };
  const retry = createRetry(() => reload());

  async function reload(): Promise<void> {
    if (!asked) return;
    unplan();
    retry.cancel();
    const { key, ask } = asked;
    newest += 1;
    const turn = newest;
    began = Date.now();
    if (!state.loading) set({ loading: true });
    try {
      const answer = await ask(() => (asked?.key === key && state.answers === key ? state.value : undefined));
      // An answer that a newer load has overtaken still counts until that one is answered.
      if (asked?.key !== key || turn < shown) return;
      shown = turn;
      const value = edits.reduce<T>((now, { during, edit }) => (during < turn ? now : edit(now)), answer);
      edits = edits.filter(({ during }) => during > turn);
      set({ value, answers: key, failure: undefined, loading: state.loading && turn < newest });
    } catch (error) {
      if (asked?.key !== key || turn < newest) return;
      set({ failure: { error }, loading: false });
      if (!isRefusal(error)) retry.later();
    }
  }

  function keepEdit(edit: (value: T) => T): void {
    if (state.loading) edits.push({ during: newest, edit });
  }

  function reloadWithin(ms: number): void {
    if (!asked) return;
    planned ??= setTimeout(() => {
      planned = undefined;
      // News never ends in a large team: a load that takes longer would soon have many others beside it.
      if (state.loading && Date.now() - began < SLOW) reloadWithin(ms);
      else reload();
    }, ms);
  }

  return {
    subscribe: changes.subscribe,
    state: () => state,

    /** Returns what ends it. */
    start(key: string, ask: Ask<T>): () => void {
      asked = { key, ask };
      reload();
      return () => {
        asked = undefined;
        unplan();
        retry.cancel();
      };
    },

    reload,
    reloadWithin,
    reloadAfter(ms: number): void {
      unplan();
      if (asked) planned = setTimeout(reload, ms);
    },

    show(value: T): void {
      keepEdit(() => value);
      set({ value, answers: state.answers ?? asked?.key, failure: undefined });
    },
    change(edit: (value: T) => T): void {
      keepEdit(edit);
      if (state.answers !== undefined) set({ value: edit(state.value as T) });
    },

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

/** The server says that it doesn't exist, or isn't for this person. */
export function isGone(error: unknown): boolean {
  return error instanceof ApiError && [403, 404, 410].includes(error.status);
}
