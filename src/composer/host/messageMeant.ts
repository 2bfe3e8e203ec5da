import type { MessageRecord } from '#/core/records/messages';
import type { CommandPlace } from './place';

/** The message that a command is about: in a thread the first one, elsewhere the newest. */
export function messageMeant(
  place: CommandPlace,
  newest?: Parameters<CommandPlace['latestMessage']>[0],
): MessageRecord | undefined {
  return place.threadRootId ? place.root() : place.latestMessage(newest);
}
