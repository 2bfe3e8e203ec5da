/*
 * Tests the accounts' store over a mocked secure store: the order of accounts, what a removal
 * leaves active, when changes are written, and how it starts from unreadable data. Before each
 * test the mock reads null, so a new store starts with nobody signed in.
 */
import { readSecure, writeSecure } from '#/platform/secureStore';
import { type Account, createAccounts } from './accounts';

jest.mock('#/platform/secureStore', () => ({ readSecure: jest.fn(), writeSecure: jest.fn() }));

const account = (server: string, token = 't'): Account => ({
  server,
  token,
  userId: 'u',
  name: 'Ana',
  email: 'ana@a.example',
});

function signedInTo(...servers: string[]) {
  const store = createAccounts();
  // Each sign-in becomes the active one, so the last server given ends up active, in workspace
  // "w".
  for (const server of servers) store.signedIn(account(server), 'w');
  return store;
}

const servers = (store: ReturnType<typeof createAccounts>) =>
  store.snapshot.accounts.map(({ server }) => server);

beforeEach(() => jest.mocked(readSecure).mockReturnValue(null));

test('signing in again replaces the account and moves it to the end', () => {
  const store = signedInTo('a', 'b');
  store.signedIn(account('a', 'new'), null);
  expect(store.snapshot).toEqual({
    accounts: [account('b'), account('a', 'new')],
    active: { server: 'a', workspaceId: null },
    pendingServer: null,
  });
});

// The columns are the servers before, the one removed, then the active entry and pending server
// expected. Removing active "c" from a, b, c falls to "a", the first left, with no workspace.
test.each([
  ['the only one', ['a'], 'a', null, 'a'],
  ['the active one of three', ['a', 'b', 'c'], 'c', { server: 'a', workspaceId: null }, null],
  ['an inactive one', ['a', 'b'], 'a', { server: 'b', workspaceId: 'w' }, null],
])('removing %s', (_name, before, removed, active, pendingServer) => {
  const store = signedInTo(...before);
  // Set beforehand, so that the null in the table proves that a removal clears it.
  store.setPendingServer('elsewhere');
  store.remove(removed);
  expect(servers(store)).toEqual(before.filter((server) => server !== removed));
  expect(store.snapshot).toMatchObject({ active, pendingServer });
});

test('a change is stored before anyone hears of it, and outlives the app', () => {
  const store = createAccounts();
  let heard: unknown;
  const stop = store.subscribe(() => {
    // Takes the latest write at the moment of the call; a notice sent before the write would find
    // an older one or none.
    heard = jest.mocked(writeSecure).mock.lastCall;
  });
  store.signedIn(account('a'), 'w');
  expect(heard).toEqual(['wickloft.accounts.v1', JSON.stringify(store.snapshot)]);
  stop();

  jest.mocked(readSecure).mockReturnValue(JSON.stringify(store.snapshot));
  // The module creates its shared store while loading, so only loading it again reads the stored
  // text as a restart would.
  jest.isolateModules(() => {
    const restarted: typeof import('./accounts') = require('./accounts');
    expect(restarted.accounts.snapshot).toEqual(store.snapshot);
  });
});

test.each([
  ['damaged text', () => '{"accounts":['],
  ['a document of another shape', () => '{"accounts":{},"active":{"server":"a"}}'],
  [
    'a store that fails',
    () => {
      throw new Error('locked');
    },
  ],
])('%s starts signed out, and can still sign in', (_name, read) => {
  jest.mocked(readSecure).mockImplementation(read);
  // Only the first write fails. The sign-in must still show in the snapshot, as the store swallows
  // the error.
  jest.mocked(writeSecure).mockImplementationOnce(() => {
    throw new Error('locked');
  });
  const store = createAccounts();
  expect(store.snapshot).toEqual({ accounts: [], active: null, pendingServer: null });
  store.signedIn(account('a'), 'w');
  expect(servers(store)).toEqual(['a']);
});
