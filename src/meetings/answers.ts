import type { Meeting, MeetingResponse } from '#/core/records/meetings';

export type OwnAnswer = Exclude<MeetingResponse, 'none'>;

export const OWN_ANSWERS: readonly { id: OwnAnswer; label: string }[] = [
  { id: 'yes', label: 'Going' },
  { id: 'maybe', label: 'Maybe' },
  { id: 'no', label: "Can't" },
];

/** Whether people can still come, or say whether they will. */
export function isAhead({
  status,
  state,
  huddleId,
}: Pick<Meeting, 'status' | 'state' | 'huddleId'>): boolean {
  return status !== 'cancelled' && (Boolean(huddleId) || state !== 'over');
}

/** What somebody answered to a meeting; undefined for its host and for those who aren't asked. */
export function answerOf(
  { hostId, invitees, myResponse }: Pick<Meeting, 'hostId' | 'invitees' | 'myResponse'>,
  meId: string,
): MeetingResponse | undefined {
  if (hostId === meId) return undefined;
  return myResponse ?? invitees.find(({ memberId }) => memberId === meId)?.response;
}
