import type { MessageRecord } from '#/core/records/messages';
import type { CommandPlace } from './place';

/** What a command about a message means: a thread's first one, elsewhere the newest. */
export function messageMeant(
  place: CommandPlace,
  newest?: Parameters<CommandPlace['latestMessage']>[0],
): MessageRecord | undefined {
  return place.threadRootId ? place.root() : place.latestMessage(newest);
}
