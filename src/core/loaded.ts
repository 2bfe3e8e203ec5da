import { useEffect, useEffectEvent, useState } from 'react';
import { createLoader, keepCurrent, type Loader } from './loader';
import { reasonOf } from './server/reason';
import { useSourceValue } from './source';
import { onConnected } from './workspace/buses';
import { useTeamKnown } from './workspace/onceKnown';
import { isGone } from './workspace/retry';

export interface Loaded<T>
  extends Pick<
    Loader<T>,
    'reload' | 'refresh' | 'reloadWithin' | 'reloadAfter' | 'show' | 'change' | 'extend'
  > {
  /**
   * Absent until the first answer, and until the team is known: nearly everything names people or places. It stays while
   * the next one is on its way, and when that fails.
   */
  value: T | undefined;
  /** Whether `value` answers what is asked for now: only then may a screen say that there is nothing. */
  current: boolean;
  /** An answer is awaited. What is shown already is loaded again without setting this. */
  loading: boolean;
  /** Why the last load failed. */
  error: string | undefined;
  /** The server refused it: it doesn't exist, or isn't for this person. A lost request never says so. */
  gone: boolean;
}

interface Options<Request, T> {
  /**
   * Keeps showing the last answer when something else is asked for, as a list does under another filter. Without
   * it a new request stands for another thing, of which the old answer says nothing. A text names the thing: the
   * answer is kept for as long as that stays the same.
   */
  keep?: boolean | string;
  /**
   * It isn't loaded again by itself. For what never changes, such as a version's text, and for what has to stay as it
   * is while somebody is at it.
   */
  fixed?: boolean;
  /**
   * Makes a new answer as long as the shown one, to which `extend` may have added pages. `shown` gives that
   * one as it stands by then, or nothing if it answers another request.
   */
  catchUp?: (request: Request, answer: T, shown: () => T | undefined) => Promise<T>;
}

/**
 * What a screen loads from the server: once it is shown, whenever the request says something else, and whenever what
 * is shown may have changed unheard, as during a rest of the phone.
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
  { keep = false, fixed = false, catchUp }: Options<Request, T> = {},
): Loaded<T> {
  const key = request === null ? null : JSON.stringify(request);
  const thing = keep === false || key === null ? key : String(keep);
  const begin = () => ({ thing, loader: createLoader<T>({ another: fixed }) });
  const [held, setHeld] = useState(begin);
  // Whatever still happens for the thing before, such as an action's answer, goes to its own loader.
  if (held.thing !== thing) setHeld(begin());
  const { loader } = held;

  const ask = useEffectEvent((shown: () => T | undefined) => {
    const asked = request as Request;
    const answer = load(asked);
    return catchUp ? answer.then((first) => catchUp(asked, first, shown)) : answer;
  });
  useEffect(() => {
    if (key === null) return;
    loader.ask(key, (shown) => ask(shown));
    return loader.look();
  }, [loader, key]);
  useEffect(() => {
    if (!fixed) return keepCurrent(loader);
    // The first load may have died with its connection.
    return onConnected(() => loader.state().answers === undefined && loader.reload());
  }, [loader, fixed]);

  const { value, answers, loading, failure } = useSourceValue(
    { subscribe: loader.subscribe, current: loader.state },
    (now) => ({
      value: now.value,
      answers: now.answers,
      failure: now.failure,
      loading: now.loading && (fixed || now.answers !== key || now.failure !== undefined),
    }),
  );
  const known = useTeamKnown();
  const { reload, refresh, reloadWithin, reloadAfter, show, change, extend } = loader;
  return {
    value: known ? value : undefined,
    current: known && answers !== undefined && answers === key,
    loading: (loading || (!known && !failure)) && key !== null,
    error: failure && reasonOf(failure.error),
    gone: failure !== undefined && isGone(failure.error),
    reload,
    refresh,
    reloadWithin,
    reloadAfter,
    show,
    change,
    extend,
  };
}
