/*
 * Sets how much a person hears from a conversation and offers Undo if that changed anything.
 */
import type { NotifyLevel } from '#/core/records/conversations';
import type { NotifyArgs } from '../../slash/readers/messages';
import type { Carrier, CommandPlace } from '../place';

const WORDS: Record<NotifyLevel, string> = {
  all: "You'll hear about every message in",
  mentions: "You'll hear about mentions in",
  off: 'Muted',
};

export const carryNotify: Carrier<NotifyArgs> = async ({ level }, place) => {
  // Has to be read before the change, or Undo would set the new level again.
  const before = place.conversation().notify;
  await setLevel(place, level);
  const undo = place.button('Undo', () => setLevel(place, before));
  return place.done(`${WORDS[level]} ${place.label()}.`, level === before ? undefined : undo);
};

function setLevel(place: CommandPlace, level: NotifyLevel): Promise<void> {
  const answer = place.api.setNotify(place.roomId, level);
  // The answer is laid over the conversation as it is when it arrives, so fields it leaves out are
  // kept.
  return place
    .workspace()
    .upsertConversation(answer.then((changes) => ({ ...place.conversation(), ...changes })));
}
