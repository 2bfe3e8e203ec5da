import type { MessageRecord } from '#/core/records/messages';

/** A message by which the workspace records what happened. */
export function SystemEvent(_: { message: MessageRecord }) {
  return null;
}
