/*
 * Inserts reports by agents and notices by bots, then an overview of tasks. Long contents stand
 * first as constants, except the bicycle report, which is a function because its pictures must be
 * stored before their addresses are known. Agents' messages carry authorMemberId and blocks, while
 * bots' messages carry bot and a card instead. seedReports works through the rooms and ends with
 * seedOverview, which inserts a message of task blocks and then passes that message to showTasks,
 * so the tasks have to exist by then.
 */
import type { Block, BotCardRecord } from '#/core/records/blocks';
import { storeBytes } from '../../files/store';
import type { Space } from '../../state/space';
import { showTasks } from '../../work/taskCards';
import { contentOf } from '../contents';
import { HARBOR_GIT, TIDES } from '../relays';
import { insert, momentOf } from '../talkScript';

/**
 * Tells one incident in several shapes, and the times have to agree: 08:42 to 08:53 makes the
 * eleven minutes of the header, and the log goes from 20/20 with one waiting to 33/60 with none.
 * The change from 20 to 60 in the log is the step "Raise the pool to 60". The steps show five
 * different states, from done to waiting. The log is an array joined by newlines, so each entry
 * stays one line. The details block holds a block list of its own, so blocks can nest.
 */
const INCIDENT: Block[] = [
  { type: 'header', text: 'Payments timed out for eleven minutes' },
  {
    type: 'status',
    items: [
      { label: 'Mended', tone: 'success' },
      { label: 'Nobody charged twice', tone: 'info' },
      { label: 'One thing left', tone: 'warning' },
    ],
  },
  {
    type: 'section',
    text: 'A kiosk in Norvik opened a connection **for each ticket** and closed none of them. After 20 tickets the pool was empty, and everybody else waited.',
    fields: [
      { label: 'First sign', value: '08:42, by `pool_waiting`' },
      { label: 'All fine again', value: '08:53' },
      { label: 'Tickets that waited', value: '**61**, all of them paid on the second try' },
    ],
    accessory: {
      type: 'button',
      action_id: 'log',
      text: 'Open the dashboard',
      url: 'https://status.harbor.example/payments',
    },
  },
  {
    type: 'steps',
    title: 'What was done',
    steps: [
      { label: 'Tell the passengers', state: 'done', detail: 'Greta, after eight minutes' },
      { label: 'Raise the pool to 60', state: 'done' },
      { label: 'Restart the kiosk from here', state: 'failed', detail: 'It has no door for that' },
      { label: 'Close connections after each ticket', state: 'running', detail: 'On eight of ten kiosks' },
      { label: 'Move payments to the other harbour', state: 'skipped', detail: 'It was over by then' },
      { label: 'Try it all again with 200 tickets', state: 'waiting' },
    ],
  },
  {
    type: 'code',
    filename: 'payments.log',
    language: 'log',
    lines: 5,
    code: [
      '08:41:50 pool 17/20 ok',
      '08:42:04 pool 20/20 waiting=1 client=kiosk-norvik-2',
      '08:42:31 pool 20/20 waiting=9',
      '08:43:10 payment 88121 timed out after 30000 ms, will be tried again',
      '08:45:02 pool 20/20 waiting=34',
      '08:47:40 notice “Buying pauses for a moment” is up',
      '08:52:11 pool 41/60 waiting=20',
      '08:52:58 pool 33/60 waiting=0',
      '08:53:12 payment 88121 paid',
    ].join('\n'),
  },
  {
    type: 'callout',
    tone: 'warning',
    title: 'It can happen again until all kiosks have the fix',
    text: 'An alarm rings at **15 of 20** now, which leaves about four minutes.',
  },
  {
    type: 'details',
    summary: 'For the next time',
    blocks: [
      {
        type: 'list',
        style: 'number',
        items: [
          'Look at `pool_waiting` first.',
          'Put up the notice **before** you know why.',
          'Find the client with the most connections and call its harbour.',
        ],
      },
      { type: 'facts', facts: [{ label: 'Norvik harbour', value: 'Ask for Ragnhild, not for the office' }] },
      { type: 'callout', tone: 'tip', text: 'The kiosk’s plug is behind the ice cream.' },
    ],
  },
  { type: 'divider' },
  {
    type: 'context',
    elements: [
      { type: 'text', text: 'Read by' },
      { type: 'person', member: 'member_jonas' },
      { type: 'person', member: 'member_ben' },
    ],
  },
];

/** Pictures and places to look at, for a question of Cleo's. */
const bicycles = (picture: (name: string) => string): Block[] => [
  {
    type: 'quote',
    text: 'If I can’t see a basket, it could be a motorcycle.',
    cite: 'A passenger in Norvik, on the serious one',
  },
  {
    type: 'image',
    url: picture('bicycle-marks.png'),
    alt: 'Two marks of a bicycle',
    width: 800,
    height: 500,
  },
  {
    type: 'columns',
    columns: [
      {
        blocks: [
          { type: 'section', text: '**The friendly one** was found by 9 of 10 people, in two seconds.' },
        ],
      },
      {
        blocks: [
          { type: 'section', text: '**The serious one** was found by 6 of 10, one of them a cyclist.' },
        ],
      },
    ],
  },
  {
    type: 'gallery',
    images: ['quay-at-six', 'kiosk', 'queue', 'home-again'].map((name) => ({
      url: picture(`${name}.png`),
      alt: `Where people were asked: ${name.replaceAll('-', ' ')}`,
    })),
  },
  { type: 'video', url: picture('crossing.webm'), title: 'The boat that takes bicycles' },
  {
    type: 'link',
    url: 'https://signs.harbor.example/bicycles',
    site: 'signs.harbor.example',
    title: 'How harbours mark bicycles',
    description: 'Forty signs from eleven countries, most of them with a basket',
  },
  {
    type: 'callout',
    tone: 'note',
    title: 'How I asked',
    text: 'Ten passengers on the quay, each with one mark only, while their boat was late.',
    collapsed: true,
  },
  { type: 'facts', facts: [{ label: 'Who knows more', value: 'Both of these:' }] },
  { type: 'person', member: 'member_hugo' },
  { type: 'room', room: 'room_cycling' },
];

/**
 * The counts appear in several places and must change together: 1,204 passed and 2 failed make the
 * 1,206 of the body, and the same numbers return in the code, in the fields and in the message
 * that seedReports inserts. The two crosses in the code are the two failures. Empty strings in
 * that array become blank lines between the test list, the comparison and the totals. The first
 * item has a commit as its label, the second has only text and a link.
 */
const NIGHTLY: BotCardRecord = {
  title: 'Nightly tests: the last boat of the month',
  url: 'https://git.harbor.example/tidetable/runs/2291',
  icon: 'run',
  eyebrow: 'tidetable · main',
  state: { label: 'Failed', tone: 'danger' },
  meta: [{ text: '#2291', code: true }, { text: '2 m 48 s' }, { text: 'started by the clock' }],
  body: 'Two of 1,206 tests failed, both of them on tickets for a boat that leaves on the last day of a month and arrives on the first of the next. On every other day they pass, which is why nobody saw it before tonight. Since the code freeze only one change has touched these lines.',
  items: [
    {
      label: 'a41c9e0',
      text: 'Keep return tickets after midnight',
      url: 'https://git.harbor.example/c/a41c9e0',
    },
    { text: 'Return tickets vanish after midnight', url: 'https://git.harbor.example/tidetable/issues/388' },
  ],
  code: [
    '✓ opens offline (212 ms)',
    '✓ keeps its colour of the day (31 ms)',
    '✗ is still there after midnight (88 ms)',
    '✗ counts as used once (90 ms)',
    '',
    'Expected: 2 tickets',
    'Received: 1 ticket',
    '  at ticketsOf (src/tickets/day.ts:88)',
    '',
    '2 failed, 1204 passed',
  ].join('\n'),
  fields: [
    { title: 'Passed', value: '1,204' },
    { title: 'Failed', value: '2' },
  ],
  links: [
    { label: 'Open run', url: 'https://git.harbor.example/tidetable/runs/2291' },
    { label: 'Run again', url: 'https://git.harbor.example/tidetable/runs/2291/again' },
  ],
  context: 'Every night at 2:30',
  standalone: true,
};

/**
 * Unlike the nightly card, this one has no state and puts its tone on the card itself. Three
 * fields are marked short; the explanation, a full sentence or two, is not.
 */
const STORM: BotCardRecord = {
  title: 'Storm from the west',
  url: 'https://tides.harbor.example/warnings/17',
  tone: 'warning',
  fields: [
    { title: 'Wind', value: '9, gusts of 11', short: true },
    { title: 'Waves', value: '4 m', short: true },
    {
      title: 'What it means',
      value: 'The small boats stay in. Gull Rock decides at 6:00, the captain alone.',
    },
    { title: 'Until', value: 'Tomorrow noon', short: true },
  ],
  links: [
    { label: 'Chart', url: 'https://tides.harbor.example/charts/west' },
    { label: 'Harbour master', url: 'https://tides.harbor.example/harbour-master' },
  ],
  context: 'Measured at the outer buoy',
};

/**
 * Here the card is one block among others, after a header and a list. The message that uses these
 * blocks also has a smaller card of its own with the same title, so a new version number has to be
 * changed in both.
 */
const RELEASED: Block[] = [
  { type: 'header', text: 'Tidetable 3.0 is out' },
  {
    type: 'list',
    items: [
      'Tickets open **without a network**',
      'Delays are told within a minute',
      'One timetable per harbour',
    ],
  },
  {
    type: 'card',
    card: {
      title: 'v3.0.0',
      url: 'https://git.harbor.example/tidetable/releases/3.0.0',
      icon: 'release',
      eyebrow: 'tidetable',
      state: { label: 'Latest', tone: 'success' },
      meta: [{ text: '214 changes' }, { text: '9 people' }, { text: '2 agents' }],
    },
  },
];

/** What agents found out and programs noticed. Comes after the tasks, some of which are in it. */
export function seedReports(space: Space): void {
  // Only the clock is taken out; the world as a whole is still needed below for storing files.
  const { clock } = space.world;
  // Asks the clock again on each call instead of keeping one reading, so every message time is
  // worked out from the moment it is inserted.
  const at = (workdaysAgo: number, time: string) => momentOf(clock.now(), workdaysAgo, time);
  // Stores the content found under a name and returns the text that the blocks use as url. Each
  // call stores something, so it should run only for files that are really shown.
  const picture = (name: string) => storeBytes(space.world, contentOf(name));

  // The report speaks of "yesterday", so it belongs to the morning after the incident; moving it
  // means moving any talk about the incident too.
  insert(space, 'room_incidents', {
    id: 'msg_incident-report',
    createdAt: at(10, '09:00'),
    authorMemberId: 'agent_pilot',
    body: 'Here is what happened yesterday, put together from the logs and from what you wrote.',
    blocks: INCIDENT,
  });
  // bicycles runs before insert, as its argument, so all six files are stored by the time the
  // message exists: the marks, four gallery pictures and the video. Gallery names also make the
  // alt text: "quay-at-six" is stored as quay-at-six.png and described as "Where people were
  // asked: quay at six".
  insert(space, 'room_design', {
    id: 'msg_bicycle-report',
    createdAt: at(1, '10:30'),
    authorMemberId: 'agent_scout',
    body: 'I looked at how people read the two bicycles.',
    blocks: bicycles(picture),
  });
  // A bot message has no authorMemberId; the bot field says who is speaking. The body is a short
  // plain version of the card.
  insert(space, 'room_engineering', {
    id: 'msg_nightly',
    createdAt: at(1, '08:02'),
    body: 'Nightly tests failed: 2 of 1,206',
    bot: HARBOR_GIT,
    card: NIGHTLY,
  });
  // Carries both a card and blocks. The card here is only a title and a tone, while the full one
  // with its counts sits inside the blocks.
  insert(space, 'room_engineering', {
    id: 'msg_released',
    createdAt: at(2, '15:25'),
    body: 'Tidetable 3.0 is out',
    bot: HARBOR_GIT,
    card: { title: 'v3.0.0', tone: 'success' },
    blocks: RELEASED,
  });
  // The same pattern as the nightly message with another bot, and the oldest of the two agents'
  // and bots' notices that fall in the last three workdays.
  insert(space, 'room_log', {
    id: 'msg_storm',
    createdAt: at(3, '12:00'),
    body: 'There is a storm on its way.',
    bot: TIDES,
    card: STORM,
  });
  // Comes last, since its message refers to tasks rather than bringing contents of its own. The
  // time is worked out here and passed in, because the helper for times is local to this method.
  seedOverview(space, at(1, '17:45'));
}

/** Scout tells Ana what waits for her. */
function seedOverview(space: Space, createdAt: string): void {
  // Ids without their prefix; "cake" becomes task_cake below. The order here is the order of the
  // blocks. Each name has to belong to a task that was seeded earlier.
  const tasks = ['paper-tickets', 'web-bicycle', 'norvik-sales', 'school-class', 'cake', 'invoice'];
  // Each task block holds only a type and an id, so the task's own data is not copied into the
  // message.
  const message = insert(space, 'agent_ana-scout', {
    id: 'msg_overview',
    createdAt,
    authorMemberId: 'agent_scout',
    body: 'Before you go home, these are the tasks that you asked me to keep an eye on:',
    blocks: tasks.map((id) => ({ type: 'task', id: `task_${id}` })),
  });
  // Needs the message that insert returned, so it cannot run earlier. It receives the whole
  // message, whose blocks name the tasks.
  showTasks(space, message);
}
