/*
 * Puts four messages by agents into the support, marketing and engineering rooms, each carrying
 * blocks of figures such as charts, tables and a diff. Blocks without calendar dates are plain
 * constants. Those with dates are functions that take a day helper, so their dates move with the
 * clock of the space. seedFigures reads that clock once, builds both time helpers from the reading
 * and hands each finished block list to insert. The figures are typed by hand and repeat each
 * other in totals and summaries, so a change to one number usually calls for a change elsewhere.
 */
import type { Block } from '#/core/records/blocks';
import type { Space } from '../../state/space';
import { insert, momentOf } from '../talkScript';

/**
 * Monday comes first, and each series of the stacked chart lists its seven values in this order.
 * Position is the only link between a value and its day.
 */
const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

/**
 * The numbers agree across blocks: the three chart series add up to 78 + 56 + 80 = 214, the
 * leaderboard to 31 + 128 + 52 + 3 = 214, and the trend ends there too. The fall from 310 to 214
 * is the 31%. Monday has 24 refunds among 51 letters, hence "nearly half". The heatmap runs from
 * 84 days ago to yesterday: i = 0 gives 84 × 1 = 84, i = 83 gives 42.5 × 0.1, rounded to 4. As i %
 * 7 stays within 0 to 6, the fallback to 0 only satisfies the type checker.
 */
const letters = (day: (daysAgo: number) => string): Block[] => [
  {
    type: 'stat',
    stats: [
      {
        label: 'Letters',
        value: 214,
        delta: { value: '31%', direction: 'down', good: 'down' },
        trend: [410, 388, 395, 342, 310, 214],
      },
      {
        label: 'First answer after',
        value: 26,
        unit: 'min',
        delta: { value: '4 min', direction: 'up', good: 'down' },
        trend: [30, 28, 21, 20, 22, 26],
      },
      { label: 'Without a question mark', value: '1 in 9', tone: 'info' },
    ],
  },
  {
    type: 'chart',
    kind: 'stacked',
    title: 'What they were about',
    summary: 'Letters on each day of last week. Mondays have the most, nearly half of them about refunds.',
    labels: WEEKDAYS,
    series: [
      { name: 'Refunds', values: [24, 14, 11, 9, 12, 5, 3] },
      { name: 'Late boats', values: [9, 12, 4, 8, 15, 6, 2] },
      { name: 'Dogs', values: [18, 9, 10, 7, 12, 14, 10] },
    ],
  },
  {
    type: 'leaderboard',
    title: 'Who answered',
    rows: [
      { person: 'member_kemi', value: 31 },
      { person: 'member_greta', value: 128 },
      { person: 'agent_scout', value: 52 },
      { label: 'The captain of Gull Rock', value: 3 },
    ],
  },
  {
    type: 'heatmap',
    label: 'Letters a day, the last 12 weeks',
    days: Array.from({ length: 84 }, (_, i) => ({
      date: day(84 - i),
      // Fewer every week, and on weekends.
      value: Math.round((84 - i / 2) * ([1, 0.8, 0.6, 0.5, 0.7, 0.2, 0.1][i % 7] ?? 0)),
    })),
  },
];

/**
 * Nothing here depends on the clock, so one array made at load time is enough. The 13 generated
 * labels, W1 to W13, must stay as many as the values of the area chart. Summaries are typed text,
 * not computed: 9,200 and 18,400 repeat the first and last value, and the donut's 84, 11 and 5 add
 * up to 100. The funnel's stages only ever shrink, from 6240 down to 1876.
 */
const SALES: Block[] = [
  {
    type: 'chart',
    kind: 'area',
    title: 'Tickets a week',
    summary: 'Tickets sold each week of the season, from 9,200 to 18,400.',
    labels: Array.from({ length: 13 }, (_, week) => `W${week + 1}`),
    series: [
      {
        name: 'Tickets',
        values: [9200, 9650, 10100, 9900, 11300, 12800, 12400, 13900, 15200, 14800, 16100, 17300, 18400],
      },
    ],
  },
  {
    type: 'funnel',
    title: 'From the poster to the boat',
    stages: [
      { label: 'Scanned a poster', value: 6240 },
      { label: 'Looked at a timetable', value: 4890 },
      { label: 'Chose a boat', value: 2115 },
      { label: 'Bought a ticket', value: 1876 },
    ],
  },
  {
    type: 'chart',
    kind: 'donut',
    title: 'Where they bought it',
    summary: 'Most people buy on the phone: 84 %. Kiosks have 11 %, captains 5 %.',
    labels: ['Phone', 'Kiosk', 'Captain'],
    series: [{ name: 'Tickets', values: [84, 11, 5] }],
    unit: '%',
  },
  {
    type: 'comparison',
    title: 'Since the new front page',
    items: [
      { label: 'Loads in', before: 3.4, after: 0.9, unit: 's', good: 'down' },
      { label: 'Visits a day', before: 1180, after: 1420 },
      { label: 'Find the timetable', before: 91, after: 88, unit: '%' },
    ],
  },
  { type: 'gauge', label: 'Posters that hang', value: 96, min: 0, max: 140 },
];

/**
 * Row keys must match the column keys. A null means there is no figure, which differs from 0:
 * seven lines have passengers but a null under "On 3.0", and they are "The other seven" in the
 * timeline, while Outer Isles has no passengers or fees either. Moving a line to 3.0 therefore
 * touches both blocks. Timeline dates use negative arguments for the future, so day(-1) to day(-5)
 * runs from tomorrow to five days ahead, and equal start and end mark a single day.
 */
const lines = (day: (daysAgo: number) => string): Block[] => [
  {
    type: 'table',
    columns: [
      { key: 'line', label: 'Line' },
      { key: 'passengers', label: 'Passengers a day', format: 'number' },
      { key: 'updated', label: 'On 3.0', format: 'percent' },
      { key: 'fees', label: 'Fees a month', format: 'currency' },
      { key: 'who', label: 'Knows them', format: 'person' },
    ],
    rows: [
      { line: 'Gull Rock', passengers: 90, updated: 92, fees: 310, who: 'member_mira' },
      { line: 'Saltholm', passengers: 1330, updated: 71, fees: 2480.5, who: 'member_mira' },
      { line: 'Norvik', passengers: 4210, updated: 4, fees: 7904, who: 'member_greta' },
      { line: 'Eider Sound', passengers: 860, updated: null, fees: 1620, who: 'member_mira' },
      { line: 'Vester Bay', passengers: 2140, updated: null, fees: 3990, who: 'member_luca' },
      { line: 'Lantern Point', passengers: 310, updated: null, fees: 655, who: 'member_mira' },
      { line: 'The Three Sisters', passengers: 1475, updated: null, fees: 2710, who: 'member_greta' },
      { line: 'Old Crane', passengers: 640, updated: null, fees: 1180, who: 'member_luca' },
      { line: 'Kelp Fjord', passengers: 1020, updated: null, fees: 1915, who: 'member_mira' },
      { line: 'Stone Harbour', passengers: 205, updated: null, fees: 420, who: 'member_greta' },
      { line: 'Outer Isles', passengers: null, updated: null, fees: null, who: 'member_mira' },
    ],
  },
  {
    type: 'timeline',
    title: 'When they get it',
    items: [
      { label: 'Gull Rock', start: day(2), end: day(2) },
      { label: 'Saltholm and Norvik', start: day(1), end: day(-1) },
      { label: 'The other seven', start: day(-1), end: day(-5) },
      { label: 'Watching over all of them', start: day(2), end: day(-8), tone: 'info' },
    ],
  },
  {
    type: 'progress',
    title: 'Phones with the new version',
    items: [
      { label: 'Android', value: 812, max: 1040 },
      { label: 'Kiosks', value: 8, max: 10 },
      { label: 'The captain’s tablet', value: 0, max: 1, tone: 'danger' },
    ],
  },
  {
    type: 'chart',
    kind: 'line',
    title: 'Phones without a crash',
    summary: 'With 3.0 they are 99.9 %, with 2.9 they went down to 98.6 %.',
    labels: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'],
    series: [
      { name: '3.0', values: [99.1, 99.4, 99.8, 99.9, 99.9] },
      { name: '2.9', values: [99.0, 98.9, 99.0, 98.8, 98.6] },
    ],
  },
];

/**
 * The first character of each line after the header is the diff marker: a space for context, minus
 * for removed, plus for added. That is why a context line indented by two spaces starts with
 * three. Joining with newlines keeps these leading spaces exact, which an indented template
 * literal would make hard to see.
 */
const DIMMED: Block[] = [
  {
    type: 'diff',
    filename: 'src/tickets/brightness.ts',
    diff: [
      '@@ -12,7 +12,9 @@ export function showTicket(ticket: Ticket) {',
      '   const screen = await currentScreen();',
      '-  screen.brightness = 1;',
      '+  // The battery saver turns it down after us, so it is asked for each time.',
      '+  screen.onFront(() => {',
      '+    screen.brightness = 1;',
      '+  });',
      '   draw(ticket.code);',
      ' }',
    ].join('\n'),
  },
];

/** What agents have counted. */
export function seedFigures(space: Space): void {
  // Read once, so that the message times and the dates inside the blocks start from the same
  // instant, even if the clock moves on while this runs.
  const now = space.world.clock.now();
  // Counts in workdays, unlike the day helper below, which counts calendar days. The same number
  // can therefore mean two different dates, for example across a weekend.
  const at = (workdaysAgo: number, time: string) => momentOf(now, workdaysAgo, time);
  // Steps by whole days of 86,400,000 ms and keeps the first ten characters of the ISO text, year
  // to day. The date is the one in UTC, not local time; UTC has no clock change, so each step
  // moves exactly one date. If now falls on the 10th, day(1) is the 9th and day(-1) the 11th.
  const day = (daysAgo: number) => new Date(now - daysAgo * 86_400_000).toISOString().slice(0, 10);
  // The blocks are built during this call, because their heatmap needs dates counted back from
  // now.
  insert(space, 'room_support', {
    id: 'msg_letters-week',
    createdAt: at(1, '17:05'),
    authorMemberId: 'agent_scout',
    body: 'Last week’s letters, as every week:',
    blocks: letters(day),
  });
  // Passes the module's own array, so changing it in place would carry over into later calls.
  insert(space, 'room_marketing', {
    id: 'msg_sales-season',
    createdAt: at(1, '14:10'),
    authorMemberId: 'agent_scout',
    body: 'Since you asked what the posters and the new front page have changed:',
    blocks: SALES,
  });
  // The timeline dates count from now and not from createdAt, so its "tomorrow" is the day after
  // seeding, although the message itself is a workday old.
  insert(space, 'room_engineering', {
    id: 'msg_lines-on-3',
    createdAt: at(1, '17:30'),
    authorMemberId: 'agent_pilot',
    body: 'How far 3.0 has come:',
    blocks: lines(day),
  });
  // The oldest of the four messages although it is inserted last. Its time comes from createdAt,
  // not from the order of the calls.
  insert(space, 'room_engineering', {
    id: 'msg_dimmed-diff',
    createdAt: at(2, '10:40'),
    authorMemberId: 'agent_mason',
    body: 'This keeps the code on old phones bright, also with the battery saver on.',
    blocks: DIMMED,
  });
}
