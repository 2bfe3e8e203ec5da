import type { Meeting } from '#/core/records/meetings';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import { found } from '../http/refusal';
import { changed, post } from '../messages/posting';
import { perSpace, type Space } from '../state/space';
import { attempt } from '../state/world';
import { liveOf } from './huddles';
import { startAfter } from './series';

type Derived = 'endsAt' | 'opensAt' | 'state' | 'huddleId' | 'myResponse' | 'canManage';

/** A meeting as the workspace keeps it. */
export interface Planned extends Omit<Meeting, Derived> {
  over: boolean;
  /** Its conversation was made for it, and holds the people it invites. */
  ownRoom: boolean;
  /** The start that people were reminded of. */
  remindedOf: string | null;
}

const MINUTE_MS = 60_000;
const OPENS_BEFORE_MS = 10 * MINUTE_MS;
/** People who come late still find it. */
const STAYS_MS = 60 * MINUTE_MS;

export const meetingsIn = perSpace((space) => {
  const meetings = new Map<string, Planned>();
  space.world.regularly(() => {
    for (const meeting of meetings.values()) {
      if (meeting.over || meeting.status === 'cancelled') continue;
      attempt(() => remind(space, meeting));
      if (Date.parse(endOf(meeting)) + STAYS_MS > space.world.clock.now()) continue;
      follow(space, meeting);
      tell(space, meeting);
    }
  });
  return meetings;
});

/** Brings a meeting to the occurrence that comes next, or is under way. */
export function follow(space: Space, meeting: Planned): void {
  const past = space.world.clock.now() - meeting.durationMinutes * MINUTE_MS - STAYS_MS;
  const next = startAfter(meeting, past);
  meeting.over = next === null;
  // The last one of a series stays on show.
  meeting.startsAt = next ?? meeting.startsAt;
  // Whoever hears only now when it is needs no reminder.
  if (isSoon(space, meeting)) meeting.remindedOf = meeting.startsAt;
}

function remind(space: Space, meeting: Planned): void {
  const { startsAt, remindedOf, title } = meeting;
  if (remindedOf === startsAt || !isSoon(space, meeting)) return;
  meeting.remindedOf = startsAt;
  const left = Date.parse(startsAt) - space.world.clock.now();
  announce(space, meeting, `${title} begins in ${Math.ceil(left / MINUTE_MS)} min`);
}

function isSoon(space: Space, { startsAt, remindMinutes }: Planned): boolean {
  const left = Date.parse(startsAt) - space.world.clock.now();
  return left > 0 && left <= (remindMinutes ?? 0) * MINUTE_MS;
}

function endOf({ startsAt, durationMinutes }: Planned): string {
  return new Date(Date.parse(startsAt) + durationMinutes * MINUTE_MS).toISOString();
}

/** A meeting as everybody in its conversation sees it. */
export function cardOf(space: Space, planned: Planned): Meeting {
  const { over, ownRoom: _own, remindedOf: _reminded, ...meeting } = planned;
  const live = liveOf(space, meeting.id);
  return {
    ...meeting,
    endsAt: endOf(planned),
    opensAt: new Date(Date.parse(meeting.startsAt) - OPENS_BEFORE_MS).toISOString(),
    state: live ? 'live' : over ? 'over' : 'upcoming',
    huddleId: live?.id ?? null,
  };
}

export function meetingFor(space: Space, planned: Planned, me: Member): Meeting {
  const mine = planned.invitees.find(({ memberId }) => memberId === me.id);
  return {
    ...cardOf(space, planned),
    ...(mine ? { myResponse: mine.response } : {}),
    canManage: canManage(planned, me),
  };
}

export function canManage({ hostId }: Planned, me: Member): boolean {
  return hostId === me.id || me.role === 'owner';
}

/** Whoever is invited, and everybody in its conversation. */
function sees(space: Space, { hostId, invitees, roomId }: Planned, me: Member): boolean {
  return hostId === me.id || invitees.some(({ memberId }) => memberId === me.id) || isAt(space, roomId, me);
}

export function visible(space: Space, id: string, me: Member): Planned {
  const meeting = meetingsIn(space).get(id);
  return found(
    meeting && sees(space, meeting, me) ? meeting : null,
    "That meeting doesn't exist, or you're not invited.",
  );
}

/** The meetings that lie ahead of a member or are under way, the next one first. */
export function comingUp(space: Space, me: Member): Meeting[] {
  return [...meetingsIn(space).values()]
    .filter((meeting) => !meeting.over && meeting.status !== 'cancelled' && sees(space, meeting, me))
    .sort((a, b) => a.startsAt.localeCompare(b.startsAt))
    .map((meeting) => meetingFor(space, meeting, me));
}

/** Brings the messages that show a meeting up to date. */
export function tell(space: Space, planned: Planned): void {
  planned.updatedAt = space.stamp();
  const meeting = cardOf(space, planned);
  for (const message of space.conversations.get(planned.roomId)?.messages ?? []) {
    if (message.scheduledHuddle?.id !== planned.id) continue;
    message.scheduledHuddle = meeting;
    changed(space, message);
  }
}

/** Says in its conversation what became of a meeting, with its card. */
export function announce(space: Space, planned: Planned, body: string): void {
  const conversation = space.conversations.get(planned.roomId);
  if (!conversation || conversation.record.archivedAt) return;
  post(space, conversation, {
    body,
    authorMemberId: planned.hostId,
    scheduledHuddle: cardOf(space, planned),
  });
}
