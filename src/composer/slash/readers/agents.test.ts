/*
 * Runs whole lines for the commands about agents through the built-in list and compares the
 * arguments, or the sentence that refuses them. Most lines are read in a plain room; /stop and
 * /model have tables of their own because they need a different context to be usable at all. Dates
 * are worked out from the fixed clock, Wednesday 15 October at 14:00, so they don't depend on the
 * day the tests run.
 */
import { ana, argsOf, builder, maya, october, scout } from '../fixtures';

/**
 * Used with one character more than a limit allows, such as 4001 where 4000 still passes.
 */
const long = (length: number) => 'x'.repeat(length);

test.each<[string, unknown]>([
  ['/catchup', {}],
  ['/catchup @scout', { agent: scout }],
  ['/catchup since Mon', { since: october(13) }],
  ['/catchup @scout, 2h', { agent: scout, since: october(15, 12) }],
  ['/catchup tomorrow', "That's in the future."],
  ['/catchup @maya', "@maya isn't an agent. Name the agent to catch you up, or leave it out."],
  ['/catchup @bob,', 'No one here is called @bob.'],
  [
    '/catchup since lunch break',
    "I couldn't read “lunch break” as a time. Try /catchup since 9am, /catchup 2h or /catchup since Mon.",
  ],

  ['/handoff @scout', { agent: scout, note: '' }],
  ['/hand-off fix "@maya\'s  check" @builder now', { agent: builder, note: "fix @maya's  check now" }],
  ['/handoff', 'To which agent? /handoff @scout and a note for it'],
  ['/handoff @maya', "@maya isn't an agent. To give it to a person, use /todo text @maya."],
  [`/handoff @scout ${long(4001)}`, 'Keep the note under 4,000 characters.'],

  ['/status-of @maya dm-api', { person: maya, project: 'dm-api' }],
  ['/status-of dm-api', 'Whose? /status-of @maya dm-api'],
  ['/status-of @scout', "@scout is an agent. /status-of asks about a person's work."],
  ['/status-of @ana', "That's you. Ask about someone else's work."],

  ['/plan @builder add @scout to the API', { agent: builder, task: 'add @scout to the API' }],
  ['/plan', 'Which agent? /plan @builder add rate limits to the API'],
  ['/plan @builder', 'What should it plan? /plan @builder add rate limits to the API'],
  ['/plan @maya lunch', "@maya isn't an agent. /plan @builder add rate limits to the API"],
  [`/plan @builder ${long(4001)}`, 'Keep it under 4,000 characters.'],
  ['/review @builder #42', { agent: builder, task: '#42' }],
  ['/review @builder', { agent: builder, task: '' }],
  ['/review #42', 'Which agent? /review @builder feature/login'],
  [`/review @builder ${long(301)}`, 'Keep it under 300 characters.'],
  ['/remember @scout We deploy on Tuesdays', { agent: scout, task: 'We deploy on Tuesdays' }],
  ['/remember @scout', 'What should it remember? /remember @scout Staging deploys happen on Tuesdays'],
  [`/remember @scout ${long(2001)}`, 'Keep it under 2,000 characters.'],

  ['/draft', {}],
  ['/draft @scout', { agent: scout }],
  ['/draft @maya politely', "@maya isn't an agent. /draft, or /draft @scout"],
  ['/draft @scout politely', '/draft takes only an agent: /draft or /draft @scout'],
  ['/tldr this', '/tldr takes only an agent: /tldr or /tldr @scout'],
  ['/tldr @maya', "@maya isn't an agent. /tldr, or /tldr @scout"],

  ['/translate into Brazilian Portuguese @scout', { language: 'Brazilian Portuguese', agent: scout }],
  ['/translate 日本語', { language: '日本語' }],
  ['/translate हिन्दी', { language: 'हिन्दी' }],
  ['/translate Indonesian', { language: 'Indonesian' }],
  ['/translate to', 'Into which language? /translate french'],
  ['/translate 5', 'Name a language, like french, pt-br or Japanese.'],
  [`/translate ${long(41)}`, 'Name a language, like french, pt-br or Japanese.'],
  ['/translate french @maya', "@maya isn't an agent. /translate french, or /translate french @scout"],

  [
    '/grant @scout You may restart staging until Fri',
    { agent: scout, text: 'You may restart staging', until: october(17, 23, 59) },
  ],
  ['/grant @scout deploy until 5pm', { agent: scout, text: 'deploy', until: october(15, 17) }],
  ['/grant @scout deploy "until Fri"', { agent: scout, text: 'deploy until Fri' }],
  ['/grant deploy', 'Which agent? /grant @ops You may restart staging until Fri'],
  ['/grant @maya deploy', "@maya isn't an agent. /grant @ops You may restart staging until Fri"],
  ['/grant @scout until Fri', 'What may it do? /grant @ops You may restart staging until Fri'],
  ['/grant @scout deploy until yesterday', "That's already passed."],
  [
    '/grant @scout wait until the tests pass',
    "I couldn't read “the tests pass” as a time. Try until Fri or until Oct 31.",
  ],
  [`/grant @scout ${long(501)}`, 'Keep it under 500 characters.'],

  ['/every', { kind: 'list' }],
  ['/every LIST', { kind: 'list' }],
  ['/every Stop  sum up', { kind: 'stop', which: 'sum up' }],
  [
    "/every monday 9am @scout sum up last week's PRs",
    {
      kind: 'create',
      agent: scout,
      task: "sum up last week's PRs",
      recurrence: { freq: 'weekly', weekdays: [1] },
      time: { hours: 9, minutes: 0 },
      first: october(20, 9),
    },
  ],
  ['/every stop', "Which agent? /every monday 9am @scout sum up last week's PRs"],
  ['/every day @bob! check', 'No one here is called @bob.'],
  ['/every day @maya check', "@maya isn't an agent. /every runs an agent on a schedule."],
  [
    '/every @scout check',
    "I couldn't read “…” as a schedule. Try day, weekdays, monday 9am, mon, wed, fri at 8:30, or month.",
  ],
  [
    '/every fortnight @scout check',
    "I couldn't read “fortnight” as a schedule. Try day, weekdays, monday 9am, mon, wed, fri at 8:30, or month.",
  ],
  ['/every day @scout', "What should it do each time? /every monday 9am @scout sum up last week's PRs"],
  [`/every day @scout ${long(501)}`, 'Keep the task under 500 characters.'],
])('%s', (line, expected) => {
  // `toEqual` overlooks keys that are undefined, so a grant without an end matches although its
  // `until` key is there.
  expect(argsOf(line)).toEqual(expected);
});

// A mention needs its @: “scout” alone is just a word and is refused, not taken for the agent.
// Words after the agent are refused too, so a line with something more to say doesn't stop anyone
// by mistake.
test.each<[string, unknown]>([
  ['/stop', {}],
  ['/stop @scout', { agent: scout }],
  ['/stop @scout now', 'Stop which agent? /stop, or /stop @scout'],
  ['/stop scout', 'Stop which agent? /stop, or /stop @scout'],
  ['/stop @ana', `@${ana.handle} isn't an agent.`],
])('%s, while an agent works here', (line, expected) => {
  // The shared room has nothing running, so the count is raised for these lines.
  expect(argsOf(line, { running: 1 })).toEqual(expected);
});

// Only “default” is lower-cased; other names keep the case they were typed in. Square brackets may
// be part of a name, a space may not, which is why “gpt 5” fails.
test.each<[string, unknown]>([
  ['/model', {}],
  ['/model Opus', { model: 'Opus' }],
  ['/model DEFAULT', { model: 'default' }],
  ['/model claude-x[1m]', { model: 'claude-x[1m]' }],
  ['/model gpt 5', "That isn't a model name. Try /model sonnet, /model opus or /model default."],
])('%s, in a private chat', (line, expected) => {
  // Both fields are needed: the command belongs to a private chat, and without `managesChatAgent`
  // it is refused before its argument is read.
  expect(argsOf(line, { place: 'agent', managesChatAgent: true })).toEqual(expected);
});
