/*
 * Seeds the meetings the team has planned, the huddles that were held and one that is still going
 * on. Each meeting seed is turned into a planned meeting, stored, and announced by a message in
 * its room; a weekly one also gets a huddle for each date that has passed. Other huddles are
 * written out by hand. All huddles go through one helper that fills in the defaults and stores
 * them, and dates hang on the clock's time at seeding, so the demo looks recent whenever it
 * starts.
 */
import type { MeetingResponse } from '#/core/records/meetings';
import { endHuddle, type Huddle, huddlesIn } from '../meetings/huddles';
import { cardOf, follow, meetingsIn, type Planned } from '../meetings/meetings';
import { instantAt, startAfter } from '../meetings/series';
import type { Space } from '../state/space';
import { insert, momentOf } from './talkScript';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

/**
 * A meeting in short form. Host and members are bare handles that get their member_ prefix later,
 * while `room` is already a full conversation id, since some meetings are held in a direct
 * conversation.
 */
interface Seed extends Pick<Planned, 'title' | 'durationMinutes' | 'timeZone'> {
  id: string;
  room: string;
  host: string;
  /** The weekday, 0 for Sunday, and the time of day in its zone. */
  on: [weekday: number, time: string];
  /** How many weeks ago it began; none for a meeting that is held once and lies ahead. */
  weeks?: number;
  description?: string;
  /** "ben yes, cleo none"; guests by their address. */
  invited: string;
  /** When it was planned. */
  planned: [workdaysAgo: number, time: string];
}

const MEETINGS: Seed[] = [
  {
    id: 'money',
    title: 'Money on Monday',
    room: 'room_leads',
    host: 'luca',
    on: [1, '09:30'],
    timeZone: 'Europe/Rome',
    durationMinutes: 30,
    weeks: 11,
    invited: 'ana yes, jonas maybe',
    planned: [59, '16:40'],
  },
  {
    id: 'phones',
    title: 'Eleven phones, one hour',
    description: 'Bring the phone that annoyed you most this week. The drawer phone is there anyway.',
    room: 'dm_testers',
    host: 'emi',
    on: [5, '17:30'],
    timeZone: 'Asia/Tokyo',
    durationMinutes: 60,
    weeks: 1,
    invited: 'ana yes, kemi yes',
    planned: [6, '08:50'],
  },
  {
    id: 'harbour-master',
    title: 'Norvik’s harbour master calls',
    description: 'He wants to hear why his board and our app disagree. It is the wifi, but kindly.',
    room: 'room_support',
    host: 'greta',
    on: [4, '10:00'],
    timeZone: 'Europe/Oslo',
    durationMinutes: 45,
    invited: 'ana none, ben maybe, mira yes, kemi no, harbour.master@norvik.example yes',
    planned: [1, '15:10'],
  },
  {
    id: 'cake',
    title: 'Lemon cake, and why',
    room: 'room_random',
    host: 'ana',
    on: [5, '15:00'],
    timeZone: 'Europe/Lisbon',
    durationMinutes: 30,
    invited: '',
    planned: [1, '17:52'],
  },
];

/** What the team has planned to talk about, and the huddles that were held. */
export function seedMeetings(space: Space): void {
  // Without this feature nothing is seeded, not even the huddles that no meeting planned.
  if (!space.has('scheduled-huddles')) return;
  const now = space.world.clock.now();
  for (const seed of MEETINGS) {
    const meeting = plan(seed, now);
    meetingsIn(space).set(meeting.id, meeting);
    follow(space, meeting);
    // The announcement carries the date of the planning, not of the seeding, so it sits in the
    // room's past. Its id is made from the meeting's: meeting_cake gives msg_meeting_cake.
    insert(space, meeting.roomId, {
      id: `msg_${meeting.id}`,
      createdAt: momentOf(now, ...seed.planned),
      authorMemberId: meeting.hostId,
      body: `Planned: ${meeting.title}`,
      scheduledHuddle: cardOf(space, meeting),
    });
    if (seed.weeks) holdPast(space, meeting, now);
  }
  talkedBefore(space, now);
  talkingNow(space, now);
}

/**
 * Works out when the meeting first starts and expands the short form. Without `weeks` it is held
 * once, on a day ahead; with `weeks` it repeats weekly and its first start is moved back by that
 * many weeks. startsAt begins equal to firstStartsAt even for a series that is weeks old.
 */
function plan({ id, room, host, on, weeks = 0, invited, ...seed }: Seed, now: number): Planned {
  const [weekday, time] = on;
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  // Epoch time has no leap seconds, so the remainder of a day leaves midnight in UTC.
  const today = now - (now % DAY_MS);
  // Gives 1 to 7 days, never 0, so a single meeting doesn't fall on the current UTC date. On a
  // Wednesday, Monday is (1 - 3 + 7) % 7 = 5 days ahead; on a Monday the 0 becomes 7.
  const ahead = (weekday - new Date(today).getUTCDay() + 7) % 7 || 7;
  // This is the time on the wall written as if it were UTC, and instantAt gets it together with
  // the zone to find the real instant. For 09:30, 11 weeks and 5 days ahead, it is 5 - 77 = -72
  // days and 570 minutes from midnight. With one week the result lies between six days ago and
  // today.
  const reading = today + (ahead - weeks * 7) * DAY_MS + (hours * 60 + minutes) * MINUTE_MS;
  const firstStartsAt = new Date(instantAt(seed.timeZone, reading)).toISOString();
  return {
    id: `meeting_${id}`,
    title: seed.title,
    description: seed.description ?? '',
    durationMinutes: seed.durationMinutes,
    timeZone: seed.timeZone,
    roomId: room,
    hostId: `member_${host}`,
    firstStartsAt,
    startsAt: firstStartsAt,
    repeat: weeks > 0 ? { kind: 'weekly', days: [weekday] } : null,
    repeatUntil: null,
    remindMinutes: 10,
    status: 'scheduled',
    invitees: invited.split(', ').flatMap((one) => {
      // An empty list still splits into one empty string, which gives no invitee. The word after
      // the name has to be a valid MeetingResponse, because the cast checks nothing when the code
      // runs.
      const [who = '', response] = one.split(' ');
      if (!who) return [];
      const guest = who.includes('@') ? { email: who } : { memberId: `member_${who}` };
      return { ...guest, response: response as MeetingResponse };
    }),
    updatedAt: momentOf(now, ...seed.planned),
    over: false,
    ownRoom: false,
    remindedOf: null,
  };
}

/** A series that was held each week until now. */
function holdPast(space: Space, meeting: Planned, now: number): void {
  // Only members who said yes count as having come. Guests by address have no memberId and drop
  // out here, whatever they answered.
  const came = meeting.invitees.flatMap(({ memberId, response }) =>
    memberId && response === 'yes' ? memberId : [],
  );
  // A date counts as held only if its full length has passed since the start, so a meeting that
  // should be going on now gets no huddle.
  const end = now - meeting.durationMinutes * MINUTE_MS;
  let start: string | null = meeting.firstStartsAt;
  for (let week = 1; start && Date.parse(start) < end; week++) {
    // The week number keeps the ids of a series apart. The length runs from six minutes under the
    // plan to two over: for 30 minutes, week 1 gives 24 + 5 = 29 and week 2 gives 24 + 1 = 25. The
    // host stands first in `people`, which makes them the one who started it.
    hold(space, {
      id: `${meeting.id}-${week}`,
      roomId: meeting.roomId,
      title: meeting.title,
      meetingId: meeting.id,
      startedAt: start,
      // Nobody keeps to the minute.
      minutes: meeting.durationMinutes - 6 + ((week * 5) % 9),
      people: [meeting.hostId, ...came],
    });
    // The loop moves on only through this, so it needs a later start each time, or null to end.
    start = startAfter(meeting, Date.parse(start));
  }
}

function talkedBefore(space: Space, now: number): void {
  const people = (handles: string) => handles.split(' ').map((handle) => `member_${handle}`);
  hold(space, {
    id: 'boat-home',
    roomId: 'dm_ana-mira',
    startedAt: momentOf(now, 1, '17:44'),
    minutes: 1,
    people: people('mira'),
    rang: people('ana'),
  });
  hold(space, {
    id: 'gull-rock-first',
    roomId: 'room_release',
    title: 'Who goes first?',
    startedAt: momentOf(now, 2, '14:40'),
    minutes: 34,
    people: people('jonas ana ben emi kemi'),
  });
  hold(space, {
    id: 'crooked',
    roomId: 'room_design',
    startedAt: momentOf(now, 6, '15:05'),
    minutes: 18,
    people: people('cleo ana hugo'),
    guestNames: ['Kemi’s aunt'],
  });
  hold(space, {
    id: 'payments',
    roomId: 'room_incidents',
    title: 'Payments time out',
    startedAt: momentOf(now, 11, '08:48'),
    minutes: 44,
    people: people('jonas ben greta ana'),
    cardMessageId: 'msg_incidents-1',
  });
}

/** Two of them talk when the demo begins, and are done within the hour. */
function talkingNow(space: Space, now: number): void {
  // Zero minutes is a placeholder: hold always works out an end, and it is cleared right after so
  // that the huddle counts as running.
  const huddle = hold(space, {
    id: 'queues',
    roomId: 'room_engineering',
    title: 'Where do the queues end?',
    startedAt: new Date(now - 12 * MINUTE_MS).toISOString(),
    minutes: 0,
    people: ['member_jonas', 'member_farid'],
  });
  huddle.endedAt = null;
  huddle.present = huddle.people;
  // `now` is the moment of seeding, while the clock is read afresh on every call. The huddle began
  // 12 minutes before, so it ends after about 57 minutes in all. The check on endedAt leaves it
  // alone if it has already been ended.
  space.world.regularly(() => {
    if (!huddle.endedAt && space.world.clock.now() > now + 45 * MINUTE_MS) endHuddle(space, huddle);
  });
}

type Held = Pick<Huddle, 'roomId' | 'startedAt' | 'people'> &
  Partial<Huddle> & { id: string; minutes: number };

/**
 * Builds a finished huddle from an unprefixed id and a length, stores it and returns the stored
 * object, so a caller can still change it. The first of `people` becomes startedBy, so their order
 * matters.
 */
function hold(space: Space, { id, minutes, ...fields }: Held): Huddle {
  // The given fields are spread last and win over the defaults above them.
  const huddle: Huddle = {
    id: `huddle_${id}`,
    title: null,
    meetingId: null,
    endedAt: new Date(Date.parse(fields.startedAt) + minutes * MINUTE_MS).toISOString(),
    startedBy: fields.people[0] ?? '',
    present: [],
    rang: [],
    guestNames: [],
    cardMessageId: null,
    ...fields,
  };
  huddlesIn(space).set(huddle.id, huddle);
  return huddle;
}
