/*
 * Turns a meeting's host and invitees into groups by answer, ready to be drawn. The guests are
 * first gathered in one flat list, the host in front, and then dealt out over the fixed answers.
 */
import type { Meeting, MeetingResponse } from '#/core/records/meetings';
import { firstName } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';
import type { IconName } from '#/ui/icon';
import type { Colours } from '#/ui/tokens';

export interface Guest {
  /** The member's id, or the address of a guest without an account. */
  key: string;
  memberId?: string;
  name: string;
  response: MeetingResponse;
  host: boolean;
}

interface Answer {
  response: MeetingResponse;
  label: string;
  /** Stands after a number. */
  word: string;
  icon: IconName;
  colour: keyof Colours;
}

/**
 * The order here is the order of the groups on the screen.
 */
const ANSWERS: readonly Answer[] = [
  { response: 'yes', label: 'Going', word: 'going', icon: 'circle-check', colour: 'successText' },
  { response: 'maybe', label: 'Maybe', word: 'maybe', icon: 'circle-dot', colour: 'warningText' },
  { response: 'no', label: "Can't make it", word: "can't", icon: 'circle-slash', colour: 'textFaint' },
  { response: 'none', label: 'No answer yet', word: 'no answer', icon: 'circle', colour: 'textFaint' },
];

export interface GuestGroup extends Answer {
  guests: Guest[];
}

type Names = Pick<WorkspaceContext, 'me' | 'displayName'>;

/** Everyone who was asked to a meeting, by their answer. Nobody answers "no" to a meeting of their own. */
export function groupsOf(
  { hostId, invitees }: Pick<Meeting, 'hostId' | 'invitees'>,
  names: Names,
): GuestGroup[] {
  const nameOf = (id: string) => (id === names.me.id ? 'You' : firstName(names.displayName(id)));
  const guests: Guest[] = [];
  if (hostId) {
    // Added first, so the host leads the "Going" group.
    guests.push({ key: hostId, memberId: hostId, name: nameOf(hostId), response: 'yes', host: true });
  }
  for (const { memberId, email, response } of invitees) {
    // The host's own entry is skipped, whatever it answers. An entry with neither member nor
    // address is dropped too. Nothing else is checked for doubles, so `key` is unique only if
    // `invitees` names each guest once.
    if (memberId && memberId !== hostId) {
      guests.push({ key: memberId, memberId, name: nameOf(memberId), response, host: false });
    } else if (!memberId && email) {
      guests.push({ key: email, name: email, response, host: false });
    }
  }
  // Filtering keeps the order of the invitees within a group. Answers that nobody gave are left
  // out, so a group always has at least one guest.
  return ANSWERS.map((answer) => ({
    ...answer,
    guests: guests.filter(({ response }) => response === answer.response),
  })).filter((group) => group.guests.length > 0);
}
