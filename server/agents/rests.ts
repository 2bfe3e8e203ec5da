import type { Run } from '#/core/records/runs';
import { perSpace, type Space } from '../state/space';

/** How long a run has waited for somebody since it began, and since when it waits again. */
interface Rest {
  ms: number;
  since: number | null;
}

const restsIn = perSpace(() => new Map<string, Rest>());

/** From its last step on a run waits for somebody. That may take days, and uses nothing. */
export function rest(space: Space, run: Run): void {
  const since = Date.parse(run.activity?.at(-1)?.at ?? run.startedAt ?? space.now());
  restsIn(space).set(run.id, { ms: restsIn(space).get(run.id)?.ms ?? 0, since });
}

export function goOn(space: Space, run: Run): void {
  restsIn(space).set(run.id, { ms: restedMs(space, run, space.now()), since: null });
}

/** A run that begins again counts from there. */
export function forgetRests(space: Space, run: Run): void {
  restsIn(space).delete(run.id);
}

function restedMs(space: Space, run: Run, until: string): number {
  const { ms, since } = restsIn(space).get(run.id) ?? { ms: 0, since: null };
  return since === null ? ms : ms + Math.max(0, Date.parse(until) - since);
}

/** How long a run that is over was at work. Null when it never began. */
export function workedMs(space: Space, run: Run): number | null {
  const { startedAt, finishedAt } = run;
  if (!startedAt || !finishedAt) return null;
  return Math.max(0, Date.parse(finishedAt) - Date.parse(startedAt) - restedMs(space, run, finishedAt));
}
