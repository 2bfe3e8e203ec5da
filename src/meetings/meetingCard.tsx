import type { Meeting } from '#/core/records/meetings';

export function MeetingCard(_: { meeting: Meeting }) {
  return null;
}
