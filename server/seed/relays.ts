/*
 * Registers five relays and gives them a past: a room with 90 tide posts, a merged pull request
 * and an invitation with answers. The constants for the tide and GitHub relays serve both as
 * profile and as `bot` of the posts, which ties the posts to their relay. All times are counted
 * back from the world's clock. The log room is created here, while 'room_engineering' and
 * 'room_offsite' must be there already.
 */
import type { Block } from '#/core/records/blocks';
import type { RelayActivity } from '#/core/records/integrations';
import { createConversation, seatOf } from '../conversations/conversations';
import { HELPDESK } from '../integrations/helpdesk';
import { LOCKER } from '../integrations/locker';
import { minutesToHighWater, relaysOf } from '../integrations/relays';
import { TIDE_TABLE } from '../integrations/tides';
import { addMessage } from '../messages/posting';
import type { Space } from '../state/space';
import { insert, momentOf } from './talkScript';

export const TIDES = TIDE_TABLE.relay;
export const HARBOR_GIT = { id: 'relay_github', name: 'GitHub', kind: 'github' } as const;

/** Posts of programs among those of people and agents. */
export function seedRelays(space: Space): void {
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);
  // Spread first in each entry, so that an entry states only what differs, as the old builds do
  // with `disabled: true`.
  const care = { disabled: false, webhooks: [], events: [], activity: [] };
  relaysOf(space).push(
    {
      ...care,
      profile: {
        ...TIDES,
        handle: 'tides',
        description: 'High and low water, and a poll now and then',
        takesDms: true,
        createdBy: 'member_jonas',
      },
      token: { hint: 'q4tz' },
      eventUrl: 'https://tides.harbor.example/wickloft',
      events: ['dm', 'mention'],
      lastUsedAt: at(1, '17:30'),
      activity: tideActivity(at),
    },
    {
      ...care,
      profile: {
        ...LOCKER.relay,
        handle: 'locker',
        description: 'Knows who has which of the test phones',
        takesDms: false,
        createdBy: 'member_kemi',
      },
      token: { hint: 'm8wd' },
      lastUsedAt: at(3, '10:10'),
    },
    {
      ...care,
      profile: {
        ...HELPDESK.relay,
        handle: 'helpdesk',
        description: 'Brings in what passengers write, and takes the answers out',
        takesDms: false,
        fromWorkspace: 'Ferry Desk',
      },
      source: 'installed',
      webhooks: [{ id: 'webhook_letters' }, { id: 'webhook_calls' }],
      lastUsedAt: at(1, '08:50'),
    },
    {
      ...care,
      profile: {
        id: 'relay_builds',
        name: 'Old builds',
        kind: 'custom',
        handle: 'old-builds',
        description: '',
        takesDms: false,
        createdBy: 'member_ana',
      },
      disabled: true,
    },
    {
      ...care,
      profile: {
        ...HARBOR_GIT,
        handle: 'github',
        description: 'Pull requests of Tidetable',
        takesDms: false,
      },
      lastUsedAt: at(2, '13:50'),
    },
  );

  // The newest log post falls on 17:30 one workday ago, the same moment as `lastUsedAt` of the
  // tide relay above. The GitHub relay and the post below share 13:50 in the same way; change such
  // pairs together.
  seedHarbourLog(space);
  insert(space, 'room_engineering', {
    createdAt: at(2, '13:50'),
    id: 'msg_pull-429',
    body: 'Emi Tanaka merged #429: Ask for brightness again when the ticket comes to the front',
    bot: HARBOR_GIT,
    card: {
      title: 'Ask for brightness again when the ticket comes to the front',
      url: 'https://git.harbor.example/tidetable/pull/429',
      tone: 'merged',
      state: { label: 'Merged', tone: 'merged' },
      eyebrow: 'tidetable #429',
      meta: [{ text: '+38 −6', code: true }, { text: '2 files' }, { text: 'approved by Kemi' }],
    },
  });
  // The keys of `blockState` are the `block_id`s in VISIT, and 'soup' is the id of an item there.
  // Renaming one side alone would part the answers from their blocks.
  insert(space, 'room_offsite', {
    createdAt: at(35, '10:00'),
    id: 'msg_quay-visit',
    body: 'The quay is open to visitors on Friday. Who comes along?',
    bot: TIDES,
    blocks: VISIT,
    blockState: {
      visit: {
        rsvp: { member_greta: 'going', member_hugo: 'going', member_farid: 'maybe', member_luca: 'no' },
      },
      bring: { done: { soup: { by: 'member_kemi', at: at(35, '10:20') } } },
    },
  });
}

/** More than a page of it, with one refusal. */
function tideActivity(at: (workdaysAgo: number, time: string) => string): RelayActivity[] {
  // Newest first, two a day: 0 is 17:30 one workday ago, 1 is 06:30 of that day, and 23 is 06:30
  // twelve workdays ago.
  const posts = Array.from(
    { length: 24 },
    (_, i): RelayActivity => ({
      id: `activity_tides-${i}`,
      action: 'post',
      via: 'token',
      detail: '#harbour-log',
      at: at(Math.floor(i / 2) + 1, i % 2 ? '06:30' : '17:30'),
    }),
  );
  const refused = { action: 'refused', detail: 'It isn’t in #general' } as const;
  // Replaces the action and detail of the third entry in a copy; its id and time stay, so the
  // order holds.
  return posts.map((entry, i) => (i === 2 ? { ...entry, ...refused } : entry));
}

/** Morning and evening, for nine weeks: the room with the longest past. */
function seedHarbourLog(space: Space): void {
  const memberIds = ['ana', 'ben', 'farid', 'jonas', 'mira'].map((handle) => `member_${handle}`);
  // One workday before the first post, so that the room is older than its messages.
  const createdAt = momentOf(space.world.clock.now(), 46, '08:00');
  const log = createConversation(space, {
    id: 'room_log',
    kind: 'room',
    name: 'harbour-log',
    topic: 'High water, wind and whatever floats by',
    private: false,
    createdBy: 'member_jonas',
    createdAt,
    memberIds,
  });
  // Counts down because posts are added oldest first, and the messages of a room have to be in
  // order of time.
  for (let day = 45; day >= 1; day--) {
    for (const time of ['06:30', '17:30']) {
      const at = momentOf(space.world.clock.now(), day, time);
      // Varied but repeatable, from 2 to 7. On day 45 at 06:30 the sum is 315 + 15 + 0 = 330,
      // which leaves 0 and gives wind 2; at 17:30 it is 331 and gives 3.
      const wind = 2 + ((day * 7 + time.length * 3 + Number(time[0])) % 6);
      const from = ['west', 'south-west', 'north', 'east'][(day + Number(time[1])) % 4];
      // The helper takes milliseconds and answers in minutes, hence the factor. The text then
      // shows the hour in the local time of the machine.
      const high = new Date(Date.parse(at) + minutesToHighWater(Date.parse(at)) * 60_000);
      const body = `High water at ${high.toTimeString().slice(0, 5)}. Wind ${wind} from the ${from}.`;
      addMessage(space, log, { id: `msg_log-${day}-${time.slice(0, 2)}`, body, bot: TIDES, createdAt: at });
    }
  }
  // Puts each member's reading mark on the last post, so nobody starts with 90 unread ones.
  for (const id of memberIds) seatOf(log, id).lastReadAt = log.messages.at(-1)?.createdAt ?? null;
}

const VISIT: Block[] = [
  { type: 'header', text: 'Friday on the quay' },
  {
    type: 'facts',
    facts: [
      { label: 'High water', value: '13:48' },
      { label: 'Boats to see', value: '4, one of them in wood' },
    ],
  },
  { type: 'rsvp', block_id: 'visit', title: 'Are you coming?', when: 'Friday, 13:00 to 15:00' },
  {
    type: 'checklist',
    block_id: 'bring',
    title: 'To bring',
    items: [
      { id: 'soup', text: 'Soup' },
      { id: 'cups', text: 'Twelve cups' },
      { id: 'yellow', text: 'Farid’s yellow jacket' },
    ],
  },
];
