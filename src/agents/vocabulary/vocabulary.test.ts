/*
 * Checks the vocabulary functions against fixed records, without rendering or mocks. One computer,
 * `studio`, serves the runtime and model tests, and one small catalog serves the template tests.
 * The tests compare whole labels and sentences, so a change of wording in the code has to be made
 * here too.
 */
import type { Gateway } from '#/core/records/workspace';
import { commandLine, parseCommandLine } from './acp';
import { memoryChange } from './memory';
import { modelOptions } from './models';
import { runtimeOptions, withRuntime } from './runtimes';
import { applyTemplate, capabilitySummary, matchTemplate } from './templates';

/**
 * Claude Code is installed but signed out. Codex has an entry without a version, which counts as
 * not installed although it lists a model. There is no ACP entry at all.
 */
const studio: Gateway = {
  id: 'g1',
  name: 'Studio',
  ownerMemberId: 'ana',
  online: true,
  info: {
    runtimes: [
      { runtime: 'claude-code', version: '2.1.0', signedIn: false },
      { runtime: 'codex', models: ['gpt-5'] },
    ],
  },
};

test('Only what a computer can run is offered, besides what the agent runs with now', () => {
  // Puts a disabled option in brackets, so one string shows both its label and its state.
  const shown = (...args: Parameters<typeof runtimeOptions>) =>
    runtimeOptions(...args).map(({ label, disabled }) => (disabled ? `(${label})` : label));
  expect(shown(studio, 'claude-code')).toEqual([
    'Claude Code 2.1.0 (not signed in)',
    '(Codex (not on Studio))',
  ]);
  // The label is the same as above but without the outer brackets: Codex is now the current
  // runtime and stays enabled.
  expect(shown(studio, 'codex')[1]).toBe('Codex (not on Studio)');
  expect(shown({ ...studio, info: null }, 'claude-code')).toEqual(['Claude Code', 'Codex']);
  expect(shown(studio, 'acp')[2]).toBe("(Other agent (ACP): update Studio's gateway)");
});

test('Another runtime takes the model away, and ACP the watched session', () => {
  const draft = { runtime: 'claude-code', model: 'opus', sessionMode: 'visible', acp: null } as const;
  // The same runtime must keep both the model and the visible session.
  expect(withRuntime(draft, 'claude-code', studio)).toEqual(draft);
  expect(withRuntime(draft, 'codex', studio)).toMatchObject({ model: '', sessionMode: 'visible' });
  // `studio` reports no ACP agents, so the default is an empty command.
  expect(withRuntime(draft, 'acp', studio)).toMatchObject({
    sessionMode: 'headless',
    acp: { preset: null, command: '', args: [] },
  });
});

test('A model that is not offered any more stays the last choice while it is in force', () => {
  expect(modelOptions('claude-code', studio, 'opus-3').at(-1)?.value).toBe('opus-3');
  // An empty current value is the default entry itself and must not be added a second time.
  expect(modelOptions('codex', studio, '').map(({ value }) => value)).toEqual(['', 'gpt-5']);
});

test('A command line reads back to the words that it was written from', () => {
  // Each argument tests one rule of quoting: spaces with both kinds of quote, an empty word, and a
  // backslash right before a quote. The command's backslashes must come back single.
  const acp = { preset: null, command: 'C:\\tools\\agent.exe', args: ['--say', 'it\'s "so"', '', 'a\\"b'] };
  expect(parseCommandLine(commandLine(acp))).toEqual({ command: acp.command, args: acp.args });
});

test.each([
  ['goose  acp "two words"', ['goose', 'acp', 'two words']],
  [`run a"b c"'d "e'`, ['run', 'ab cd "e']],
  ['C:\\bin\\goose "not closed here', ['C:\\bin\\goose', 'not closed here']],
  ['  ', ['']],
])('%p is typed as a command', (line, [command, ...args]) => {
  // A blank line gives one expected word, '', which stands for an empty command without arguments.
  expect(parseCommandLine(line)).toEqual({ command, args });
});

/**
 * The 'custom' entry is there to be passed over: `matchTemplate` skips it and returns 'custom'
 * only as its fallback.
 */
const catalog = {
  templates: [
    { id: 'custom', accessLevel: 'edit', commandGroups: [], web: true },
    { id: 'writer', accessLevel: 'edit', commandGroups: ['git', 'gh'], web: true },
    { id: 'operator', accessLevel: 'full', commandGroups: [], web: true },
  ].map((template) => ({
    label: '',
    description: '',
    ...template,
    accessLevel: template.accessLevel as 'edit',
  })),
  groups: [
    { id: 'git', label: 'Look at Git', description: '', writes: false, network: false },
    { id: 'gh', label: 'Read issues', description: '', writes: false, network: true },
  ],
};

test('A template is recognised by what it allows', () => {
  const abilities = { accessLevel: 'edit', commandGroups: ['gh', 'git'], web: true } as const;
  // `change` is spread last, so each case replaces only what it names. The groups are in the
  // opposite order to the writer template's, which must not matter.
  const match = (change: object) =>
    matchTemplate(catalog, { ...abilities, commandGroups: ['gh', 'git'], ...change });
  expect(match({})).toBe('writer');
  expect(match({ commandGroups: [] })).toBe('custom');
  // The operator template has no groups and these abilities have two, yet they match, because
  // groups aren't compared at full access.
  expect(match({ accessLevel: 'full' })).toBe('operator');
  expect(applyTemplate(catalog, { ...abilities, template: 'x', commandGroups: ['gh'] }, 'custom')).toEqual({
    ...abilities,
    template: 'custom',
    commandGroups: ['gh'],
  });
});

test('What an agent can do is said in one sentence', () => {
  const abilities = {
    template: 'custom',
    accessLevel: 'edit',
    commandGroups: [] as string[],
    web: true,
  } as const;
  expect(capabilitySummary(catalog, 'Scout', abilities, 'ask')).toBe(
    'Scout can read and edit files in its folder and use the web. Anything else, it asks you in Wickloft.',
  );
  // The groups are given as gh, git but read in the catalog's order, Git first. The tests and
  // builds come from the template's id, not from a group.
  expect(
    capabilitySummary(
      catalog,
      'Scout',
      { template: 'repo_helper', accessLevel: 'read_only', commandGroups: ['gh', 'git'], web: false },
      'deny',
    ),
  ).toBe(
    'Scout can read files in its folder, look at Git, read issues and run its tests and builds. Anything else, it is told no.',
  );
});

test('Only what was changed about a fact is sent', () => {
  const fact = { content: 'Ships on Fridays' };
  expect(memoryChange(fact, ' Ships on Fridays ', 'keep')).toBeNull();
  // Blank text isn't sent as empty content; only the expiry changes.
  expect(memoryChange(fact, ' ', 'never')).toEqual({ expiresAt: null });
  // Passing 0 as the current time makes the expiry date exact: 30 days after the start of 1970.
  expect(memoryChange(fact, 'Ships on Mondays', '30', 0)).toEqual({
    content: 'Ships on Mondays',
    expiresAt: '1970-01-31T00:00:00.000Z',
  });
});
