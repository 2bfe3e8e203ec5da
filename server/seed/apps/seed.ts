/*
 * Fills the space with small apps: their page versions, the records they show and the cards in
 * rooms that ask about them or announce them. The apps are stored first, because the cards look
 * them up by id and take their room and agent from them. Ids are built from short names in several
 * places, such as app_roster, version_roster-3 and record_7, and references between the parts are
 * written by hand, so changing a name or an order means changing both ends.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { MessageAppCard } from '#/core/records/messages';
import { type AppVersion, appsOf, type StoredApp } from '../../integrations/apps/apps';
import { cardOf, moveOf } from '../../integrations/apps/cards';
import { DRAFT, LIVE, recordsIn } from '../../integrations/apps/records';
import type { Space } from '../../state/space';
import { insert, momentOf } from '../talkScript';

/**
 * Reads a page from the folder of this module, synchronously. A name without its html file throws
 * and stops the seed.
 */
const pageOf = (name: string) => readFileSync(join(__dirname, `${name}.html`), 'utf8');

/** Versions are numbered from 1, each with the page that it had. */
interface AppSeed extends Pick<StoredApp, 'name' | 'description' | 'agentId' | 'createdBy' | 'roomId'> {
  icon: string;
  /**
   * Names of page files from oldest to newest; the place in the list plus one is the version's
   * number.
   */
  pages: string[];
  /**
   * Number of the version in use, counted from 1. Without it the app has never been published and
   * its liveId is null.
   */
  live?: number;
  /**
   * Name of the page file being worked on. It may equal the live page, as for tides, or differ
   * from it, as for lines.
   */
  draft: string;
  pinned?: boolean;
  changed: [workdaysAgo: number, time: string];
}

/**
 * The keys become ids with app_ before them, and the cards and records below use the same keys.
 * The roster has three versions with the second one live, which leaves the third for the open
 * publish request. The posters have no version at all, only a draft.
 */
const APPS: Record<string, AppSeed> = {
  roster: {
    name: 'Duty roster',
    description: 'Who answers the night phone, and who swaps with whom',
    icon: 'clock:plum',
    roomId: 'room_incidents',
    agentId: 'agent_pilot',
    createdBy: 'member_jonas',
    pages: ['roster', 'roster', 'rosterWithShare'],
    live: 2,
    draft: 'rosterWithShare',
    changed: [3, '11:20'],
  },
  tides: {
    name: 'Tide board',
    description: 'High water for the next two days, and what floated by',
    icon: '🧭',
    roomId: 'room_log',
    agentId: 'agent_scout',
    createdBy: 'member_farid',
    pages: ['tides'],
    live: 1,
    draft: 'tides',
    pinned: true,
    changed: [9, '10:05'],
  },
  letters: {
    name: 'Letters of the week',
    description: 'What passengers write about, counted as we read',
    icon: 'inbox',
    roomId: 'room_support',
    agentId: 'agent_scout',
    createdBy: 'member_greta',
    pages: ['checklist', 'letters'],
    live: 2,
    draft: 'letters',
    changed: [6, '15:40'],
  },
  posters: {
    name: 'Posters on the quays',
    description: '',
    icon: 'map:clay',
    roomId: 'room_marketing',
    agentId: 'agent_scout',
    createdBy: 'member_hugo',
    pages: [],
    draft: 'checklist',
    changed: [4, '14:10'],
  },
  lines: {
    name: 'Lines on 3.0',
    description: 'One line after the other: trained, switched, thanked',
    icon: 'checklist',
    roomId: 'room_marketing',
    agentId: 'agent_mason',
    createdBy: 'member_ana',
    pages: ['checklist'],
    live: 1,
    draft: 'letters',
    changed: [2, '16:30'],
  },
};

/** The apps that the team's agents built, with their data and what was asked about them. */
export function seedApps(space: Space): void {
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);
  // Takes out what has to be worked out first; the remaining fields go into the stored app
  // unchanged.
  for (const [id, { pages, live, draft, changed, pinned = false, ...fields }] of Object.entries(APPS)) {
    const versions = pages.map(
      (name, i): AppVersion => ({
        id: `version_${id}-${i + 1}`,
        number: i + 1,
        page: pageOf(name),
      }),
    );
    // For the roster, live is 2, so liveId becomes version_roster-2, which matches the id built
    // from index 1 above. The changed pair is spread into days and time.
    appsOf(space).apps.set(`app_${id}`, {
      ...fields,
      id: `app_${id}`,
      pinned,
      versions,
      liveId: live ? `version_${id}-${live}` : null,
      draft: pageOf(draft),
      updatedAt: at(...changed),
      archivedAt: null,
      standingUntil: null,
    });
  }
  seedRecords(space);
  // Must come after the loop, since a card for an app that isn't stored throws.
  seedCards(space, at);
}

/**
 * Handles of who has the phone, one for each night from today on. The order matters: ben stands
 * second and seventh, and a button in seedCards opens the seventh record.
 */
const NIGHTS = ['jonas', 'ben', 'kemi', 'jonas', '', 'greta', 'ben'];
const TOPICS: [string, number][] = [
  ['Wrong day bought', 11],
  ['Dogs on board', 9],
  ['Where is my refund?', 6],
  ['Grey ticket in the tunnel', 3],
  ['Praise for the bell', 2],
];
const LINES = ['Gull Rock', 'Eastquay', 'Saltholm', 'Norvik', 'Outer Isles'];
const QUAYS = ['Norvik, main quay', 'Norvik, old crane', 'Saltholm', 'Eastquay', 'Gull Rock (in wood)'];

function seedRecords(space: Space): void {
  // Appends records to one list, which is told apart by app, environment and entity. Numbering
  // starts at record_1 on each call, so filling the same list twice would repeat ids.
  const fill = (app: string, env: string, entity: string, records: object[]) => {
    const numbered = records.map((fields, i) => ({ id: `record_${i + 1}`, ...fields }));
    recordsIn(space, `app_${app}`, env, entity).push(...numbered);
  };
  const today = new Date(space.world.clock.now());
  const nights = NIGHTS.map((handle, i) => {
    // A fresh copy for each night, because setDate changes the date in place and would otherwise
    // move today along and add up the steps.
    const day = new Date(today);
    day.setDate(day.getDate() + i);
    // A handle that belongs to no member gives no name, and the night is then stored with memberId
    // null as one that nobody has taken.
    const name = space.byHandle(handle)?.displayName;
    return { day: day.toISOString().slice(0, 10), memberId: name ? `member_${handle}` : null, name };
  });
  fill('roster', LIVE, 'nights', nights);
  // The draft gets its own three nights with a made-up person, so trying out the draft page
  // doesn't involve the real roster.
  fill(
    'roster',
    DRAFT,
    'nights',
    nights.slice(0, 3).map((night) => ({ ...night, name: 'Test person', memberId: null })),
  );
  fill('tides', LIVE, 'sightings', [
    { text: 'A yellow hat, going north', by: 'Mira Patel' },
    { text: 'Two seals and a loaf of bread', by: 'Farid Haddad' },
  ]);
  fill(
    'letters',
    LIVE,
    'topics',
    TOPICS.map(([name, letters]) => ({ name, letters })),
  );
  // The first three lines, Gull Rock to Saltholm, are ticked off by Mira Patel; the other two are
  // still open.
  fill(
    'lines',
    LIVE,
    'items',
    LINES.map((name, i) => ({ name, by: i < 3 ? 'Mira Patel' : null })),
  );
  // The draft of this app uses the letters page, so its test data has the shape of topics with
  // counts, here 0 to 4, and not that of the live checklist.
  fill(
    'lines',
    DRAFT,
    'topics',
    LINES.map((name, i) => ({ name, letters: i })),
  );
  // Only a draft has data here, as this app has no live version. Index 2 is Saltholm, the one quay
  // that is done.
  fill(
    'posters',
    DRAFT,
    'items',
    QUAYS.map((name, i) => ({ name, by: i === 2 ? 'Hugo Silva' : null })),
  );
}

function seedCards(space: Space, at: (workdaysAgo: number, time: string) => string): void {
  const { apps, publishing, moving } = appsOf(space);
  // Posts a card as the app's own agent in the app's own room, so callers name neither. The card
  // is a preview unless the given fields say otherwise, and msg_ is put before the id.
  const say = (name: string, id: string, createdAt: string, body: string, card: Partial<MessageAppCard>) => {
    const app = apps.get(`app_${name}`);
    if (!app) throw new Error(`The seed has no app ${name}.`);
    const shown = cardOf(app, { card: 'preview', ...card });
    insert(space, app.roomId, { id: `msg_${id}`, createdAt, body, authorMemberId: app.agentId, app: shown });
    return app;
  };

  say('roster', 'roster-declined', at(8, '10:15'), 'A first try at counting nights.', {
    card: 'publish_request',
    status: 'declined',
    decidedBy: 'member_jonas',
    requestId: 'publish_roster-early',
    number: 2,
    note: 'Adds a **medal** for whoever took most nights.',
  });
  // Posted at the very time that APPS gives for the roster's last change.
  say('roster', 'roster-waits', at(3, '11:20'), 'You asked who does how many nights. It says so now.', {
    card: 'publish_request',
    status: 'open',
    requestId: 'publish_roster',
    number: 3,
    versionId: 'version_roster-3',
    note: 'Shows **how many nights** each of you has.\nReads the nights that are there; changes nothing.',
    externalHosts: ['status.harbor.example'],
  });
  // The request in the store and the card above describe the same thing and must share the request
  // id, the version and the message id. The declined request before it gets no such entry, because
  // nothing is left to decide.
  publishing.set('publish_roster', {
    id: 'publish_roster',
    appId: 'app_roster',
    versionId: 'version_roster-3',
    messageId: 'msg_roster-waits',
    status: 'open',
  });
  // An ordinary message with a button, so it is inserted directly and not through say. The button
  // opens record_7, which is index 6 in NIGHTS and so ben's second night, the one the text speaks
  // of.
  insert(space, 'room_incidents', {
    id: 'msg_swap-night',
    createdAt: at(3, '11:45'),
    body: 'Ben is on a boat on his second night. Who swaps?',
    authorMemberId: 'agent_pilot',
    blocks: [
      {
        type: 'actions',
        block_id: 'swap',
        elements: [
          {
            type: 'button',
            action_id: 'open',
            text: 'Open the roster',
            open_app: { app: 'app_roster', record: { entity: 'nights', id: 'record_7' } },
          },
        ],
      },
    ],
  });
  say('letters', 'letters-live', at(6, '15:40'), 'Topics sort themselves by letters now.', {
    card: 'published',
    number: 2,
    decidedBy: 'member_greta',
    note: 'Counts letters by topic.',
  });
  say(
    'posters',
    'posters-preview',
    at(4, '14:10'),
    'One line for each quay. Press it when its poster hangs.',
    {
      card: 'preview',
    },
  );

  // A null room means that the app should be archived and not moved. The order of the fields is
  // id, app, target room, requester, workdays ago and reason.
  const asked: [id: string, app: string, toRoomId: string | null, by: string, day: number, why: string][] = [
    ['posters', 'posters', 'room_general', 'ana', 3, 'Everybody passes a quay now and then.'],
    ['lines', 'lines', null, 'mira', 4, 'All lines are nearly there.'],
  ];
  for (const [id, name, toRoomId, by, day, why] of asked) {
    const app = apps.get(`app_${name}`);
    if (!app) continue;
    const requestId = `move_${id}`;
    // The request id ties the card to the entry in moving: for posters both say move_posters.
    const move = moveOf(space, app, toRoomId, { requestId, requesterId: `member_${by}`, why });
    const card = toRoomId ? 'move_request' : 'archive_request';
    // The body stays empty; what is asked is in the card's move.
    say(name, `${id}-move`, at(day, '15:05'), '', { card, move });
    // The message id repeats the pattern that say has just used, so msg_posters-move has to be
    // changed in both places.
    moving.set(requestId, { id: requestId, appId: app.id, messageId: `msg_${id}-move`, toRoomId });
  }
}
