import type { Run } from '#/core/records/runs';
import type { StopArgs } from '../../slash/readers/agents';
import { DONE, refused } from '../outcomes';
import type { Carrier } from '../place';

/** Stops what the agent has under way here. Without one, everything is stopped. */
export const carryStop: Carrier<StopArgs> = async ({ agent }, place) => {
  const { api } = place;
  const runs = place.running().filter(({ agentMemberId }) => !agent || agentMemberId === agent.id);
  if (runs.length === 0) return refused(`${agent?.name ?? 'No agent'} isn't working here.`);

  const stop = ({ id }: Run) =>
    api.cancelRun(id).then(
      () => null,
      (reason: unknown) => ({ reason }),
    );
  const failures = await Promise.all(runs.map(stop));
  const stopped = runs.filter((_, index) => !failures[index]);
  if (stopped.length > 0) {
    const { displayName } = place.workspace();
    const names = new Set(stopped.map(({ agentMemberId }) => displayName(agentMemberId)));
    place.done(
      `Stopped ${[...names].join(' and ')}.`,
      place.button('Retry', () => Promise.all(stopped.map(({ id }) => api.retryRun(id)))),
    );
  }
  const failed = failures.find((failure) => failure !== null);
  if (failed) throw failed.reason;
  return DONE;
};
