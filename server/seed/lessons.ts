/*
 * Holds the demo's prepared exchanges: a pattern that recognises a question, the steps shown as
 * work, and the answer in Markdown. Nothing is computed, so figures that occur in several answers
 * have to be kept in agreement by hand. Most entries belong to one agent, and the last three name
 * none. Patterns overlap: “Why do Norvik passengers complain?” fits the first two of Scout's, so
 * the narrower one has to stay ahead. They ignore case and carry no g flag, which would make a
 * RegExp remember its position between tests and miss a question now and then.
 */
import type { Lesson } from '../agents/answers';

/**
 * A step line shared by the answers about paper and about the 3.0 release, where it comes last,
 * after the files or thoughts that led to it. The answer about bicycles spells out the same words
 * itself, so a new wording has to be made in both places to keep the steps alike.
 */
const history = 'Using room_history (wickloft)';
/**
 * The step for a search through messages, shared by five of Scout's answers: Norvik's letters,
 * complaints in general, refunds, bicycles and dogs. In each it follows the “Thinking” line and
 * comes before any file is read. It is only text to show; no search is run from here, and the
 * answer beside it stays the same whatever the messages say.
 */
const find = 'Using search_messages (wickloft)';

/** What the demo's agents have to tell, the narrower questions first. */
export const LESSONS: Lesson[] = [
  {
    agent: 'scout',
    about: /norvik.*(letter|passenger|complain|wrote)|(letter|passenger|complain).*norvik/i,
    steps: ['Thinking: about the letters from Norvik', find, 'Reading letters/norvik.csv'],
    answer: `Norvik's passengers wrote **17 letters** since 3.0, and 11 of them say thank you. Of the others:

- 4 saw yesterday's times until they pulled down
- 2 miss bicycles in the timetable

Ben has a fix for the first, and Cleo has drawn the second.`,
  },
  {
    agent: 'scout',
    about: /complain|letters?\b|passengers? (say|want|write|wrote|miss)/i,
    steps: ['Thinking: about what passengers wrote', find, 'Reading letters/this-week.csv'],
    answer: `There were **143 letters** this week, a third fewer than last week. What they complain about:

- **31** bought the wrong day
- **12** miss bicycles in the timetable
- **6** saw yesterday's times at Norvik

The first should get better once "Tomorrow" has its evening colour.`,
  },
  {
    agent: 'scout',
    about: /paper/i,
    steps: ['Thinking: about who still sells paper', 'Reading partners/lines.csv', history],
    answer: `None of your ten lines sells **only** paper. Two still sell it beside the phone:

- **Norvik Line**, with a stamp, until its scanners come this winter
- **Gull Rock**, because the captain likes the sound of the printer

Outer Isles, who may join, sell nothing else today.`,
  },
  {
    agent: 'scout',
    about: /refund/i,
    steps: ['Thinking: about refunds', find, 'Reading letters/refunds.csv'],
    answer: `**212 people** asked for a refund last month, 31 % fewer than the month before. 94 of them had bought the wrong day, 61 had a cancelled boat, and 38 had bought twice. The last group shrinks with offline tickets.`,
  },
  {
    agent: 'scout',
    about: /bicycle|\bbikes?\b/i,
    steps: ['Thinking: about bicycles', find, 'Using room_history (wickloft)'],
    answer: `Passengers ask for bicycles in the timetable: 12 letters this week. Cleo has drawn two marks for it. Emi, Hugo and Kemi like the friendly one with the basket; nobody has asked for the serious one.`,
  },
  {
    agent: 'scout',
    about: /\bdogs?\b/i,
    steps: ['Thinking: about dogs on board', find],
    answer: `- **Norvik**: yes
- **Saltholm**: yes, on a lead
- **Gull Rock**: "if he likes the captain"

That is from Mira, in #support.`,
  },
  {
    agent: 'scout',
    about: /\b(late|delays?|wait(ing)?)\b/i,
    steps: ['Thinking: about delays', 'Reading waiting-times.pdf'],
    answer: `Farid's report says it best: people don't mind waiting, they mind not knowing. With a notice, a boat that is 10 to 20 minutes late brings 5 letters in 1,000 passengers. Without one it brings 31.`,
  },

  {
    agent: 'mason',
    about: /(timetable|clock).*\btests?\b|\btests?\b.*(timetable|clock|fail)/i,
    steps: [
      'Searching code for "timetable.test"',
      'Reading tests/timetable.test.ts',
      'Running npm test -- timetable',
    ],
    answer: `It doesn't fail any more: I just ran it, and all 48 cases pass. It used to fail on the night of the clock change, since the 02:30 boat leaves twice then. [#412](https://git.harbor.example/tidetable/pull/412) mended that.`,
  },
  {
    agent: 'mason',
    about: /step-?free|stop list/i,
    steps: [
      'Searching code for "stepFree"',
      'Reading src/stops/stopList.tsx',
      'Editing src/stops/stopList.tsx',
      'Running npm test',
    ],
    answer: `Step-free stops now carry a mark in the list: [#436](https://git.harbor.example/tidetable/pull/436). Screen readers say "step-free" after the name. Three stops have no value yet, and they show nothing rather than "no". It needs a person to merge it.`,
  },
  {
    agent: 'mason',
    about: /map library|receipts?\b/i,
    steps: ['Searching code for "loadMap"', 'Reading src/parts/footer.tsx', 'Running npm test'],
    answer: `The receipts page loads it through the shared footer, which holds a small map. Only the front page needs that one, so I left it out everywhere else: [#435](https://git.harbor.example/tidetable/pull/435). The page went from 412 to 138 KB. It needs a person to merge it.`,
  },
  {
    agent: 'mason',
    about: /tomorrow|evening colour|day picker|moon/i,
    steps: [
      'Searching code for "DayPicker"',
      'Editing src/tickets/dayPicker.tsx',
      'Running npm run build:icons',
      'Running npm test',
    ],
    answer: `"Tomorrow" has the evening colour and Cleo's moon now: [#434](https://git.harbor.example/tidetable/pull/434). I also checked the contrast, 7.9 to 1. It needs a person to merge it.`,
  },
  {
    agent: 'mason',
    about: /cache|stale|yesterday.s (times|timetable)|norvik/i,
    steps: ['Searching code for "Cache-Control"', 'Reading src/timetable/answer.ts', 'Running npm test'],
    answer: `The wifi at Norvik's harbour keeps our answers for a day, although we ask it not to. If the address of a timetable carries its date, yesterday's can't come back. That is two lines in \`timetable/answer.ts\`. Ben said he has them ready, so I left the file alone.`,
  },

  {
    agent: 'proof',
    about: /review|pull request|#?\d{3}|once more/i,
    steps: ['Reading the changes of #431', 'Running npm test', 'Running npm run coverage -- receipts'],
    answer: `Reviewed [#431](https://git.harbor.example/tidetable/pull/431): good to merge after one change.

- \`receipt.css\` line 40 still sets the old teal for printing. On paper nobody would have noticed until winter.

The rest is correct, and its tests fail without it, as they should.`,
  },

  {
    agent: 'ledger',
    about: /norvik/i,
    steps: ['Thinking: about Norvik since the release', 'Reading books/tickets.csv'],
    answer: `Norvik Line sold **214 tickets** since it went to 3.0, or €1,798. That is 12 % more than in the same hours a week ago. Three were refunded.`,
  },
  {
    agent: 'ledger',
    about: /outer isles|eleventh/i,
    steps: ['Thinking: about an eleventh line', 'Reading books/lines.csv'],
    answer: `About **€3,900 a month** in winter and €11,200 in summer, going by your three smallest lines last year.`,
  },
  {
    agent: 'ledger',
    about: /sales|tickets?|month|revenue|sell|sold/i,
    steps: ['Thinking: about last month', 'Reading books/tickets.csv'],
    answer: `Last month the ten lines sold **71,300 tickets** for €598,900, which is 9 % more than the month before. Your fees were €17,967, and the running costs €16,240.`,
  },

  {
    agent: 'pilot',
    about: /went out|lines?\b|norvik|3\.0|roll/i,
    steps: ['Reading releases/today.log', 'Running make health'],
    answer: `Norvik is on 3.0: 412 phones, no alarm. The other seven lines follow one after the other, an hour apart. I stop at the first alarm.`,
  },

  {
    about:
      /\b(release|3\.0)\b.*(status|stand|going|ready|left|done)|(status|where|how|left|ready).*\b(release|3\.0)\b/i,
    steps: ['Thinking: about where 3.0 stands', history],
    answer: `Gull Rock, Saltholm and Norvik are on **3.0**, with no crash worth naming. The other seven lines are next; Pilot starts them when Jonas's ThinkPad is back online. Open are the stale timetable at Norvik and the mark for bicycles.`,
  },
  {
    about: /\b(first|last|next|when|what time)\b.*\b(boat|ferry)\b/i,
    steps: ['Thinking: about when boats leave', 'Reading timetable/today.csv'],
    answer: `The last one leaves Norvik Quay at **21:35**, for Saltholm. Gull Rock's goes at 20:50, or once the captain has finished his soup. After that there is only the night boat at 02:30, and the day starts with the 7:10.`,
  },
  {
    about: /\bjoke\b/i,
    steps: ['Thinking: about something funny'],
    answer: 'I know a good one about the 7:10 boat. It will be eight minutes late.',
  },
];
