/*
 * Checks the path of a typed line: how it splits into a name and a rest, how the name finds its
 * command, and how that command refuses the line or reads it into arguments. It also checks how
 * commands are ranked for the menu and grouped for the help, and how custom commands, relays and
 * skills join the built-in ones. Refusals are compared as whole sentences, so rewording one fails
 * here.
 */
import { BUILTIN_COMMANDS } from './builtins';
import { commandList } from './catalog';
import { findCommand, helpGroups, menu, readCommand, usage } from './commands';
import { argsOf, builder, ENV, ROOM, scout } from './fixtures';
import { readTyped, typingCommand } from './typedLine';
import type { SlashContext } from './types';

const CHAT: SlashContext = { ...ROOM, place: 'agent', chatAgentName: 'Scout', managesChatAgent: true };

const names = (query: string, context = ROOM, commands = BUILTIN_COMMANDS) =>
  menu(commands, query, context).map(({ command }) => command.name);

// A double slash loses one slash and stays text. Spaces before a command are skipped, its name is
// lower-cased, and a line break ends the name as a space does. What isn't a command comes back
// untouched, even with its leading space, as “ /2fa” shows.
test.each([
  ['//', { kind: 'escaped', text: '/' }],
  ['  //shrug', { kind: 'escaped', text: '/shrug' }],
  ['  /Todo  buy milk ', { kind: 'command', name: 'todo', rest: 'buy milk' }],
  ['/todo\nmilk', { kind: 'command', name: 'todo', rest: 'milk' }],
  ['/', { kind: 'text', text: '/' }],
  [' /2fa', { kind: 'text', text: ' /2fa' }],
  ['/todo!', { kind: 'text', text: '/todo!' }],
])('%j is read as %j', (line, expected) => {
  expect(readTyped(line)).toEqual(expected);
});

// Stricter than a finished line about where the slash stands, looser about the name: a leading
// space or a line break gives null, yet “2fa” still counts as a name. There is no `args` until a
// space follows the name, and only that one space is dropped.
test.each([
  ['/', { name: '' }],
  ['/To', { name: 'to' }],
  ['/2fa', { name: '2fa' }],
  ['/todo ', { name: 'todo', args: '' }],
  ['/todo  milk', { name: 'todo', args: ' milk' }],
  ['//x', null],
  [' /todo', null],
  ['/todo\nmilk', null],
  ['/todo!', null],
])('while %j is typed, the command is %j', (text, expected) => {
  expect(typingCommand(text)).toEqual(expected);
});

// Refusals arise at different steps: no such command, a command that is out of place, a reason why
// it is off, and for /mute its own reader. /catch-up is answered as /catchup because the sentence
// uses the command's name, not the alias typed.
test.each<[string, Partial<SlashContext>, string]>([
  [
    '/Nosuch x',
    {},
    "There's no /nosuch command. Type / to see them all, or start with // to send it as text.",
  ],
  ['/approve', {}, "/approve doesn't work here."],
  ['/catch-up', { place: 'agent' }, "/catchup doesn't work here."],
  ['/file', { canAttach: 'No storage.' }, 'No storage.'],
  ['/mute now', {}, "/mute doesn't take anything after it."],
  [
    '/compact',
    { place: 'agent', chatRuntime: 'acp' },
    "ACP agents can't compact from Wickloft yet. Start a new conversation with /new instead.",
  ],
  ['/model', { place: 'agent' }, 'Only people who manage this agent can change its model.'],
])('%s is refused', (line, place, refusal) => {
  expect(argsOf(line, place)).toBe(refusal);
});

test('text is no command', () => {
  expect(readCommand(BUILTIN_COMMANDS, '//todo milk', ROOM, ENV)).toBeNull();
});

test.each([
  ['task', '/todo [text] [@who] [due]'],
  ['remind', '/remind <me|@who> <when> <what>'],
  ['poll', '/poll ["question"] ["answer" "answer"…]'],
  ['linear', '/linear [subscribe|unsubscribe|list|help] [team] [features…]'],
])('%s is written %s', (name, expected) => {
  const command = findCommand(BUILTIN_COMMANDS, name);
  expect(command && usage(command)).toBe(expected);
});

test('the menu offers the likeliest commands first, and those that are off here last', () => {
  // Names that start with “re” have rank 1. The second row fits less closely, and equal ranks are
  // in alphabetical order.
  expect(names('re')).toEqual([
    ...['remember', 'remind', 'rename', 'review'],
    ...['bitbucket', 'clip', 'draft', 'github', 'pin', 'status-of'],
  ]);
  // Being off adds 20 to a rank, more than the whole span of fits from 0 to 4, so clip drops below
  // every command that works.
  expect(names('re', { ...ROOM, canAttach: 'No storage.' }).at(-1)).toBe('clip');
  expect(names('TASK')[0]).toBe('todo');
  // The hyphen keeps the query from being searched for in descriptions, so only names and aliases
  // can match.
  expect(names('status-')).toEqual(['status-of']);
});

test('in a private chat the help lists what works there, each group as a whole', () => {
  const groups = helpGroups(BUILTIN_COMMANDS, { ...CHAT, chatRuntime: 'codex' });
  // An empty query keeps the order of the list within a group. Skills has no entries here, so its
  // heading is dropped.
  expect(
    groups.map(({ label, entries }) => `${label}: ${entries.map(({ command }) => command.name).join(' ')}`),
  ).toEqual([
    'You: todo remind status away dnd',
    'Messages: mute unmute notify attach clip search schedule pin export',
    'Agents: status-of new resume clear model plan tldr translate review remember grant every compact',
    'Workspace: help',
  ]);
});

describe('the commands of a workspace', () => {
  const custom = (name: string, description = '') => ({
    id: `c-${name}`,
    name,
    description,
    agentName: 'Scout',
    requiresApproval: name === 'deploy',
  });
  const relay = (name: string, usage?: string) => ({
    id: `r-${name}`,
    name,
    description: '',
    relayName: 'Weather',
    usage,
    roomIds: ['r1'],
  });
  const skill = (name: string, agents = [scout, builder]) => ({ name, description: 'Sums\n up', agents });
  const commands = commandList({
    custom: [custom('todo'), custom('Deploy'), custom('a_b'), custom('deploy')],
    relays: [relay('deploy'), relay('forecast', ' [city] '), relay('forecast')],
    skills: [skill('review'), skill('digest', [scout]), skill('lost', [])],
  });
  // Relies on the built-in commands coming first in the list, unchanged in number.
  const added = commands.slice(BUILTIN_COMMANDS.length);
  const read = (line: string, env = ENV) => readCommand(commands, line, ROOM, env);

  test('leave out names that are taken or badly formed', () => {
    expect(added.map((command) => `${usage(command)}: ${command.description}`)).toEqual([
      '/deploy [text]: Runs Scout · needs approval',
      '/forecast [city]: Asks Weather · Weather',
      '/review-skill [@agent] [text]: Sums up',
      '/digest [@agent] [text]: Sums up',
      '/lost [@agent] [text]: Sums up',
    ]);
  });

  test('say why they are off', () => {
    const elsewhere = { ...ROOM, roomId: 'r2' };
    const off = menu(added, '', elsewhere).flatMap(({ state }) => (state === true ? [] : [state]));
    // The relay stands before the skill in the list, yet its sentence comes second, since rows are
    // ranked by group before position.
    expect(off).toEqual([
      'No agent you can use has this skill.',
      "Weather isn't in this room. A workspace owner adds it in Settings › Workspace › Relays.",
    ]);
    // Left out altogether in a direct message, where in the wrong room it is shown with a reason.
    expect(names('forecast', { ...ROOM, place: 'dm' }, added)).toEqual([]);
  });

  // With one agent for a skill, as for digest, nobody has to be named. With two, the line has to
  // say which.
  test.each<[string, unknown]>([
    ['/deploy  now ', { kind: 'custom', name: 'deploy', commandId: 'c-deploy', args: { text: 'now' } }],
    ['/forecast Rome', { kind: 'relay', name: 'forecast', commandId: 'r-forecast', args: { text: 'Rome' } }],
    [
      '/digest the  news',
      { kind: 'skill', name: 'digest', skill: 'digest', args: { agent: scout, text: 'the news' } },
    ],
    [
      '/review-skill it @builder',
      { kind: 'skill', name: 'review-skill', skill: 'review', args: { agent: builder, text: 'it' } },
    ],
    ['/review-skill it', 'Which agent? Agents with review: @scout, @builder. /review-skill @scout …'],
    ['/digest @builder', "@builder doesn't have the digest skill. Agents that do: @scout."],
  ])('%s', (line, expected) => {
    const result = read(line);
    expect(result?.ok ? result.value : result?.error).toEqual(expected);
  });

  test('a skill in a private chat is for its agent', () => {
    // Two agents have this skill, but `chatAgentId` settles which one is meant without a mention.
    expect(read('/review-skill it', { ...ENV, chatAgentId: builder.id })).toMatchObject({
      value: { args: { agent: builder } },
    });
  });
});
