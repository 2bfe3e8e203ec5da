import type { Meeting, MeetingResponse } from '#/core/records/meetings';

export type OwnAnswer = Exclude<MeetingResponse, 'none'>;

export const OWN_ANSWERS: readonly { id: OwnAnswer; label: string }[] = [
  { id: 'yes', label: 'Going' },
  { id: 'maybe', label: 'Maybe' },
  { id: 'no', label: "Can't" },
];

/** What somebody answered to a meeting; undefined for its host and for those who aren't asked. */
export function answerOf(
  { hostId, invitees, myResponse }: Pick<Meeting, 'hostId' | 'invitees' | 'myResponse'>,
  meId: string,
): MeetingResponse | undefined {
  if (hostId === meId) return undefined;
  return myResponse ?? invitees.find(({ memberId }) => memberId === meId)?.response;
}
