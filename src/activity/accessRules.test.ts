/*
 * Checks the access rules: reading a command out of a rule, putting access into words, ticking
 * parts of a request, and telling how an ask ended. Most cases share one request.
 */
import type { OwnerAsk } from '#/core/records/inbox';
import {
  chosenAccess,
  commandOf,
  describe as describeAccess,
  outcome,
  pickAll,
  toggled,
} from './accessRules';

/**
 * One folder asks for editing and the other only for reading, so both wordings and the limit on
 * editing are covered.
 */
const access = {
  folders: [
    { path: '~/books', edit: true },
    { path: '~/maps', edit: false },
  ],
  commands: ['Bash(make books:*)'],
  web: ['rates.example'],
};

// In the third rule only the last ":*" may go, as the inner one belongs to the command.
test.each([
  ['Bash(npm test:*)', 'npm test'],
  ['Bash(npm test)', 'npm test'],
  ['Bash(echo (a:*):*)', 'echo (a:*)'],
  ['WebFetch(domain:a.example)', 'WebFetch(domain:a.example)'],
])('the rule %s allows %s', (rule, command) => expect(commandOf(rule)).toBe(command));

test('access in words', () => {
  expect(describeAccess({ access })).toBe(
    'edit access to ~/books, read access to ~/maps, make books and rates.example',
  );
  expect(describeAccess({ access: { folders: [], commands: [], web: ['a.example'] } })).toBe('a.example');
  expect(describeAccess({ access: { folders: [], commands: [], web: [] } })).toBe('');
});

test('what is ticked is never more than was asked for, and a folder comes back as read only', () => {
  const all = pickAll(access);
  // This ticks editing for ~/maps, which was asked for as read only, so the result must still
  // equal the request.
  expect(chosenAccess(access, toggled(all, 'edit', 1))).toEqual(access);
  // Unticking a folder clears its edit tick, and ticking it again doesn't restore that.
  const back = toggled(toggled(all, 'folders', 0), 'folders', 0);
  expect(chosenAccess(access, toggled(back, 'web', 0))).toEqual({
    ...access,
    folders: access.folders.map((folder) => ({ ...folder, edit: false })),
    web: [],
  });
});

test.each<[string, Partial<OwnerAsk>]>([
  [
    'Ana allowed a.example',
    { status: 'allowed', granted: { folders: [], commands: [], web: ['a.example'] } },
  ],
  [
    'Ana allowed edit access to ~/books, read access to ~/maps, make books and rates.example',
    { status: 'allowed' },
  ],
  ['Ana declined: Not today', { status: 'declined', reason: 'Not today' }],
  ['Someone declined', { status: 'declined', decidedBy: 'gone' }],
  ['Ana answered', { status: 'answered' }],
  ['Cancelled', { status: 'cancelled' }],
  ['Waiting', { status: 'pending_confirm' }],
])('%s', (words, fields) => {
  // The fields come last, so a case can replace the decider.
  const ask = { access, decidedBy: 'ana', ...fields } as OwnerAsk;
  expect(outcome(ask, (id) => (id === 'ana' ? ' Ana Lima' : ''))).toBe(words);
});
