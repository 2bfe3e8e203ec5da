/*
 * Plans, changes, calls off and answers meetings, and keeps a room that was made for a meeting in
 * step with its invitees. Input for a plan is checked as a whole before a meeting is stored or
 * altered. Meetings are then changed in place: `follow` settles which occurrence they stand at,
 * `tell` refreshes the cards already posted, and `announce` posts a new one. Reading and answering
 * need a meeting that the member can see, while changes also need its host or a workspace owner.
 */
import type { MeetingInvitee, MeetingRepeat } from '#/core/records/meetings';
import type { Member } from '#/core/records/workspace';
import { createConversation, pushConversation, writable } from '../conversations/conversations';
import { personIn, seat, unseat } from '../conversations/rooms';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { newId } from '../state/ids';
import type { Conversation, Space } from '../state/space';
import { endHuddle, liveOf } from './huddles';
import {
  announce,
  canManage,
  comingUp,
  follow,
  meetingFor,
  meetingsIn,
  type Planned,
  tell,
  visible,
} from './meetings';
import { dayIn, isZone } from './series';

const TITLE_MAX = 120;
const NOTE_MAX = 2000;
const DAY_MINUTES = 24 * 60;

export function meetingRoutes(all: Router): void {
  const routes = all.needing('scheduled-huddles');

  routes.member('GET /api/meetings', ({ space, me }) => comingUp(space, me));

  routes.member('GET /api/meetings/:meetingId', ({ space, me, params }) =>
    meetingFor(space, visible(space, params.meetingId, me), me),
  );

  routes.member('POST /api/meetings', ({ space, me, fields }) => {
    const plan = planFrom(fields);
    // These are compared as text, which gives the order in time as long as both are UTC times in
    // the same ISO format.
    if (plan.firstStartsAt < space.now()) throw badRequest('That time has passed.');
    // The host isn't an invitee, so their own id is dropped. People are looked up before a room is
    // made, so that a refusal here leaves no room behind.
    const people = (fields.record('invite')?.ids('memberIds') ?? [])
      .filter((id) => id !== me.id)
      .map((id) => personIn(space, id));
    const roomId = fields.optionalText('roomId');
    const place = roomId ? writable(space, roomId, me) : roomFor(space, plan.title, me, people);
    const meeting: Planned = {
      id: newId('meeting'),
      ...plan,
      startsAt: plan.firstStartsAt,
      roomId: place.record.id,
      hostId: me.id,
      status: 'scheduled',
      invitees: people.map(invited),
      updatedAt: space.now(),
      over: false,
      ownRoom: !roomId,
      remindedOf: null,
    };
    // This comes before the announcement, whose card shows the start that is settled here. It also
    // marks a start that is already close as reminded: planned 5 minutes ahead with a reminder at
    // 10, a meeting sends none.
    follow(space, meeting);
    meetingsIn(space).set(meeting.id, meeting);
    announce(space, meeting, `Planned: ${meeting.title}`);
    return meetingFor(space, meeting, me);
  });

  routes.member('PATCH /api/meetings/:meetingId', (call) => {
    const { space, me, fields } = call;
    const meeting = managed(call);
    if (meeting.status === 'cancelled') throw conflict('That meeting was called off.');
    // planFrom throws before anything is assigned, so a refused change leaves the meeting as it
    // was. The room, the invitees and their answers aren't part of a plan and stay.
    Object.assign(meeting, planFrom(fields));
    // `follow` keeps startsAt when the series has no further start, so the old plan's date must be
    // gone by then.
    meeting.startsAt = meeting.firstStartsAt;
    follow(space, meeting);
    tell(space, meeting);
    if (fields.flag('notify')) announce(space, meeting, `Changed: ${meeting.title}`);
    return meetingFor(space, meeting, me);
  });

  routes.member('POST /api/meetings/:meetingId/cancel', (call) => {
    const { space, fields } = call;
    const meeting = managed(call);
    // Calling off twice does nothing the second time, so the conversation isn't told again.
    if (meeting.status === 'cancelled') return;
    meeting.status = 'cancelled';
    const huddle = liveOf(space, meeting.id);
    // The huddle has to end before the cards are rewritten, or they would still show the meeting
    // as live. Without endLive it goes on although the meeting is cancelled.
    if (huddle && fields.flag('endLive')) endHuddle(space, huddle);
    tell(space, meeting);
    announce(space, meeting, `Called off: ${meeting.title}`);
  });

  routes.member('POST /api/meetings/:meetingId/invitees', (call) => {
    const { space, me, fields } = call;
    const meeting = managed(call);
    // Those who are known already are skipped, so inviting them again doesn't reset their answer.
    const known = [meeting.hostId, ...meeting.invitees.map(({ memberId }) => memberId)];
    const added = fields
      .ids('memberIds')
      .filter((id) => !known.includes(id))
      .map((id) => personIn(space, id));
    meeting.invitees.push(...added.map(invited));
    const own = ownRoomOf(space, meeting);
    if (own && added.length > 0) {
      // Somebody can be in the room without being invited, and isn't seated a second time.
      for (const person of added) if (!own.record.memberIds.includes(person.id)) seat(space, own, person);
      pushConversation(space, own);
    }
    tell(space, meeting);
    return meetingFor(space, meeting, me);
  });

  routes.member('DELETE /api/meetings/:meetingId/invitees/:memberId', (call) => {
    const { space, me, params } = call;
    const meeting = managed(call);
    const kept = meeting.invitees.filter(({ memberId }) => memberId !== params.memberId);
    // The host isn't on this list, so naming the host, or somebody who wasn't invited, changes
    // nothing and takes nobody out of the room.
    if (kept.length < meeting.invitees.length) {
      meeting.invitees = kept;
      const own = ownRoomOf(space, meeting);
      if (own) unseat(space, own, params.memberId);
      tell(space, meeting);
    }
    return meetingFor(space, meeting, me);
  });

  routes.member('POST /api/meetings/:meetingId/rsvp', ({ space, me, params, fields }) => {
    const meeting = visible(space, params.meetingId, me);
    const mine = meeting.invitees.find(({ memberId }) => memberId === me.id);
    const response = fields.oneOf('response', ['yes', 'maybe', 'no']);
    // People who see the meeting only through its conversation have no answer to change, and
    // neither has the host.
    if (!mine) throw forbidden("You aren't invited by name.");
    if (meeting.status === 'cancelled') throw conflict('That meeting was called off.');
    mine.response = response;
    tell(space, meeting);
    return meetingFor(space, meeting, me);
  });
}

/**
 * Being able to see the meeting is checked first, so somebody from whom it is hidden is told that
 * it doesn't exist, not that they lack the right to change it.
 */
function managed({ space, me, params }: MemberCall<'meetingId'>): Planned {
  const meeting = visible(space, params.meetingId, me);
  if (!canManage(meeting, me)) throw forbidden('Only the host and workspace owners can change a meeting.');
  return meeting;
}

function invited({ id }: Member): MeetingInvitee {
  return { memberId: id, response: 'none' };
}

type Plan = Pick<
  Planned,
  | 'title'
  | 'description'
  | 'firstStartsAt'
  | 'durationMinutes'
  | 'timeZone'
  | 'repeat'
  | 'repeatUntil'
  | 'remindMinutes'
>;

/** What and when, as the form sends it. */
function planFrom(fields: Fields): Plan {
  // A long title is cut to 120 characters without a word, while a long description is refused
  // below.
  const title = fields.text('title', 'Give it a name.').slice(0, TITLE_MAX);
  const description = fields.optionalText('description') ?? '';
  if (description.length > NOTE_MAX) throw badRequest(`A note has at most ${NOTE_MAX} characters.`);
  const timeZone = fields.text('timeZone');
  if (!isZone(timeZone)) throw badRequest("This server doesn't know that time zone.");
  const firstStartsAt = fields.time('startsAt');
  if (!firstStartsAt) throw badRequest('Pick a time.');
  const repeat = repeatFrom(fields);
  const repeatUntil = repeat ? fields.optionalText('repeatUntil') : null;
  // Days written as year, month and day sort as text. The first day is taken in the meeting's own
  // zone: 23:30 UTC is already the next day in a zone one hour ahead. Ending on the first day
  // itself is allowed.
  if (
    repeatUntil &&
    !(/^\d{4}-\d\d-\d\d$/.test(repeatUntil) && repeatUntil >= dayIn(timeZone, firstStartsAt))
  ) {
    throw badRequest('It has to end after it begins.');
  }
  // A missing duration becomes 30 minutes. A missing reminder stays null, which counts as 0
  // minutes ahead, so none is sent.
  return {
    title,
    description,
    firstStartsAt,
    durationMinutes: minutesFrom(fields, 'durationMinutes') ?? 30,
    timeZone,
    repeat,
    repeatUntil,
    remindMinutes: minutesFrom(fields, 'remindMinutes'),
  };
}

function repeatFrom(fields: Fields): MeetingRepeat | null {
  const repeat = fields.record('repeat');
  if (!repeat) return null;
  const { days } = repeat.values;
  // `days` is read from the raw values, so its type is checked here: whole numbers from 0 to 6.
  const isDay = (day: unknown) => Number.isInteger(day) && Number(day) >= 0 && Number(day) <= 6;
  if (!Array.isArray(days) || !days.every(isDay)) throw badRequest('Pick the days on which it repeats.');
  return { kind: repeat.oneOf('kind', ['weekly']), days };
}

/**
 * Null means that the field was left out. 1 and 1440 pass, while 0, 1441 and 2.5 are refused.
 */
function minutesFrom(fields: Fields, name: string): number | null {
  const value = fields.values[name] ?? null;
  if (value === null) return null;
  const minutes = Number(value);
  if (!Number.isInteger(minutes) || minutes < 1 || minutes > DAY_MINUTES) {
    throw badRequest(`"${name}" has to be a number of minutes within a day.`);
  }
  return minutes;
}

/** A private room named after the meeting, for its chat and notes. */
function roomFor(space: Space, title: string, host: Member, people: Member[]): Conversation {
  // A meeting in an existing conversation may invite nobody, but a room of its own would then hold
  // just the host.
  if (people.length === 0) throw badRequest('Pick at least one person.');
  const room = createConversation(space, {
    kind: 'room',
    name: roomName(space, title),
    topic: '',
    private: true,
    createdBy: host.id,
    memberIds: [host.id, ...people.map(({ id }) => id)],
  });
  pushConversation(space, room);
  return room;
}

function roomName(space: Space, title: string): string {
  // NFD splits "é" into "e" and a mark, and the mark is dropped; otherwise the match below would
  // break the word there.
  const plain = title.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  // The cut at 36 can fall right after a hyphen, which is then removed. A title without any letter
  // from a to z or digit becomes "huddle".
  const words =
    plain
      .match(/[a-z0-9]+/g)
      ?.join('-')
      .slice(0, 36)
      .replace(/-$/, '') ?? 'huddle';
  const taken = new Set([...space.conversations.values()].map(({ record }) => record.name));
  let name = words;
  // If "cafe-with-ben" is taken, the next one is "cafe-with-ben-2", then "-3" and so on.
  for (let n = 2; taken.has(name); n++) name = `${words}-${n}`;
  return name;
}

/**
 * Gives nothing for a conversation that was there before the meeting, so changes to the invitees
 * leave its members alone.
 */
function ownRoomOf(space: Space, { ownRoom, roomId }: Planned): Conversation | undefined {
  return ownRoom ? space.conversations.get(roomId) : undefined;
}
