import type { MessageRecord } from '#/core/records/messages';

/** A question that an agent's work raised for a person, where it came up. */
export function OwnerAskLine(_: { message: MessageRecord }) {
  return null;
}
