/*
 * Runs the session provider with the real accounts' store and cache over mocked storage, and with
 * a `fetch` whose requests stay open until a test answers them. `start` signs accounts in and
 * renders, `call` picks an open request, and its `answer` settles it, so a test decides in which
 * order answers arrive. The stores belong to their modules and outlive a test, which is why they
 * are emptied before each one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import type { Me } from '#/core/records/workspace';
import { accounts } from './accounts';
import { cacheKey, clearCache, readCache, writeCache } from './cache';
import { useSession } from './context';
import { readPref, writePref } from './preferences';
import { SessionProvider } from './provider';

// Nothing is kept here, so the accounts live only in the store's memory.
jest.mock('#/platform/secureStore', () => ({ readSecure: () => null, writeSecure: () => {} }));
// Has no `trim`: calling it throws inside the cache, which swallows the error, so trimming has no
// effect in these tests.
jest.mock('#/platform/documents', () => {
  const rows = new Map<string, string>();
  return {
    openDocuments: () => ({
      read: (key: string) => rows.get(key) ?? null,
      write: (key: string, json: string) => rows.set(key, json),
      keys: (prefix: string) => [...rows.keys()].filter((key) => key.startsWith(prefix)),
      clear: (prefix: string) => {
        for (const key of rows.keys()) if (key.startsWith(prefix)) rows.delete(key);
      },
    }),
  };
});

const HARBOUR = 'https://harbour.example';
const ORCHARD = 'https://orchard.example';

interface Call {
  /** "GET /api/me", with the server, the token and the workspace that it was made for. */
  what: string;
  server: string;
  token?: string;
  /**
   * Undefined when the request carried no workspace header.
   */
  workspace?: string;
  answer(status: number, body: unknown): Promise<void>;
}

/**
 * Requests that no test has picked up yet.
 */
let calls: Call[] = [];

/** The latest unanswered call. */
function call(what: string, server: string): Call {
  const found = calls.filter((made) => made.what === what && made.server === server).at(-1);
  if (!found) throw new Error(`No ${what} to ${server} among ${JSON.stringify(calls)}`);
  // A request leaves the list when picked, not when answered, so a test can hold it back and pick
  // the next one with the same name.
  calls = calls.filter((other) => other !== found);
  return found;
}

/**
 * The name equals the id, for people and workspaces alike. Without a workspace the list is empty
 * too, as for someone who belongs nowhere.
 */
function person(id: string, workspace: string | null): Me {
  return {
    user: { id, name: id, email: `${id}@mail.example` },
    member: null,
    workspace: workspace === null ? null : { id: workspace, name: workspace },
    workspaces: workspace === null ? [] : [{ id: workspace, name: workspace } as Me['workspaces'][number]],
  };
}

const account = (server: string, userId: string) => ({
  server,
  userId,
  token: `${userId}'s`,
  name: userId,
  email: `${userId}@mail.example`,
});

const meKey = (server: string, workspace: string) => cacheKey('me', server, workspace);

beforeEach(() => {
  AppState.currentState = 'active';
  jest.useFakeTimers();
  calls = [];
  globalThis.fetch = jest.fn(
    (url: string, { method, headers }: { method: string; headers: Record<string, string> }) =>
      new Promise((resolve) => {
        // Splits off the server at the first slash after the host; the path keeps its query.
        const [, server = '', path = ''] = /^(https:\/\/[^/]+)(.*)$/.exec(url) ?? [];
        calls.push({
          what: `${method} ${path}`,
          server,
          token: headers.Authorization?.replace('Bearer ', ''),
          workspace: headers['X-Workspace-Id'],
          // A string goes out as it is, to play a web page, and anything else as JSON. `act` lets
          // the state changes that follow settle before the test goes on.
          answer: (status, body) =>
            act(async () =>
              resolve({ status, text: async () => (typeof body === 'string' ? body : JSON.stringify(body)) }),
            ),
        });
      }),
  ) as unknown as typeof fetch;
  // Each removal makes a new document with a new array, so the one being looped over doesn't
  // change.
  for (const { server } of accounts.snapshot.accounts) accounts.remove(server);
  // Must follow the removals, since removing the last account makes its server the pending one.
  accounts.setPendingServer(null);
  // Every key begins with the empty prefix.
  clearCache('');
});

/**
 * Signs in before rendering, so the provider finds the accounts as on a cold start. The last one
 * given is active.
 */
function start(...signedIn: [server: string, userId: string, workspace: string | null][]) {
  for (const [server, userId, workspace] of signedIn) {
    accounts.signedIn(account(server, userId), workspace);
  }
  // One line for each render, to catch states too brief for `session()` to see.
  const drawn: string[] = [];
  const { result, unmount } = renderHook(
    () => {
      const session = useSession();
      const { account, me, api } = session;
      drawn.push(`${account?.server} ${api.workspaceId}: ${me?.user.id} in ${me?.workspace?.id}`);
      return session;
    },
    { wrapper: SessionProvider },
  );
  // `session` is a function because `result.current` changes with each render; a session taken
  // once would go stale.
  return { session: () => result.current, drawn, unmount };
}

test('a cold start shows the cached record at once and the fresh one after it', async () => {
  writeCache(meKey(HARBOUR, 'w1'), person('ana', 'w1'));
  const { session } = start([HARBOUR, 'ana', 'w1']);
  expect(session()).toMatchObject({ status: 'ready', me: person('ana', 'w1') });

  // The new name has to reach the account list as well as the record, since the list is shown
  // without asking the server.
  const renamed = { ...person('ana', 'w1'), user: { ...person('ana', 'w1').user, name: 'Ana B' } };
  await call('GET /api/me', HARBOUR).answer(200, renamed);
  expect(session().me).toEqual(renamed);
  expect(session().account?.name).toBe('Ana B');
  expect(readCache(meKey(HARBOUR, 'w1'))).toEqual(renamed);
});

test('a failed first load can be tried again; with a cached record a failure shows nothing', async () => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  expect(session().status).toBe('loading');
  await call('GET /api/me', HARBOUR).answer(503, { error: 'Back in a minute.' });
  expect(session()).toMatchObject({ status: 'error', error: 'Back in a minute.', me: null });

  // A failure counts only for the attempt it came from, so trying again clears the error before
  // any answer.
  act(() => session().retry());
  expect(session()).toMatchObject({ status: 'loading', error: null });
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w1'));
  expect(session().status).toBe('ready');

  // With a record to show nothing is waiting, so the 503 leaves the status at "ready".
  act(() => session().retry());
  await call('GET /api/me', HARBOUR).answer(503, {});
  expect(session()).toMatchObject({ status: 'ready', error: null, me: person('ana', 'w1') });
});

test('switching never shows the person left behind, not even when their answer comes late', async () => {
  const { session, drawn } = start([ORCHARD, 'bo', 'w9'], [HARBOUR, 'ana', 'w1']);
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w1'));
  act(() => session().retry());
  // Picked before `refreshMe` makes the same request, because `call` takes the newest. Now the
  // load and the refresh are both open when the switch happens.
  const late = call('GET /api/me', HARBOUR);
  const refreshing = session().refreshMe();
  const lateToo = call('GET /api/me', HARBOUR);

  act(() => session().switchWorkspace(ORCHARD, 'w9'));
  expect(session()).toMatchObject({ me: null, status: 'loading' });
  const renamed = { ...person('ana', 'w1'), user: { id: 'ana', name: 'Late', email: '' } };
  await late.answer(200, renamed);
  await lateToo.answer(200, renamed);
  await refreshing;
  expect(session()).toMatchObject({ me: null, status: 'loading' });
  // The late answers must not reach the cache either: still the record from before the switch.
  expect(readCache(meKey(HARBOUR, 'w1'))).toEqual(person('ana', 'w1'));

  await call('GET /api/me', ORCHARD).answer(200, person('bo', 'w9'));
  // A set, as one state may be drawn several times. No line may pair one person's server with the
  // other's record.
  expect(new Set(drawn)).toEqual(
    new Set([
      `${HARBOUR} w1: undefined in undefined`,
      `${HARBOUR} w1: ana in w1`,
      `${ORCHARD} w9: undefined in undefined`,
      `${ORCHARD} w9: bo in w9`,
    ]),
  );
});

test('an answer that names another workspace makes it the active one', async () => {
  // Signed in without a workspace, so being given w2 is no removal and `left` stays null.
  const { session, drawn } = start([HARBOUR, 'ana', null]);
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w2'));
  expect(session()).toMatchObject({ status: 'ready', me: person('ana', 'w2'), left: null });
  // The new active workspace brings a new client, which asks again, now for w2.
  expect(call('GET /api/me', HARBOUR).workspace).toBe('w2');
  expect(drawn.at(-1)).toBe(`${HARBOUR} w2: ana in w2`);
  // No blank in between, which would build the whole workspace anew.
  expect(drawn.filter((line) => line.includes('undefined in')).every((line) => line.includes(' null:'))).toBe(
    true,
  );
});

// A page that isn't JSON counts as a failed request and may be a network's login, so the account
// stays. A readable answer without a user means that the server no longer knows the person, and
// the account is removed.
test.each([
  ['a web page', '<html>Log in to the hotel</html>', true],
  ['a record without a user', { user: null, workspace: null, workspaces: [] }, false],
])('%s as the own record: the account stays: %s', async (_name, body, stays) => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  await call('GET /api/me', HARBOUR).answer(200, body);
  expect(Boolean(session().account)).toBe(stays);
  expect(session().status).toBe(stays ? 'error' : 'ready');
});

test('what was known of somebody whom the phone has forgotten is gone', () => {
  // Left over on the phone while no account is signed in.
  writeCache(cacheKey(HARBOUR, 'w1', 'workspace'), {});
  start();
  expect(readCache(cacheKey(HARBOUR, 'w1', 'workspace'))).toBeNull();
});

test('the next person on the phone finds nothing of the last one', async () => {
  // Both servers have a workspace w1, so clearing by workspace id alone would also delete the
  // other server's document.
  const remember = () => {
    writeCache(meKey(HARBOUR, 'w1'), person('ana', 'w1'));
    writeCache(cacheKey(HARBOUR, 'w1', 'workspace'), {});
    writeCache(cacheKey(ORCHARD, 'w1', 'workspace'), {});
    writePref('search.recent', '{"items":["my salary"]}');
  };
  // Lists the keys that still have a document; one that reads null counts as gone.
  const remembered = () =>
    [meKey(HARBOUR, 'w1'), cacheKey(HARBOUR, 'w1', 'workspace')].filter((key) => readCache(key));

  const { session } = start([HARBOUR, 'ana', 'w1']);
  remember();
  await call('GET /api/workspaces', HARBOUR).answer(200, [{ id: 'w1', name: "Ana's" }]);
  // A server holds one account, so Bo replaces Ana. The directory empties at once, as its entries
  // are matched by user id too.
  act(() => session().completeSignIn(HARBOUR, 'new', person('bo', 'w1'), 'login'));
  expect(remembered()).toEqual([]);
  expect(readPref('search.recent')).toBeNull();
  expect(session()).toMatchObject({ me: person('bo', 'w1'), directory: [], onboarding: null });
  expect(call('GET /api/workspaces', HARBOUR).token).toBe('new');

  remember();
  // The refused account was the only one, so its server becomes the pending one, ready for another
  // sign-in.
  await call('GET /api/me', HARBOUR).answer(401, {});
  expect(session()).toMatchObject({ account: null, me: null, pendingServer: HARBOUR });
  expect(remembered()).toEqual([]);
  expect(readCache(cacheKey(ORCHARD, 'w1', 'workspace'))).toEqual({});
});

test("someone else's cached record is not shown", () => {
  writeCache(meKey(HARBOUR, 'w1'), person('ana', 'w1'));
  // Same server and workspace as the cached record; only the user id tells the two people apart.
  const { session } = start([HARBOUR, 'bo', 'w1']);
  expect(session()).toMatchObject({ me: null, status: 'loading' });
});

test('signing out tells the phone and the server first, and happens even when both fail', async () => {
  const { session } = start([ORCHARD, 'bo', 'w9'], [HARBOUR, 'ana', 'w1']);
  const order: string[] = [];
  session().setBeforeSignOut(async (api) => {
    order.push(`hook with ${api.token}`);
    throw new Error('offline');
  });
  let done = session().signOut();
  // Lets the hook run and fail, after which the logout request goes out; without this `call` would
  // find none.
  await act(async () => {});
  expect(order).toEqual(["hook with ana's"]);
  // Even a 401 here ends as a sign-out of one's own: `left` stays null below.
  await call('POST /api/auth/logout', HARBOUR).answer(401, {});
  await done;
  // Bo had signed in to w9, but a removal makes the first remaining account active without a
  // workspace.
  expect(session()).toMatchObject({ account: { server: ORCHARD }, api: { workspaceId: null }, left: null });

  session().setBeforeSignOut(null);
  done = session().signOut();
  await act(async () => {});
  await call('POST /api/auth/logout', ORCHARD).answer(200, {});
  await done;
  expect(session()).toMatchObject({ accounts: [], account: null, pendingServer: ORCHARD, status: 'ready' });
});

test('signing out goes on when nothing answers', async () => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  // The hook never settles and the logout is never answered, so only time limits can end the
  // sign-out. Five seconds of fake time must cover them.
  session().setBeforeSignOut(() => new Promise(() => {}));
  const done = session().signOut();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await done;
  expect(session().account).toBeNull();
});

test('someone who was removed from the workspace is told, and led to the next one, then to onboarding', async () => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w1'));
  let asked = session().refreshMe();
  // The answer names w2 although w1 was asked for. The name in `left` comes from the cached record
  // of w1, so that has to be read before it is overwritten.
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w2'));
  await asked;
  expect(session()).toMatchObject({ api: { workspaceId: 'w2' }, me: person('ana', 'w2'), onboarding: null });
  expect(session().left).toEqual({ server: HARBOUR, workspace: 'w1' });

  asked = session().refreshMe();
  // Without a workspace in the answer w2 stays the active id, so the next refresh asks for it
  // again.
  await call('GET /api/me', HARBOUR).answer(200, person('ana', null));
  await asked;
  expect(session().onboarding).toEqual({ from: 'workspace' });
  const { left } = session();
  expect(left).toEqual({ server: HARBOUR, workspace: 'w2' });

  asked = session().refreshMe();
  await call('GET /api/me', HARBOUR).answer(200, person('ana', null));
  await asked;
  // The same object, not just an equal one. The previous answer blanked the cached record, so this
  // one has no former workspace to report and tells the person nothing new.
  expect(session().left).toBe(left);
});

test('whoever is let in again where they were removed is not asked to join once more', async () => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w1'));
  const asked = session().refreshMe();
  await call('GET /api/me', HARBOUR).answer(200, person('ana', null));
  await asked;
  expect(session().onboarding).toEqual({ from: 'workspace' });

  // The active workspace was w1 all along, so no switch brings a fresh start. The record with the
  // empty workspace list must be dropped, or onboarding would be due again at once.
  act(() => session().finishOnboarding('w1'));
  expect(session()).toMatchObject({ onboarding: null, me: null, status: 'loading' });
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w1'));
  expect(session()).toMatchObject({ onboarding: null, me: person('ana', 'w1'), status: 'ready' });
});

test('of a workspace that somebody was removed from only what they have written stays', async () => {
  // "w2" begins "w22", so forgetting w2 must not take the messages of w22 with it.
  const places = ['w1', 'w2', 'w22'];
  // An empty list is truthy and counts as kept, while a deleted one reads null.
  const kept = () => places.filter((id) => readCache(cacheKey(HARBOUR, id, 'messages', 'general')));
  for (const id of places) {
    writeCache(meKey(HARBOUR, id), person('ana', id));
    writeCache(cacheKey(HARBOUR, id, 'messages', 'general'), []);
  }
  writePref(`draft:${HARBOUR}|w1|general`, 'Half a');
  const { session } = start([HARBOUR, 'ana', 'w1']);
  const all = { ...person('ana', 'w1'), workspaces: places.map((id) => ({ id, name: id })) };
  await call('GET /api/me', HARBOUR).answer(200, all);
  // None of these answers says that the person left a workspace: two refusals, a web page and a
  // record that lacks its list. Each must leave all messages in place.
  for (const [status, body] of [
    [403, { error: 'No.' }],
    [404, '<html>Nothing here</html>'],
    [200, '<html>Log in to the hotel</html>'],
    [200, { ...all, workspaces: undefined }],
  ] as const) {
    act(() => session().retry());
    await call('GET /api/me', HARBOUR).answer(status, body);
    expect(kept()).toEqual(places);
  }

  act(() => session().retry());
  // This record lists only w22, so w1 and w2 are forgotten, both messages and own records.
  await call('GET /api/me', HARBOUR).answer(200, person('ana', 'w22'));
  expect(kept()).toEqual(['w22']);
  expect(readCache(meKey(HARBOUR, 'w2'))).toBeNull();
  // Drafts are preferences and not cached documents, so clearing the cache doesn't touch them.
  expect(readPref(`draft:${HARBOUR}|w1|general`)).toBe('Half a');
});

test('onboarding ends with its account and does not catch the next person', async () => {
  const { session } = start([ORCHARD, 'bo', 'w9']);
  act(() => session().completeSignIn(HARBOUR, 't', person('ana', null), 'signup'));
  // Kept from a render before the account went, like a screen that calls it late.
  const { finishOnboarding } = session();
  await call('GET /api/me', HARBOUR).answer(401, {});
  expect(session()).toMatchObject({ account: { server: ORCHARD }, onboarding: null });
  act(() => finishOnboarding('w1'));
  // The late call must not put Bo into w1; the null comes from the removal of Ana's account.
  expect(session()).toMatchObject({ account: { server: ORCHARD }, api: { workspaceId: null } });
});

test('onboarding is due after a sign-up and for someone without a workspace, until it is finished', async () => {
  const { session } = start();
  // Even a plain login starts onboarding when the record has no workspace.
  act(() => session().completeSignIn(HARBOUR, 't', person('ana', null), 'login'));
  expect(session().onboarding).toEqual({ from: 'start' });
  await call('GET /api/me', HARBOUR).answer(200, person('ana', null));
  expect(session().onboarding).toEqual({ from: 'start' });

  act(() => session().finishOnboarding('w3'));
  expect(session()).toMatchObject({ onboarding: null, api: { workspaceId: 'w3' } });
  // The server still names no workspace after onboarding was finished, so it is due again, this
  // time from "workspace".
  await call('GET /api/me', HARBOUR).answer(200, person('ana', null));
  expect(session().onboarding).toEqual({ from: 'workspace' });
});

test('the directory keeps what it knew of a server that is down, and a refused account leaves alone', async () => {
  const { session } = start([ORCHARD, 'bo', 'w9'], [HARBOUR, 'ana', 'w1']);
  await call('GET /api/workspaces', ORCHARD).answer(200, [{ id: 'w9' }]);
  await call('GET /api/workspaces', HARBOUR).answer(200, [{ id: 'w1' }]);
  expect(session().directory.map(({ reachable }) => reachable)).toEqual([true, true]);
  const seen = session().directory[0]?.lastSeenAt;

  // One polling interval. It leaves a request open for each server.
  act(() => jest.advanceTimersByTime(60_000));
  // Directory requests belong to no workspace, so they carry no such header. Picking this one also
  // takes it out of the list for the steps below.
  expect(call('GET /api/workspaces', HARBOUR).workspace).toBeUndefined();
  act(() => {
    session().refreshDirectory();
  });
  await call('GET /api/workspaces', ORCHARD).answer(503, {});
  await call('GET /api/workspaces', HARBOUR).answer(200, [{ id: 'w1' }]);
  // The failed entry takes its workspaces and time from the last good answer; only `reachable`
  // changes.
  expect(session().directory[0]).toMatchObject({
    reachable: false,
    lastSeenAt: seen,
    workspaces: [{ id: 'w9' }],
  });

  // This is the poll's request, still open because the newer one from the refresh was picked
  // first.
  await call('GET /api/workspaces', ORCHARD).answer(401, {});
  expect(session().accounts.map(({ server }) => server)).toEqual([HARBOUR]);
  // Bo's account wasn't the active one, so its loss moves nobody and `left` stays null.
  expect(session()).toMatchObject({ account: { server: HARBOUR }, left: null });

  // With one account fewer the directory asked again, and this refusal hits the active account, so
  // `left` is set.
  await call('GET /api/workspaces', HARBOUR).answer(401, {});
  expect(session()).toMatchObject({ account: null, left: { server: HARBOUR } });
});

test('a token refused late signs out nobody who signed in since', async () => {
  const { session } = start([HARBOUR, 'ana', 'w1']);
  // Made with the old token. The new sign-in is for the same person and server, so only the token
  // shows that the refusal is out of date.
  const late = call('GET /api/workspaces', HARBOUR);
  act(() => session().completeSignIn(HARBOUR, 'new', person('ana', 'w1'), 'login'));
  await late.answer(401, {});
  expect(session().account?.token).toBe('new');
});

test('the hook needs its provider', () => {
  // React reports the error thrown while rendering to the console, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  expect(() => renderHook(useSession)).toThrow('useSession outside SessionProvider');
});
