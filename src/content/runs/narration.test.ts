/*
 * Checks how raw steps become words, from the single step up to the whole run. The first two
 * tables cover plainStep and stepSort, which look at one step alone; the later tests cover
 * runVoice and liveText, which depend on the order of the steps, oldest first. Many rows are near
 * misses, where a looser pattern would pick the wrong words.
 */
import { liveText, runVoice } from './narration';
import { plainStep } from './plainStep';
import { stepSort } from './stepSort';

/**
 * Longer than the limits met below: a step's line is cut to 199 characters and an ellipsis, a
 * thought to 109 and an ellipsis.
 */
const long = 'x'.repeat(250);

// Each row holds the kind, the raw text, the line for the trail and the words after the agent's
// name. "latest" must not count as a test, "headless" must not count as a command, and a build
// named in a git push wins over git. "constructor" is a name that every plain object inherits, so
// a careless lookup would find a function there. The long search is 38 + 1 + 2 = 41 characters
// once its spaces collapse, and no space is left before the ellipsis.
test.each([
  ['tool', 'Reading https://www.norvik.example:8080/a?b c', 'Reading norvik.example', 'is reading the web'],
  ['tool', 'reading src\\parts/footer.tsx', 'Reading footer.tsx', 'is reading through the code'],
  ['tool', 'Reading the room', 'Reading the room', 'is reading the room'],
  ['tool', 'Creating my docs/new page.md', 'Editing new page.md', 'is making changes'],
  ['tool', 'Deleting a/b.txt', 'Deleting b.txt', 'is making changes'],
  ['tool', 'Deleting nothing', 'Deleting nothing', 'is deleting nothing'],
  ['tool', 'Running go test ./...', 'Running the tests', 'is running the tests'],
  ['tool', 'Running npm run latest', 'Running a command', 'is running a command'],
  ['tool', 'Running PNPM add left', 'Installing packages', 'is installing packages'],
  ['tool', 'Running git add .', 'Working with git', 'is working with git'],
  ['tool', 'Running git  push origin build-2', 'Building the project', 'is building the project'],
  ['tool', 'Running cat package.json', 'Looking through files', 'is looking through files'],
  ['tool', 'Running headless', 'Running a command', 'is running a command'],
  ['tool', 'Running in a session', 'Running in a session', 'is running in a session'],
  [
    'tool',
    `Searching code for "${long.slice(0, 38)}  yz"`,
    `Searching the code for “${long.slice(0, 38)}…”`,
    'is searching the code',
  ],
  ['tool', 'Searching the web for "tides"', 'Searching the web for “tides”', 'is searching the web'],
  ['tool', 'Searching the web, again', 'Searching the web', 'is searching the web'],
  ['tool', 'Searching: tides', 'Searching for tides', 'is searching'],
  ['tool', 'Finding files by name', 'Looking for files', 'is looking for files'],
  ['tool', 'Using room_history (wickloft)', 'Reading the conversation', 'is reading the conversation'],
  [
    'tool',
    'Using mcp__maps__findRoute-now (maps)',
    'Using find route now in maps',
    'is using find route now in maps',
  ],
  ['tool', 'Using constructor (wickloft)', 'Using constructor', 'is using constructor'],
  ['other', 'Counting', 'Counting', 'is counting'],
  ['tool', 'Done', 'Done', 'is working'],
  ['tool', long, `${long.slice(0, 199)}…`, 'is working'],
  ['status', 'Planning (1/3 done): the  move', 'Planning: the move', 'is planning its steps'],
  ['status', 'Planning ahead', 'Planning ahead', 'is working'],
  ['text', 'The secret reply', 'Writing back', 'is writing back'],
  ['attention', 'Run make', 'Run make', 'needs your approval'],
])('%s step "%s" in plain words', (kind, text, line, doing) => {
  expect(plainStep({ kind, text })).toMatchObject({ text: line, doing });
});

// Kinds "text" and "attention" decide the sort whatever the words say, whereas a status can still
// be drawn by its verb, as in "Writing notes". "Searchings" shows that the verb has to be a whole
// word.
test.each([
  ['tool', ' Reading https://norvik.example', 'reading'],
  ['tool', 'Running in a session', 'session'],
  ['tool', 'Running headless', 'tool'],
  ['tool', 'Running make', 'command'],
  ['tool', 'Searchings', 'tool'],
  ['tool', 'Finding files', 'searching'],
  ['status', 'Writing notes', 'editing'],
  ['status', 'Compacting', 'status'],
  ['text', 'Reading', 'writing'],
  ['attention', 'Reading', 'attention'],
])('%s step "%s" is drawn as %s', (kind, text, sort) => {
  expect(stepSort({ kind, text })).toBe(sort);
});

const status = (text: string) => ({ kind: 'status', text });
const tool = (text: string) => ({ kind: 'tool', text });
const writing = { kind: 'text', text: 'Dear' };

/**
 * One thought, two reads in the same folder and a command. The reads share one line of the trail,
 * and the command is missing there while the headline says it.
 */
const docs = [
  status('Thinking: about the layout'),
  tool('Reading docs/a.md'),
  tool('Reading docs/b.md'),
  tool('Running make test'),
];

// The columns after the name are steps, phase, doing, thought and trail. Files are told apart by
// name alone: a/x.ts, b/x.ts and y.ts make 2 files, and no folder is named because they don't
// share one. A thought outlasts the start of a reply but is cleared by work. Two equal app_get
// steps become one line, which the headline already says, so that trail is empty.
test.each([
  ['nothing yet', [], 'starting', 'is getting started', null, []],
  ['only notes', [status('Compacting')], 'starting', 'is getting started', null, []],
  ['a thought', docs.slice(0, 1), 'thinking', 'is thinking', 'Thinking about the layout…', []],
  [
    'a long thought',
    [status(`Thinking (2s) · Of ${long}`)],
    'thinking',
    'is thinking',
    `Thinking about ${long.slice(0, 109)}…`,
    [],
  ],
  ['a thought without words', [status('Thinking hard')], 'thinking', 'is thinking', null, []],
  [
    'the newest line in the headline',
    docs,
    'working',
    'is running the tests',
    null,
    ['Looked at 2 files in docs'],
  ],
  [
    'another newest line',
    [...docs, tool('Editing docs/a.md')],
    'working',
    'is making changes',
    null,
    ['Looked at 2 files in docs', 'Ran the tests', 'now Editing a.md'],
  ],
  [
    'files of the same name, and of several folders',
    [tool('Reading a/x.ts'), tool('Reading b/x.ts'), tool('Reading y.ts')],
    'working',
    'is reading through the code',
    null,
    ['now Looking at 2 files'],
  ],
  [
    'a reply after a thought',
    [status('Thinking: x'), writing],
    'writing',
    'is writing back',
    'Thinking about x…',
    [],
  ],
  [
    'work after a reply',
    [writing, tool('Using app_get'), tool('Using app_get')],
    'working',
    'is looking at the app',
    null,
    [],
  ],
])('a run tells of %s', (_, steps, phase, doing, thought, trail) => {
  const voice = runVoice(steps);
  expect(voice).toMatchObject({ phase, doing, thought });
  // The "now" prefix puts the flag into the compared string, so a row checks both the tense and
  // which line is still going on.
  expect(voice.trail.map(({ text, now }) => (now ? `now ${text}` : text))).toEqual(trail);
});

// The reply's own text, "Dear", must not show up, and line breaks within a step collapse to single
// spaces.
test('one line says the newest step, never the words of a reply', () => {
  expect([[], [writing], [tool(' Running\n make ')]].map(liveText)).toEqual([
    'Getting started',
    'Writing its reply',
    'Running make',
  ]);
});
