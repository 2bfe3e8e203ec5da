import type { MessageRecord } from '#/core/records/messages';

/** An agent's offer to post something in another conversation. */
export function CrossPostLine(_: { message: MessageRecord }) {
  return null;
}
