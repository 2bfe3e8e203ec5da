import type { MessageRecord } from '#/core/records/messages';

/** What an agent says about an app that it works on. */
export function AppCard(_: { message: MessageRecord }) {
  return null;
}
