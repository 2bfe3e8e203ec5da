import type { MessageRecord } from '#/core/records/messages';
import type { Poll } from '#/core/records/polls';

export function PollCard(_: { message: MessageRecord; poll: Poll }) {
  return null;
}
