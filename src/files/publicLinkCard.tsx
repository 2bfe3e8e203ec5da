import type { MessageRecord } from '#/core/records/messages';

/** An agent's request to make a file public. */
export function PublicLinkCard(_: { message: MessageRecord }) {
  return null;
}
