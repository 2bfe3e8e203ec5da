/*
 * Holds the team's handbook as data: its front page, the other pages, and short texts about
 * people. A page isn't written down in its final form: it starts with a body and goes through its
 * edits in order, each of which changes a piece, adds to the end or brings back an older version.
 * A piece to be changed therefore has to match the text as the earlier edits left it. Pages point
 * to each other by title in double brackets. People appear as bare handles such as jonas, and
 * times as distances into the past.
 */
import type { FactContext, KnowledgeFact } from '#/core/records/knowledge';

/**
 * A bigger first number is older: [110, '10:00'] comes before [96, '11:20']. Two moments of the
 * same day are told apart by the time, like 12:10 and 12:25 on day 33 of the release page.
 */
type Moment = [workdaysAgo: number, time: string];

/**
 * One page with its past. The body is version 1 and each edit adds one, so the third edit makes
 * version 4. Facts stand beside the text, and no edit touches them.
 */
export interface PageSeed {
  /**
   * Short, different for each page, and independent of the title: words belongs to "How we talk to
   * passengers". It stays the same when an edit changes the title.
   */
  id: string;
  /**
   * The title at the start, not always the last one. The release page begins as "Releasing" and
   * becomes "How we release" in version 4; links in other pages use the later title, even in
   * bodies that are older than the change.
   */
  title: string;
  /**
   * Who wrote the first version, which need not be who looks after the page: greta wrote the one
   * on refunds, and ana owns it.
   */
  by: string;
  /**
   * Has to be older than each of the page's edits, since they build on the body made here.
   */
  made: Moment;
  /**
   * Several tags share one string with spaces between them, so a tag of two words needs a hyphen,
   * as in "release how-to".
   */
  tags?: string;
  /** Who looks after it. */
  owner?: string;
  /**
   * Written without a prefix: leads here, where the events and follows of the seed say room_leads.
   * Only the page on margins sets it.
   */
  room?: string;
  /**
   * A short name as well, release or isles. No page has both a room and a project.
   */
  project?: string;
  /**
   * The type allows a single value, and a page without this rule leaves the field out. The page on
   * incidents sets it, and its owner jonas is also the only one who edits it here.
   */
  editPolicy?: 'owners';
  /**
   * Version 1 as it was first written, not the text that readers end up with. Rewording it can
   * break an edit whose from quotes the old words.
   */
  body: string;
  /**
   * Oldest first, and the order matters. The last edit of the release page replaces the sentence
   * about small lines that its first edit put in; the other way round there would be nothing to
   * replace.
   */
  edits?: EditSeed[];
  facts?: FactSeed[];
}

/** A later version: the text with one piece changed, or added at its end. */
export interface EditSeed {
  /**
   * A handle again, and any colleague can appear: luca edits a page on refunds that greta wrote
   * and ana owns.
   */
  by: string;
  at: Moment;
  /**
   * The exact piece to replace, with its punctuation. It should occur only once in the text at
   * that point, or it isn't clear which one is meant. Without it, the new text goes to the end.
   */
  from?: string;
  /**
   * Repeating the old piece here inserts text next to it, as the edit on airplane mode does with
   * "Every test is green". Text for the end has to bring its own blank line, which is why "Going
   * back" starts with empty lines: otherwise its heading would stick to the last sentence. With
   * restores it is an empty string.
   */
  to: string;
  /**
   * Renames the page in the same version that changes the text. Edits that leave it out say
   * nothing about the title.
   */
  title?: string;
  /** An approved proposal, with what its author said about it. */
  proposal?: string;
  /** Takes the text of that version in place of a change. */
  restores?: number;
}

/**
 * One statement with who answers for it and how it is known. Its check counts plain days, unlike
 * the workdays of a Moment. The refund that takes four minutes less to explain is no page edit: a
 * changed fact keeps its old wording in before, as with ten minutes that became four.
 */
export interface FactSeed extends Pick<KnowledgeFact, 'text'> {
  /**
   * Need not be who checked it: ana owns the fact about banks, and luca checked it. The two facts
   * without a check have no owner either.
   */
  owner?: string;
  /** Who checked it last, how many days ago, and how they know; without it an agent added it. */
  checked?: [by: string, daysAgo: number, evidence: string];
  /** What it said before that check. */
  before?: string;
  /**
   * Where a fact comes from, such as a repository with commit and paths, or a decision in a room.
   * A fact can have this and a check, like the one on refunds while offline, whose paths are empty
   * because it came from a conversation.
   */
  context?: FactContext;
}

/**
 * The front page has no body: its first entry has no from and brings the whole text, and the
 * second replaces the last line of that. "Winter timetable" has no entry in PAGES, which fits its
 * place under "Still to write".
 */
export const INDEX: EditSeed[] = [
  {
    by: 'ana',
    at: [120, '09:10'],
    to: `Everything that we'd otherwise ask each other twice.

## New here?

1. Read [[How we talk to passengers]]: it's short, and it's why they like us.
2. Look at [[Ferry lines]] and take one of them home.
3. Ask whoever looks after a page. The name stands under its title.

## Every week

- [[How we release]], and what to do [[When something breaks]]
- [[Refunds]], the page that support opens most`,
  },
  {
    by: 'greta',
    at: [30, '14:05'],
    from: '- [[Refunds]], the page that support opens most',
    to: `- [[Refunds]] and [[Dogs on board]], the pages that support opens most

## Still to write

- [[Winter timetable]]: Mira knows, nobody else does`,
  },
];

/**
 * The release page shows how versions count. Its body is 1 and four edits lead to 5; the change to
 * "whenever it is ready" is 6, and restores: 5 brings the text of 5 back as 7. An edit inserted
 * before that would shift the numbers, and restores would then mean another text. The later edits
 * rely on it too, since they continue from the restored version.
 */
export const PAGES: PageSeed[] = [
  {
    id: 'release',
    title: 'Releasing',
    by: 'jonas',
    made: [110, '10:00'],
    tags: 'release how-to',
    owner: 'jonas',
    body: `We release on a weekday morning, never on a Friday.

## Before

- Every test is green.
- The release notes are written.

## The order

All lines at once.

## After

Stay for two hours.`,
    edits: [
      {
        by: 'jonas',
        at: [96, '11:20'],
        from: 'All lines at once.',
        to: 'The small lines first, the others on the next day. The last time we learned why.',
      },
      {
        by: 'kemi',
        at: [81, '15:45'],
        from: '- Every test is green.',
        to: `- Every test is green.
- Somebody bought, showed and returned a ticket **in airplane mode**.
- The phone from the drawer still starts the app.`,
      },
      {
        by: 'ana',
        at: [74, '09:15'],
        title: 'How we release',
        from: '- The release notes are written.',
        to: '- The release notes are written, in words from [[How we talk to passengers]].',
      },
      {
        by: 'ben',
        at: [52, '16:30'],
        from: 'Stay for two hours.',
        to: `Stay for two hours, and watch these:

| What | Fine | Go back |
| --- | --- | --- |
| Phones without a crash | over 99.8 % | under 99 % |
| Tickets bought per minute | as last week | a third fewer |
| Letters to support | under 10 | over 30 |`,
      },
      {
        by: 'hugo',
        at: [33, '12:10'],
        from: 'We release on a weekday morning, never on a Friday.',
        to: 'We release whenever it is ready.',
      },
      { by: 'jonas', at: [33, '12:25'], to: '', restores: 5 },
      {
        by: 'jonas',
        at: [12, '10:40'],
        proposal: 'Adds the command that goes back, as it was used on the day of the map tiles.',
        to: `

## Going back

\`\`\`
make release LINE=norvik VERSION=previous
\`\`\`

It takes four minutes. Phones that have the new version keep it until they are opened again.`,
      },
      {
        by: 'jonas',
        at: [4, '16:10'],
        from: 'The small lines first, the others on the next day. The last time we learned why.',
        to: `1. **Gull Rock**: 90 passengers a day, and they all know the captain
2. **Saltholm**
3. Norvik
4. The other seven, an hour apart

Stop at the first alarm. [[When something breaks]] tells whom to call.`,
      },
    ],
    facts: [
      {
        text: 'Code freezes two workdays before a release.',
        owner: 'ben',
        checked: ['ben', 2, 'I announced it in #engineering.'],
      },
      {
        text: 'Going back to the previous version takes four minutes.',
        owner: 'jonas',
        checked: ['jonas', 97, 'Tried it on staging with a watch in my hand.'],
        before: 'Going back to the previous version takes ten minutes.',
      },
      {
        text: 'The step that builds icons needs optipng, which the studio server has and laptops may not.',
        context: {
          kind: 'fact',
          status: 'observed',
          repository: 'harbor-studio/tidetable',
          commit: '4be81c09d2aa',
          paths: ['tools/icons.ts', 'Makefile', 'docs/build.md'],
          source: 'Mason, while it changed the day picker',
        },
      },
    ],
  },
  {
    id: 'refunds',
    title: 'Refunds',
    by: 'greta',
    made: [88, '13:30'],
    tags: 'support money',
    owner: 'ana',
    body: `A passenger gets their money back **without a reason** until the boat leaves.

## After it has left

- **The boat was cancelled**: always, by itself, within three days.
- **The boat was late**: from 60 minutes on, half of the price.
- **They missed it**: no. But the ticket is good for the next boat of that day.

## Bought twice?

Give one back at once and apologise. It was us.

> Never write "unfortunately". See [[How we talk to passengers|our words]].`,
    edits: [
      {
        by: 'luca',
        at: [61, '10:05'],
        from: 'within three days.',
        to: 'within three days. Over €200, ask Luca first.',
      },
      {
        by: 'greta',
        at: [20, '09:50'],
        from: 'It was us.',
        to: 'It was us: the first ticket came late. Since 3.0 it hardly happens.',
      },
    ],
    facts: [
      {
        text: 'Banks take up to three days to show a refund.',
        owner: 'ana',
        checked: ['luca', 118, 'The contract with the payment service, page 4.'],
      },
      {
        text: 'Refunds while offline are refused: money needs a network.',
        owner: 'ben',
        checked: ['ben', 19, 'Decided in #release-3 with Emi and Ana.'],
        context: { kind: 'decision', status: 'established', paths: [], source: '#release-3' },
      },
      {
        text: 'Gull Rock gives refunds in cash, on board.',
        owner: 'greta',
        checked: ['mira', 93, 'The captain told me. Twice.'],
      },
    ],
  },
  {
    id: 'incidents',
    title: 'When something breaks',
    by: 'jonas',
    made: [90, '08:40'],
    tags: 'how-to incidents',
    owner: 'jonas',
    editPolicy: 'owners',
    body: `1. Say so in #incidents, with @room. A false alarm costs nothing.
2. One person mends, **another one talks**. Greta puts up the notice.
3. Go back first and understand later: [[How we release]] has the command.
4. Write down what happened while it is warm.

## The notice

> Buying pauses for a moment, your tickets are safe.

It fits nearly always. Change "buying" if you must.

## At night

Jonas's phone rings by itself. If he doesn't answer within ten minutes, it's Ben's turn.`,
    edits: [
      {
        by: 'jonas',
        at: [11, '11:15'],
        to: `

## What happened so far

- **Payments, 11 minutes**: a kiosk opened a connection per ticket and never closed one. There is an alarm at 15 of 20 now.`,
      },
    ],
    facts: [
      {
        text: 'The payment service answers the phone around the clock.',
        owner: 'jonas',
        checked: ['jonas', 11, 'Called them at 08:49. They were awake.'],
      },
    ],
  },
  {
    id: 'words',
    title: 'How we talk to passengers',
    by: 'cleo',
    made: [105, '11:00'],
    tags: 'design words',
    owner: 'cleo',
    body: `They stand on a boat, with one hand free.

- **Short.** The time first, then everything else.
- **Kind.** We never say "invalid". We say what works.
- **Theirs.** They say *stop*, not *pier*.

| We don't write | We write |
| --- | --- |
| Invalid ticket | This ticket is for tomorrow |
| Service disruption | The 7:10 boat is late |
| Unfortunately | *(nothing)* |`,
    edits: [
      {
        by: 'ana',
        at: [9, '10:25'],
        from: 'They say *stop*, not *pier*.',
        to: 'They say *stop*, not *pier*. When they are lost they say *quay*, so that is the word on the map.',
      },
    ],
  },
  {
    id: 'lines',
    title: 'Ferry lines',
    by: 'mira',
    made: [100, '12:00'],
    tags: 'partners',
    owner: 'mira',
    body: `Ten lines use Tidetable. These three are the ones that people ask about:

| Line | Tickets are checked | Good to know |
| --- | --- | --- |
| Gull Rock | the captain knows everybody | he likes paper |
| Saltholm Ferries | colour of the day | a tunnel without a network |
| Norvik Line | stamp on paper | its wifi remembers too much |

Who talks to them? [[Mira Patel]]. Always.`,
    facts: [
      {
        text: 'Norvik Line gets scanners this winter.',
        owner: 'mira',
        checked: ['mira', 89, 'Their harbour master, on the phone.'],
      },
    ],
  },
  {
    id: 'dogs',
    title: 'Dogs on board',
    by: 'greta',
    made: [20, '09:35'],
    tags: 'support',
    body: `The most asked question of all.

- **Norvik**: yes
- **Saltholm**: yes, on a lead
- **Gull Rock**: if he likes the captain`,
  },
  {
    id: 'margins',
    title: 'What a new line brings',
    by: 'luca',
    made: [40, '17:10'],
    tags: 'money',
    owner: 'luca',
    room: 'leads',
    body: `Our fee is **3 %** of each ticket.

A line of the size of Gull Rock pays for itself after seven months, one like Norvik after two.`,
  },
  {
    id: 'offline',
    title: 'How offline tickets work',
    by: 'emi',
    made: [15, '09:30'],
    tags: 'tickets android',
    owner: 'emi',
    project: 'release',
    body: `A ticket is signed when it is bought. Whoever checks it needs the line's key and no network.

1. The phone keeps the ticket and its signature.
2. The scanner has the keys of the week.
3. Both tell the server when they see it again, **once**: a ticket has one id for life.

No refunds without a network: see [[Refunds]].`,
    facts: [
      {
        text: 'A QR code needs full brightness each time its ticket comes to the front.',
        context: {
          kind: 'convention',
          status: 'proposed',
          branch: 'mason/bright-codes',
          repository: 'harbor-studio/tidetable',
          commit: 'c41f7e2b9035',
          staleHead: '9d02ab51c77e',
          paths: ['src/tickets/code.tsx'],
        },
      },
    ],
  },
  {
    id: 'isles',
    title: 'What Outer Isles need',
    by: 'mira',
    made: [7, '15:20'],
    tags: 'partners',
    owner: 'mira',
    project: 'isles',
    body: `Three boats, one printer, no website.

- Tickets that can be **printed** as well
- A timetable that knows the tide
- Somebody who visits. I volunteer.`,
  },
];

/** Handle, then what they look after, work towards, and anything else. */
export const BIOS: [by: string, responsibilities: string, goals: string, more: string][] = [
  [
    'ana',
    'What Tidetable does, and **what it doesn’t**. Bring me a new setting and I’ll ask what we take away for it.',
    '- 3.0 on all ten lines\n- An eleventh line before winter',
    'I read everything before nine and nothing after six.',
  ],
  [
    'ben',
    'Payments, timetables and anything with a queue. Mason works for me, mostly.',
    'A purchase that can be pressed twice without harm, everywhere.',
    '',
  ],
  [
    'greta',
    'Every letter that a passenger writes, and [[Refunds]].',
    'Fewer than 25 letters a day.',
    'I answer quickly. If I don’t, I’m on a boat.',
  ],
  ['jonas', 'Servers, releases and [[When something breaks]].', 'To sleep through a whole month.', ''],
  [
    'mira',
    'The ferry lines: contracts, harbours, captains.',
    'Outer Isles. It is nearly signed, and has been since spring.',
    'Call me. Captains do too.',
  ],
];
