/*
 * Cancels the runs side by side, so that one failure doesn't keep the others from being stopped.
 * What did stop is announced with a button to run it again, and only then is the first recorded
 * failure thrown.
 */
import type { StopArgs } from '../../slash/readers/agents';
import { DONE, refused } from '../outcomes';
import type { Carrier } from '../place';

/** Stops what the agent has under way here. Without one, everything is stopped. */
export const carryStop: Carrier<StopArgs> = async ({ agent }, place) => {
  const { api } = place;
  const runs = place.running().filter(({ agentMemberId }) => !agent || agentMemberId === agent.id);
  if (runs.length === 0) return refused(`${agent?.name ?? 'No agent'} isn't working here.`);

  const failures = new Map<string, unknown>();
  await Promise.all(runs.map(({ id }) => api.cancelRun(id).catch((failure) => failures.set(id, failure))));
  const stopped = runs.filter(({ id }) => !failures.has(id));
  if (stopped.length > 0) {
    const { displayName } = place.workspace();
    // One agent may have several runs here. As a set, two stopped runs of scout give its name
    // once.
    const names = new Set(stopped.map(({ agentMemberId }) => displayName(agentMemberId)));
    place.done(
      `Stopped ${[...names].join(' and ')}.`,
      place.button('Retry', () => Promise.all(stopped.map(({ id }) => api.retryRun(id)))),
    );
  }
  if (failures.size > 0) throw [...failures.values()][0];
  return DONE;
};
