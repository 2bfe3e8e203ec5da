import type { GrantArgs, RememberArgs } from '../../slash/readers/agents';
import { describeWhen } from '../../slash/times/describeWhen';
import type { Carrier } from '../place';

export const carryRemember: Carrier<RememberArgs> = async ({ agent: named, task: fact }, place) => {
  const { api, roomId } = place;
  const { id: agentId, displayName } = place.managedAgent(named);
  const { id } = await api.remember(agentId, fact, { roomId });
  return place.done(
    `${displayName} will remember that.`,
    place.button('Undo', () => api.forget(agentId, id)),
  );
};

/** Gives an agent a standing permission in plain words. */
export const carryGrant: Carrier<GrantArgs> = async ({ agent: named, text, until }, place) => {
  const { commands } = place;
  const { id: agentId, displayName } = place.managedAgent(named);
  const { id } = await commands.addGrant(agentId, text, until?.toISOString() ?? null);
  const end = until ? ` until ${describeWhen(until, new Date(), false)}` : '';
  return place.done(
    `Granted${end}. It's in ${displayName}'s permissions on the desktop app.`,
    place.button('Undo', () => commands.removeGrant(agentId, id)),
  );
};
