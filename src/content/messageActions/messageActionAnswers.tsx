import type { MessageRecord } from '#/core/records/messages';

/** What relays answered to the user's own actions on a message. Nobody else sees it. */
export function MessageActionAnswers(_: { message: MessageRecord }) {
  return null;
}
