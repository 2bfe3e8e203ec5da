/*
 * Runs the workspace cache against a real store, with the phone's storage replaced by a map of
 * JSON texts. Each test opens a workspace, loads records, lets the delayed writes happen and looks
 * at which documents were written; opening once more on the same map acts as the next start. The
 * map is emptied before each test, while the list of written keys lasts until `written` takes it,
 * so tests call that once to drop the writes of their own setup.
 */
import { asMember } from '#/core/records/check';
import type { Member } from '#/core/records/workspace';
import { openCache } from './caching';
import { message, person, room, workspace } from './fixtures';
import { previewOf } from './messages';
import { initialState, type WorkspaceState } from './state';
import { createStore } from './store';

/**
 * Jest lifts `jest.mock` above the other code and lets its factories use outer variables only if
 * their names begin with `mock`.
 */
const mockCache = new Map<string, string>();
let mockWritten: string[] = [];
jest.mock('#/core/session/cache', () => ({
  cacheKey: (...parts: string[]) => parts.join('|'),
  cachedKeys: (prefix: string) => [...mockCache.keys()].filter((key) => key.startsWith(prefix)),
  // A missing document reads as null, since the text 'null' is parsed in its place.
  readCache: (key: string) => JSON.parse(mockCache.get(key) ?? 'null'),
  writeCache(key: string, value: unknown) {
    mockWritten.push(key.replace('https://s|w1|', ''));
    mockCache.set(key, JSON.stringify(value));
  },
  trimCache: () => {},
}));
let mockListener: (active: boolean) => void;
jest.mock('#/platform/appState', () => ({
  // Holds one listener, that of the workspace opened last.
  onForeground: (listener: typeof mockListener) => {
    mockListener = listener;
    return () => {};
  },
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockCache.clear();
});

/** As they come from a server that says of each that it is no agent. */
const people = (count: number) =>
  Array.from({ length: count }, (_, index) => asMember({ ...person(`p${index}`), agent: null }) as Member);
const rooms = (count: number) =>
  Array.from({ length: count }, (_, index) => room(`r${index}`, { lastReadAt: null, pinCount: 0 }));

/** The workspace as the phone shows it before the server has answered. */
function open() {
  const store = createStore({
    state: initialState(workspace, person('ana')),
    connection: 'connecting',
    retryIn: null,
    openRooms: [],
    account: { server: 'https://s', token: '', userId: '', name: '', email: '' },
    user: { id: '', name: '', email: '' },
  });
  // The first call fills the store from the map, the second starts the writers. They take the
  // filled state as their starting point, so showing the cache causes no write by itself.
  openCache(store, 'https://s')();
  const load = (members: number, conversations: number) =>
    store.dispatch({
      type: 'loaded',
      workspace,
      members: people(members),
      conversations: rooms(conversations),
      gateways: [],
    });
  return { ...store, load };
}

/** The documents that were written since the last time. */
function written(): string[] {
  // Lets both delays pass, that of the records and the longer one of the messages.
  jest.runAllTimers();
  const keys = mockWritten;
  mockWritten = [];
  return keys;
}

/**
 * Maps become lists here, so that a changed order of the records fails the comparison too.
 */
const whatIsKept = ({ ready, members, conversations, latest }: WorkspaceState) => ({
  ready,
  members: [...members],
  conversations: [...conversations],
  latest: [...latest],
});

test('a message writes its own conversation’s counters, and the next start shows everything', () => {
  const { dispatch, load, state } = open();
  load(700, 600);
  written();

  const news = message('m1', 1, { roomId: 'r300', authorMemberId: 'p1' });
  dispatch({
    type: 'event',
    event: { type: 'message.created', message: news },
    meId: 'ana',
    meHandle: 'ana',
    focused: true,
  });
  // Room 300 lies in the second block of 256, at place 44. The conversations document stays,
  // because the counters are taken out before its records are compared.
  expect(written()).toEqual(['counters|1', 'latest|0']);

  const next = open();
  expect(whatIsKept(next.state())).toEqual(whatIsKept(state()));
  expect(next.state().conversations.get('r300')?.unread).toBe(1);

  next.load(700, 600);
  // The members are compared with what was read and stay unwritten. The 'workspace' document has
  // no such comparison: the first write after a start includes it.
  expect(written()).toEqual(['workspace', 'counters|1']);

  // At a first start the newest messages load last.
  next.dispatch({ type: 'latest-loaded', latest: [previewOf(news), previewOf({ ...news, roomId: 'r1' })] });
  expect(written()).toEqual(['latest|0']);
});

test('what happens to a message reads the cached ones of its own conversation only', () => {
  const { dispatch, load } = open();
  load(1, 3);
  for (const roomId of ['r1', 'r2']) {
    const messages = [message('m1', 1, { roomId })];
    dispatch({ type: 'conversation-loaded', id: roomId, messages, whole: true, runs: [] });
  }
  written();

  const next = open();
  // Spied on only after opening, which itself reads many documents.
  const read = jest.spyOn(mockCache, 'get');
  const event = { type: 'pin.changed', roomId: 'r1', messageId: 'm0', pinned: true } as const;
  next.dispatch({ type: 'event', event, meId: 'ana', meHandle: 'ana', focused: true });
  expect(read.mock.calls).toEqual([['https://s|w1|messages|r1']]);
  read.mockRestore();
});

test('what a busy workspace has not written yet is written as the app leaves the foreground', () => {
  const { load } = open();
  load(1, 1);
  // No timer has run yet, so what is written now comes from the flush alone.
  mockListener(false);
  expect(mockWritten).toContain('conversations|0');
  written();
  mockListener(false);
  expect(written()).toEqual([]);
});

test('after many have left, none of them comes back at the next start', () => {
  const { load } = open();
  load(700, 10);
  written();
  // 700 members fill blocks of 256, 256 and 188. With 512 the third is written as an empty list,
  // which ends the reading; otherwise the old 188 would follow the two full blocks.
  load(512, 10);
  written();
  expect(open().state().members.size).toBe(512);
});

test.each([
  ['a document is missing', (key: string) => mockCache.delete(key)],
  ['a record lacks its id', (key: string) => mockCache.set(key, JSON.stringify([{ displayName: 'Ben' }]))],
  ['a document is something else', (key: string) => mockCache.set(key, '{"length":3}')],
])('when %s, nothing is shown rather than a part', (_, damage) => {
  open().load(700, 10);
  written();
  // The second of three documents: the first one reads well and still must not be shown alone.
  damage('https://s|w1|members|1');
  expect(open().state().ready).toBe(false);
});
