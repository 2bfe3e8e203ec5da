import type { LiveHuddle, PastHuddle } from '#/core/records/meetings';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import { perSpace, type Space } from '../state/space';

/** Live voice in a conversation, now or once. */
export interface Huddle {
  id: string;
  roomId: string;
  title: string | null;
  meetingId: string | null;
  startedAt: string;
  /** Null while it is live. */
  endedAt: string | null;
  startedBy: string;
  /** Who is in it now. */
  present: string[];
  /** Everybody who was in it at some time. */
  people: string[];
  /** Those whose phones rang. */
  rang: string[];
  guestNames: string[];
  cardMessageId: string | null;
}

const PAGE = 15;

export const huddlesIn = perSpace(() => new Map<string, Huddle>());

/** The huddle in which a meeting is held now. */
export function liveOf(space: Space, meetingId: string): Huddle | undefined {
  return [...huddlesIn(space).values()].find((huddle) => huddle.meetingId === meetingId && !huddle.endedAt);
}

export function endHuddle(space: Space, huddle: Huddle): void {
  huddle.present = [];
  huddle.endedAt = space.now();
}

export function liveFor(space: Space, me: Member): LiveHuddle[] {
  return [...huddlesIn(space).values()]
    .filter((huddle) => !huddle.endedAt && (isAt(space, huddle.roomId, me) || concerns(huddle, me)))
    .map(({ id, roomId, title, startedAt, meetingId, present, guestNames }) => ({
      id,
      roomId,
      roomName: nameOf(space, roomId),
      title,
      status: 'live',
      startedAt,
      meetingId,
      participants: present.map((memberId) => ({ memberId })),
      webGuests: guestNames.map((name) => ({ name })),
    }));
}

/** A page of the huddles that a member was in or missed, the newest first. */
export function historyFor(space: Space, me: Member, before: string | null) {
  const past = [...huddlesIn(space).values()]
    .filter((huddle) => huddle.endedAt && concerns(huddle, me))
    .sort((a, b) => placeOf(b).localeCompare(placeOf(a)))
    .filter((huddle) => !before || placeOf(huddle) < before);
  const page = past.slice(0, PAGE);
  const last = page.at(-1);
  return {
    huddles: page.map((huddle) => pastView(space, huddle)),
    nextBefore: last && past.length > PAGE ? placeOf(last) : null,
  };
}

/** Two huddles may start at once: their ids keep them apart between pages. */
function placeOf({ startedAt, id }: Huddle): string {
  return `${startedAt} ${id}`;
}

function concerns({ people, rang }: Huddle, me: Member): boolean {
  return people.includes(me.id) || rang.includes(me.id);
}

function pastView(space: Space, { present: _, rang, ...huddle }: Huddle): PastHuddle {
  return {
    ...huddle,
    roomName: nameOf(space, huddle.roomId),
    missed: rang.filter((id) => !huddle.people.includes(id)),
  };
}

/** Names of private rooms never leave them. */
function nameOf(space: Space, roomId: string): string | null {
  const record = space.conversations.get(roomId)?.record;
  return record?.kind === 'room' && !record.private ? (record.name ?? null) : null;
}
