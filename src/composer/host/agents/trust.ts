import { createOnce, isSameTime } from '#/core/workspace/once';
import type { GrantArgs, RememberArgs } from '../../slash/readers/agents';
import { describeWhen } from '../../slash/times/describeWhen';
import type { Carrier } from '../place';

/**
 * When an answer is lost, a memory with the same words is enough, even one that the agent had before. So no
 * memory counts as known.
 */
const once = createOnce();

export const carryRemember: Carrier<RememberArgs> = async ({ agent: named, task: fact }, place) => {
  const { api, roomId } = place;
  const { id: agentId, displayName } = place.managedAgent(named);
  const { id } = await once({
    asked: JSON.stringify([agentId, fact, roomId]),
    known: [],
    look: async () =>
      (await api.memories(agentId)).filter((other) => other.content === fact && other.roomId === roomId),
    make: () => api.remember(agentId, fact, { roomId }),
  });
  return place.done(
    `${displayName} will remember that.`,
    place.button('Undo', () => api.forget(agentId, id)),
  );
};

/** Gives an agent a standing permission in plain words. */
export const carryGrant: Carrier<GrantArgs> = async ({ agent: named, text, until }, place) => {
  const { commands } = place;
  const { id: agentId, displayName } = place.managedAgent(named);
  const expiresAt = until?.toISOString() ?? null;
  const { id } = await once({
    asked: JSON.stringify([agentId, text, expiresAt]),
    known: [],
    look: async () =>
      (await commands.grants(agentId)).filter(
        (other) => other.text === text && isSameTime(other.expiresAt, expiresAt),
      ),
    make: () => commands.addGrant(agentId, text, expiresAt),
  });
  const end = until ? ` until ${describeWhen(until, new Date(), false)}` : '';
  return place.done(
    `Granted${end}. It's in ${displayName}'s permissions on the desktop app.`,
    place.button('Undo', () => commands.removeGrant(agentId, id)),
  );
};
