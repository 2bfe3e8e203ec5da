import { useEffect, useReducer } from 'react';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';

/** How long the ticket of a run stays once the run has succeeded. */
const SUCCESS_SHOWN_MS = 2500;

/** The runs to show under a thread's root. Those that succeeded leave by themselves, shortly after. */
export function useTickets(rootId: string): Run[] {
  const runs = useWorkspaceValue((workspace) => workspace.ticketsFor(rootId));
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  const now = Date.now();
  const shown = runs.filter((run) => run.status !== 'succeeded' || goesAt(run) > now);
  const nextGoesAt = shown.map(goesAt).find(Number.isFinite);

  useEffect(() => {
    if (nextGoesAt === undefined) return;
    const timer = setTimeout(drawAgain, nextGoesAt + 50 - Date.now());
    return () => clearTimeout(timer);
  }, [nextGoesAt]);

  return shown;
}

/** When a run's ticket goes: never while the run is unfinished, long ago when nobody knows its end. */
function goesAt(run: Run): number {
  if (run.status !== 'succeeded') return Number.POSITIVE_INFINITY;
  return run.finishedAt ? Date.parse(run.finishedAt) + SUCCESS_SHOWN_MS : Number.NEGATIVE_INFINITY;
}
