import type { MessageRecord } from '#/core/records/messages';

/** The structured content of a message. */
export function Blocks(_: { message: MessageRecord }) {
  return null;
}
