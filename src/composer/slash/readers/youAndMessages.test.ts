/*
 * Feeds whole command lines to argsOf and checks the arguments, or the refusal, that come back.
 * One table holds the rows, grouped by command, and two further tests change the environment: one
 * for a private room, one for dates with the day first. The expected dates fit a clock at 14:00 on
 * Wednesday, October 15: "in 2h" is october(15, 16), and "Mon" is October 20, or October 13 for an
 * export, which looks back. Moving that clock would change most of the dated rows.
 */
import { ana, argsOf, maya, october, scout } from '../fixtures';

/**
 * Without spaces the result is a single word that can't be taken for a time, so a limit can be
 * tested to the exact character.
 */
const long = (length: number) => 'x'.repeat(length);

// Rows with a bare day show how each command fills in the hour. A to-do keeps the day with hasTime
// false, a status or an absence ends as the day begins, and a reminder, a scheduled message or dnd
// takes 9:00. That is why "today" is refused for reminders and messages: at 14:00 both midnight
// and 9:00 are behind. In the row with a title of 500 characters, "Fri" doesn't count towards the
// limit, because the time is taken off before the title is measured.
test.each<[string, unknown]>([
  ['/todo Send the invoice Fri', { title: 'Send the invoice', due: { at: october(17), hasTime: false } }],
  [
    '/todo Review the PR @maya by tomorrow 5pm',
    { title: 'Review the PR', assignee: maya, due: { at: october(16, 17), hasTime: true } },
  ],
  ['/todo @ana: water the plants', { title: 'water the plants' }],
  ['/todo Ask "@maya by Fri"', { title: 'Ask @maya by Fri' }],
  ['/todo Call Tom', { title: 'Call Tom' }],
  ['/todo', { title: '' }],
  ['/todo @maya @scout x', 'A to-do goes to one person or agent: mention just one.'],
  ['/todo @maya @nobody x', 'A to-do goes to one person or agent: mention just one.'],
  ['/todo @nobody, x', 'No one here is called @nobody.'],
  [`/todo ${long(500)} Fri`, { title: long(500), due: { at: october(17), hasTime: false } }],
  [`/todo ${long(501)}`, "That's long for a to-do: keep it under 500 characters."],

  ['/remind me to stretch in 2h', { who: 'me', at: october(15, 16), what: 'stretch' }],
  ['/remind me tomorrow to call', { who: 'me', at: october(16, 9), what: 'call' }],
  ['/remind Me in 2 hours that "to" is a word', { who: 'me', at: october(15, 16), what: 'to is a word' }],
  ['/remind me fri 9 about - lunch at noon', { who: 'me', at: october(17, 9), what: 'lunch at noon' }],
  ['/remind @maya Fri to send the slides', { who: maya, at: october(17, 9), what: 'send the slides' }],
  ['/remind @ANA 5pm tea', { who: 'me', at: october(15, 17), what: 'tea' }],
  ['/remind', 'Who and when? /remind me tomorrow 9am to send the invoice'],
  ['/remind tomorrow to call', 'Start with me or @someone: /remind me Fri to send the invoice'],
  ['/remind "me" Fri x', 'Start with me or @someone: /remind me Fri to send the invoice'],
  ['/remind @bob, Fri x', 'No one here is called @bob.'],
  ['/remind me to call', 'When? Try tomorrow 9am, Fri, in 2h or Oct 25: /remind me Fri to send the invoice'],
  ['/remind me tomorrow', 'Remind about what? /remind me tomorrow 9am to send the invoice'],
  ['/remind me to Fri', 'Remind about what? /remind me tomorrow 9am to send the invoice'],
  ['/remind me today to call', 'That time has passed. Pick a time ahead.'],

  ['/status 🤒 Out sick for 2d', { clear: false, emoji: '🤒', text: 'Out sick', until: october(17) }],
  [
    '/status 🗓️ In a meeting until 3pm',
    { clear: false, emoji: '🗓️', text: 'In a meeting', until: october(15, 15) },
  ],
  [
    '/status 🇫🇮 Helsinki for 90 min',
    { clear: false, emoji: '🇫🇮', text: 'Helsinki', until: october(15, 15, 30) },
  ],
  ['/status :palm_tree: until Mon', { clear: false, emoji: ':palm_tree:', text: '', until: october(20) }],
  ['/status busy for a while', { clear: false, emoji: '', text: 'busy for a while' }],
  ['/status Looking for 2 reviewers', { clear: false, emoji: '', text: 'Looking for 2 reviewers' }],
  ['/status Ready for 5pm', { clear: false, emoji: '', text: 'Ready for 5pm' }],
  ['/status 3 meetings', { clear: false, emoji: '', text: '3 meetings' }],
  ['/status Clear', { clear: true }],
  ['/status clear skies', { clear: false, emoji: '', text: 'clear skies' }],
  ['/status', 'Say what: /status 🌴 On leave until Fri, or /status clear'],
  ['/status Away until the end', "I couldn't read “the end” as a time. Try until 5pm, until Fri or for 2h."],
  ['/status until Fri', 'Add an emoji or some words: /status 🗓️ In a meeting until 3pm'],
  [`/status ${long(101)}`, 'A status is up to 100 characters.'],
  ['/status Out until yesterday', 'That time has passed.'],

  ['/away until Mon "Back Tuesday"', { until: october(20), note: 'Back Tuesday' }],
  ['/away "On leave" until Fri 5pm ask Bo', { until: october(17, 17), note: 'On leave ask Bo' }],
  ['/away hiking till Mon', { until: october(20), note: 'hiking' }],
  ['/away 2h', { until: october(15, 16), note: '' }],
  ['/away for 2h', { until: october(15, 16), note: '' }],
  ['/away', 'Until when? /away until Mon "Back Tuesday"'],
  ['/away 2 days', 'Until when? /away until Mon "Back Tuesday"'],
  ['/away "until Mon"', 'Until when? /away until Mon "Back Tuesday"'],
  ['/away until later', 'Until when? Try /away until Mon, /away until Fri 5pm or /away 2d.'],
  ['/away today', "That's already passed. Pick a time ahead."],
  [`/away 2h ${long(101)}`, 'Keep the note under 100 characters.'],

  ['/dnd', { off: false, until: october(15, 15) }],
  ['/dnd 30 min', { off: false, until: october(15, 14, 30) }],
  ['/dnd for 2 hours', { off: false, until: october(15, 16) }],
  ['/dnd until 5 pm', { off: false, until: october(15, 17) }],
  ['/dnd Tomorrow', { off: false, until: october(16, 9) }],
  ['/dnd until 5p', { off: false, until: october(15, 17) }],
  ['/dnd OFF', { off: true }],
  ['/dnd loud', 'For how long? /dnd 1h, /dnd until 5pm, /dnd until tomorrow 9am, or /dnd off'],
  ['/dnd until today', 'That time has passed. Pick a time ahead.'],

  ['/notify Everything', { level: 'all' }],
  ['/notify @', { level: 'mentions' }],
  ['/notify none', { level: 'off' }],
  ['/notify', 'Pick one: /notify all, /notify mentions or /notify off'],
  ['/mute', {}],
  ['/mute now', "/mute doesn't take anything after it."],
  ['/search from:@maya "backups" ', { text: 'from:@maya "backups"' }],
  ['/clip', { video: false }],
  ['/clip Camera', { video: true }],
  ['/clip 5', '/clip records a voice clip, /clip video a video one.'],

  ['/poll Ship Friday? Yes, No', { question: 'Ship Friday?', options: ['Yes', 'No'] }],
  [
    '/poll "Where for lunch?" "Pizza" "Sushi" "Tacos"',
    { question: 'Where for lunch?', options: ['Pizza', 'Sushi', 'Tacos'] },
  ],
  ['/poll “Lunch?” pizza sushi Pizza', { question: 'Lunch?', options: ['pizza', 'sushi'] }],
  ['/poll "Lunch?" the usual | sushi bar |', { question: 'Lunch?', options: ['the usual', 'sushi bar'] }],
  ['/poll Lunch, or not', { question: 'Lunch, or not', options: [] }],
  ['/poll', { question: '', options: [] }],
  [`/poll ${long(301)}`, 'Keep the question under 300 characters.'],
  ['/poll Which? 1,2,3,4,5,6,7,8,9,10,11', 'A poll starts with up to 10 answers.'],
  [`/poll Which? ${long(101)}`, 'Keep each answer under 100 characters.'],

  ['/schedule tomorrow 9am Standup in 5 minutes', { at: october(16, 9), text: 'Standup in 5 minutes' }],
  ['/schedule fri  Notes:\n  "one"  two', { at: october(17, 9), text: 'Notes:\n  "one"  two' }],
  ['/schedule Weekly notes are up on Fri 5pm', { at: october(17, 17), text: 'Weekly notes are up' }],
  ['/schedule See  "the  notes"\nfor 5pm', { at: october(15, 17), text: 'See "the notes"' }],
  ['/schedule Fri 5pm', 'What should it say? /schedule tomorrow 9am Standup in 5 minutes'],
  [
    '/schedule tomorrow',
    'When? /schedule tomorrow 9am Standup in 5 minutes, or /schedule Fri 5pm Weekly notes are up',
  ],
  [
    '/schedule Weekly notes',
    'When? /schedule tomorrow 9am Standup in 5 minutes, or /schedule Fri 5pm Weekly notes are up',
  ],
  ['/schedule today Standup', 'That time has passed. Pick a time ahead.'],

  ['/topic  Launch planning ', { text: 'Launch planning' }],
  ['/topic', "What's it about? /topic Launch planning"],
  [`/topic ${long(81)}`, 'A topic is up to 80 characters.'],
  ['/rename #Launch  Planning', { text: 'launch-planning' }],
  ['/rename #', 'To what? /rename launch-planning'],
  ['/rename café', 'Room names are lowercase letters, numbers and dashes, up to 40.'],
  [`/rename ${long(41)}`, 'Room names are lowercase letters, numbers and dashes, up to 40.'],
  ['/invite @maya, @MAYA @ana', { people: [maya, ana], agents: [] }],
  ['/invite', 'Who? /invite @maya @tomas'],
  ['/invite maya', 'Name people with @: /invite @maya @tomas'],
  ['/invite @maya @bob', 'No one here is called @bob.'],
  ['/invite @scout', "@scout is an agent: agents don't join rooms, they're mentioned."],

  ['/export', {}],
  ['/export thread', { scope: 'thread' }],
  ['/export room since Mon', { scope: 'room', since: october(13) }],
  ['/export 2h', { since: october(15, 12) }],
  [
    '/export room since ever',
    "I couldn't read “ever” as a time. Try /export thread, /export room since Mon or /export since 9am.",
  ],
])('%s', (line, expected) => {
  // toEqual treats an undefined property as missing, so rows can leave out an assignee, due time,
  // scope or end that the reader returns as undefined. The {} expected for /export depends on
  // this, since its reader returns a scope that is undefined. A stricter comparison would tell the
  // two apart.
  expect(argsOf(line)).toEqual(expected);
});

test('agents can be invited to a private room', () => {
  // The agent is typed first, yet each kind lands in its own list, so only the order within a list
  // follows the typing.
  expect(argsOf('/invite @scout @maya', {}, { privateRoom: true })).toEqual({
    people: [maya],
    agents: [scout],
  });
});

// Each reader has to hand the environment's date setting on to the parser. Those that build their
// own options, as the export reader does to look back, keep it by spreading env; without that, 3/4
// would lose the setting in that command alone.
test('the way the phone writes dates counts in every command that takes one', () => {
  // Months count from zero, so this is April 3, 2026, the next one after the clock's October 2025.
  const third = new Date(2026, 3, 3);
  const dayFirst = (line: string) => argsOf(line, {}, { dayFirst: true });
  expect(dayFirst('/todo Taxes 3/4')).toEqual({ title: 'Taxes', due: { at: third, hasTime: false } });
  // A bare date ends an absence as the day begins, so this is the same moment as in the to-do,
  // with no hour added.
  expect(dayFirst('/away until 3/4')).toEqual({ until: third, note: '' });
  // The front reader tries "3/4 Happy" before it settles on "3/4", and the morning hour is then
  // filled in.
  expect(dayFirst('/schedule 3/4 Happy Easter')).toEqual({
    at: new Date(2026, 3, 3, 9),
    text: 'Happy Easter',
  });
  // An export looks back, so the same words give the April that has gone by, a year before the one
  // in the other commands.
  expect(dayFirst('/export 3/4')).toEqual({ since: new Date(2025, 3, 3) });
});
