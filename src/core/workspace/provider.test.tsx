/*
 * Runs the real provider against a server, a cache, a socket and an app state that the tests
 * control, and checks what the context then holds and which requests were made. `open` renders it,
 * `connect`, `lose` and `push` play the socket, and `pass` moves the fake clock. `Everything` puts
 * the newest context into `current`, which the tests read after each step. The server logs each
 * request in `calls` and can refuse answers or hold them back, which is how late and lost answers
 * are staged. Changes to its lists reach the app by a load, as nothing is pushed unless a test
 * does so.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Gateway, Me, Workspace } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { mentionKind } from '#/core/text/mentions';
import { doubtAfter, onConnected, onDoubt, onWorkspaceEvent } from './buses';
import { useMaybeWorkspace, useWorkspace, useWorkspaceValue, type WorkspaceContext } from './context';
import { FakeSocket } from './fakeSocket';
import { agent, message, minute, person, room, run, workspace } from './fixtures';
import { HEAD_START } from './live';
import { previewOf } from './messages';
import { WorkspaceProvider } from './provider';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`. The map outlives an unmount, so a second `open` in the same test is a
 * start with a filled cache.
 */
const mockCache = new Map<string, string>();
jest.mock('#/core/session/cache', () => ({
  cacheKey: (...parts: string[]) => parts.join('|'),
  cachedKeys: (prefix: string) => [...mockCache.keys()].filter((key) => key.startsWith(prefix)),
  readCache: (key: string) => JSON.parse(mockCache.get(key) ?? 'null'),
  // Kept as text, so that what is read back is a copy and shares no object with the state that was
  // written.
  writeCache: (key: string, value: unknown) => mockCache.set(key, JSON.stringify(value)),
  trimCache: () => {},
}));

/**
 * Set when the provider subscribes, so it can be called only after `open`. `false` sends the app
 * to the background, `true` brings it back.
 */
let mockForeground: (active: boolean) => void;
jest.mock('#/platform/appState', () => ({
  isForeground: () => true,
  onForeground: (listener: typeof mockForeground) => {
    mockForeground = listener;
    return () => {};
  },
}));

const members = [
  person('ana', { displayName: 'Ana Lee' }),
  person('ben', { displayName: 'Ben Ito' }),
  agent('bot', { shareMode: 'everyone' }),
];

/** A server whose answers wait until the test lets them go, where it says so. */
function createServer() {
  // Tests change this list in place and by position: 0 is `general`, 1 is `design`, 2 is `chat`. A
  // new entry belongs at the end.
  const conversations: ConversationRecord[] = [
    room('general'),
    room('design'),
    room('chat', { kind: 'agent', name: null, agentId: 'bot', memberIds: ['ana', 'bot'] }),
  ];
  // Any other conversation answers with an empty page until a test gives it messages.
  const messages = new Map<string, MessageRecord[]>([['general', [message('m1', 1), message('m2', 2)]]]);
  const calls: string[] = [];
  const held: (() => void)[] = [];
  let holding = '';
  let down = false;

  // Wraps a read so that it is logged, can fail and can wait. The order matters: a refused request
  // is counted too, and a held one has already read its data when it starts to wait. So what
  // `letGo` releases is what the server knew when it was asked, not what it knows by then.
  const answer =
    <Args extends unknown[], T>(name: string, read: (...args: Args) => T) =>
    async (...args: Args): Promise<T> => {
      // Only strings are logged, so a page reads `messages general`, and one further up has its
      // time after that.
      calls.push([name, ...args.filter((arg) => typeof arg === 'string')].join(' '));
      if (down) throw new Error('No answer.');
      // The copy keeps later changes to the server's lists out of an answer already given. A read
      // must return something that JSON can hold: `undefined` would make the parse throw, hence
      // the empty objects of `markRead` and `readThread`.
      const now = JSON.parse(JSON.stringify(read(...args))) as T;
      // Compared once, when the request is made. Calling `hold('')` later lets new requests
      // through, while those that already wait go on waiting for `letGo`.
      if (name === holding) await new Promise<void>((resolve) => held.push(resolve));
      return now;
    };
  const none = (name: string) => answer(name, () => []);

  const api = {
    me: answer('me', () => me),
    workspace: answer('workspace', () => workspace),
    members: answer('members', () => members),
    conversations: answer('conversations', () => conversations),
    gateways: none('gateways'),
    archivedConversations: answer('archivedConversations', () => [] as ConversationRecord[]),
    archivedDms: none('archivedDms'),
    browseRooms: answer('browseRooms', () => [
      { id: 'ops', name: 'ops', memberCount: 1, joined: false },
      { id: 'general', name: 'general', memberCount: 2, joined: true },
    ]),
    approvals: none('approvals'),
    permissions: none('permissions'),
    interruptedRuns: none('interruptedRuns'),
    heldKnowledge: none('heldKnowledge'),
    latest: none('latest'),
    runs: none('runs'),
    runsSince: none('runsSince'),
    markRead: answer('markRead', (_id: string) => ({})),
    readThread: answer('readThread', (_id: string) => ({})),
    thread: answer('thread', (id: string) => ({ root: message(id, 1), replies: [] })),
    messages: answer('messages', (id: string, before?: string | null) =>
      (messages.get(id) ?? []).filter((record) => !before || record.createdAt < before).slice(-60),
    ),
    postMessage: answer('postMessage', (roomId: string, body: string) =>
      message(body, 9, { roomId, authorMemberId: 'ana' }),
    ),
  };

  return {
    api: api as unknown as Api,
    answer,
    conversations,
    messages,
    calls,
    // Matches the beginning of an entry: `messages` counts the pages of all conversations,
    // `messages general` those of one. `runs` would count `runsSince` as well.
    count: (name: string) => calls.filter((call) => call.startsWith(name)).length,
    hold: (name: string) => {
      holding = name;
    },
    // Takes the waiting requests out of the list before it releases them, in the order in which
    // they were made. It runs inside `act`, so the state has the answers when it is over.
    letGo: () => act(async () => held.splice(0).forEach((release) => void release())),
    setDown: (is: boolean) => {
      down = is;
    },
  };
}

const account = { server: 'https://atlas.example', token: 't', userId: 'u', name: 'Ana', email: 'a@b' };
const me: Me = {
  user: { id: 'u', name: 'Ana', email: 'a@b' },
  member: members[0] ?? null,
  workspace,
  workspaces: [],
};

/**
 * Replaced whenever `Everything` draws. Whoever keeps an older value, as `before` does in a test
 * below, keeps the state of that time.
 */
let current: WorkspaceContext;
function Everything() {
  current = useWorkspace();
  return null;
}

/**
 * Calls `as` while drawing, so it sees even the very first draw, which `current` would have lost
 * to a later one by the time `open` returns.
 */
function Drawing({ as }: { as: (workspace: WorkspaceContext) => void }) {
  as(useWorkspace());
  return null;
}

/**
 * One entry for each draw of a row. The authors are a new array at each selection, so a row can
 * stay undrawn only where selections are compared by what they hold.
 */
const drawn: string[] = [];
function Row({ id }: { id: string }) {
  const unread = useWorkspaceValue(({ state }) => state.conversations.get(id)?.unread);
  const authors = useWorkspaceValue(({ state, displayName }) =>
    (state.messages.get(id) ?? []).map((record) => displayName(record.authorMemberId)),
  );
  drawn.push(id);
  return <Text>{`${id} ${unread} ${authors.join()}`}</Text>;
}

/** A first start finds no connection at first, and loads without it. */
async function open(
  server = createServer(),
  children = <Everything />,
  wait = mockCache.size === 0 ? HEAD_START : 0,
) {
  render(
    <WorkspaceProvider api={server.api} account={account} me={me}>
      <Everything />
      {children}
    </WorkspaceProvider>,
  );
  await settle();
  // An empty cache makes this pass `HEAD_START`, after which the app loads without a connection.
  // With a filled cache, or when a test hands in 0, nothing has been waited for, and the test
  // decides whether the connection comes first.
  if (wait > 0) await pass(wait);
  return server;
}

/**
 * Moves the clock by nothing: it runs timers that are already due and lets promises settle.
 */
const settle = () => act(async () => jest.advanceTimersByTime(0));
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const lose = () => act(async () => FakeSocket.last.lose());
const push = (frame: object) => act(async () => FakeSocket.last.receive(frame));
const connect = () =>
  act(async () => {
    FakeSocket.last.open();
    FakeSocket.last.receive({ type: 'ready' });
  });
/**
 * Is `undefined`, not empty, while a conversation's messages aren't loaded.
 */
const shown = (id = 'general') => current.state.messages.get(id)?.map((record) => record.id);

// The clock must be faked before the provider sets its first timer. The cleared cache makes the
// first `open` of each test a first start.
beforeEach(() => {
  jest.useFakeTimers();
  mockCache.clear();
  FakeSocket.install();
});
afterEach(() => {
  jest.useRealTimers();
});

test('outside a workspace there is none', () => {
  // The two hooks differ here: one answers null, the other throws.
  expect(renderHook(useMaybeWorkspace).result.current).toBeNull();
  expect(() => render(<Everything />)).toThrow('useWorkspace outside WorkspaceProvider');
});

describe('the last known workspace', () => {
  // The mocked `cacheKey` joins its parts with a bar: the account's server, the workspace's id and
  // then what is kept.
  const KEY = 'https://atlas.example|w1|members|0';

  test('stands there at once, and mentions are known before anything draws', async () => {
    await open();
    // Long enough for the cache to be written; without it the second start would find nothing.
    await act(async () => jest.advanceTimersByTime(800));
    screen.unmount();

    const server = createServer();
    // With each request refused, whatever is drawn from here on must come from the cache.
    server.setDown(true);
    const first: unknown[] = [];
    await open(
      server,
      <Drawing
        as={({ state }) =>
          first.push(state.ready, [...state.conversations.keys()], mentionKind('ben'), mentionKind('ana'))
        }
      />,
    );
    // Each draw adds four entries, so the first four are the first draw. `mentionKind` takes no
    // workspace, so what it knows has to be set before any child draws.
    expect(first.slice(0, 4)).toEqual([true, ['general', 'design', 'chat'], 'human', 'me']);
  });

  test('is written once the workspace has rested, with the last 60 messages of each conversation', async () => {
    await open();
    await act(async () => jest.advanceTimersByTime(500));
    // Starts the wait of 800 ms anew. The check after 799 ms comes 1299 ms after the start, and
    // still nothing is written; one more millisecond writes it.
    await push({ type: 'member.updated', member: person('ben', { displayName: 'Benjamin' }) });
    await act(async () => jest.advanceTimersByTime(799));
    expect(mockCache.has(KEY)).toBe(false);
    await act(async () => jest.advanceTimersByTime(1));
    expect(mockCache.get(KEY)).toContain('Benjamin');

    const list = Array.from({ length: 75 }, (_, index) => message(`m${index}`, index, { roomId: 'design' }));
    await connect();
    // Must come before the messages: a conversation that isn't loaded takes none of them into its
    // list, it just counts them as unread.
    await act(async () => current.loadConversation('design'));
    for (const record of list) await push({ type: 'message.created', message: record });
    await act(async () => jest.advanceTimersByTime(1500));
    const cached = JSON.parse(mockCache.get('https://atlas.example|w1|messages|design') ?? '[]');
    // Of m0 to m74 the last 60 are kept, so the first one is m15.
    expect([cached.length, cached[0].id]).toEqual([60, 'm15']);
  });
});

describe('keeping up', () => {
  // `workspace` stands for the full load here. It was asked for once before the connection stood,
  // and a second time only after the connection was lost.
  test('the first connection reloads nothing, a lost one everything that was missed', async () => {
    const server = await open();
    await act(async () => current.loadConversation('general'));
    await act(async () => current.setActiveConversation('general'));
    await connect();
    expect(server.count('workspace')).toBe(1);

    // Nothing is pushed, so the app can learn of this message and of the unread count only by
    // loading.
    server.messages.get('general')?.push(message('missed', 5));
    server.conversations[0] = room('general', { unread: 1 });
    await act(async () => FakeSocket.last.lose());
    // The first attempt comes after one second, which is what the next step lets pass.
    expect([current.connection, current.retryIn]).toEqual(['offline', 1]);
    await act(async () => jest.advanceTimersByTime(1000));
    await connect();
    expect([current.connection, current.retryIn]).toEqual(['online', null]);
    expect(server.count('workspace')).toBe(2);
    expect(shown()).toEqual(['m1', 'm2', 'missed']);
    // The server said 1, but the conversation is on screen, so catching up also reads it.
    expect(current.state.conversations.get('general')?.unread).toBe(0);
  });

  // Both rounds share one cache: the first finds it empty, and the 20 seconds at its end fill it
  // for the second. The 0 for `wait` brings the connection in before the app would load without
  // it.
  test('every start waits for the connection, and then loads once', async () => {
    for (const _start of ['first', 'next']) {
      const server = await open(undefined, undefined, 0);
      await connect();
      await pass(20_000);
      expect([server.count('workspace'), server.count('conversations')]).toEqual([1, 1]);
      screen.unmount();
    }

    // The cache is filled by now, so `open` waits for nothing, and the whole second can be
    // measured: no request after 999 ms, one after 1000.
    const unreached = await open();
    await pass(999);
    expect(unreached.count('conversations')).toBe(0);
    await pass(1);
    expect(unreached.count('conversations')).toBe(1);
    // No connection told of what has changed since the first load.
    await connect();
    expect(unreached.count('members')).toBe(2);
  });

  // Everything but the members has been answered or has failed, and a message arrives for a room
  // that nobody knows. The state stays empty for all of this, since names and rooms would be wrong
  // without the members.
  test('nothing shows before everybody is known, and missing computers hold nothing back', async () => {
    const server = createServer();
    server.hold('members');
    jest.spyOn(server.api, 'gateways').mockRejectedValueOnce(new Error('No answer.'));
    await open(server);
    await connect();
    await push({ type: 'message.created', message: message('m', 5, { roomId: 'new' }) });
    await pass(5000);
    expect(current.state.conversations.size).toBe(0);

    // Spying again gives the same mock, so this replaces the answer for whoever asks after the one
    // failure.
    jest
      .spyOn(server.api, 'gateways')
      .mockResolvedValue([{ id: 'g1', name: 'Studio', online: true } as Gateway]);
    await server.letGo();
    // The three come from the list. The message for `new` has not made a room of its own.
    expect([current.state.ready, current.state.conversations.size]).toEqual([true, 3]);
    expect([...current.state.gateways.keys()]).toEqual(['g1']);
  });

  test('what could not be loaded is asked for again, though the connection stands', async () => {
    const server = createServer();
    server.setDown(true);
    await open(server);
    await connect();
    expect(current.state.ready).toBe(false);
    server.setDown(false);
    await act(async () => jest.advanceTimersByTime(10_000));
    expect(current.state.ready).toBe(true);
    await act(async () => jest.advanceTimersByTime(60_000));
    // Refused requests are counted as well, so the three contain the failed ones. The minute after
    // the success adds none.
    expect(server.count('members')).toBe(3);
  });

  test('so are requests, when only they failed to load', async () => {
    const server = createServer();
    // The failing call is answered by the mock and doesn't reach the log. So the count stays 0
    // until the second request, which comes after exactly ten seconds.
    jest.spyOn(server.api, 'approvals').mockRejectedValueOnce(new Error('No answer.'));
    await open(server);
    await connect();
    await pass(9_999);
    expect(server.count('approvals')).toBe(0);
    await pass(1);
    expect(server.count('approvals')).toBe(1);
  });

  test('so is the conversation on screen', async () => {
    const server = await open();
    await connect();
    server.setDown(true);
    await act(async () => {
      current.setActiveConversation('general');
      // The load rejects while the server is down. Without the catch, the unhandled rejection
      // could end the test.
      current.loadConversation('general').catch(() => {});
    });
    // The repeat after ten seconds still finds the server down. A further one has to follow, or
    // the messages would be missing for good.
    await act(async () => jest.advanceTimersByTime(10_000));
    server.setDown(false);
    await act(async () => jest.advanceTimersByTime(10_000));
    expect(shown()).toEqual(['m1', 'm2']);
    await act(async () => jest.advanceTimersByTime(60_000));
    // Refused requests are in this number too. Once the messages are there, a minute brings no
    // more.
    expect(server.count('messages')).toBe(3);
  });

  test('whoever reads further up stays there however often the connection comes back', async () => {
    const server = await open();
    // Pages have 60 messages: the load brings m70 to m129, the first step up m10 to m69, the
    // second m0 to m9. That is all 130.
    const list = Array.from({ length: 130 }, (_, index) => message(`m${index}`, index));
    server.messages.set('general', list);
    await connect();
    await act(async () => current.loadConversation('general'));
    await act(async () => current.loadOlder('general'));
    await act(async () => current.loadOlder('general'));
    await act(async () => current.setActiveConversation('general'));
    for (const missed of ['first', 'second']) {
      await lose();
      // `list` is the array that the server holds, so pushing to it is enough. Its length serves
      // as the minute, which makes each missed message the newest.
      list.push(message(missed, list.length));
      await pass(1000);
      await connect();
    }
    // 130 and the two missed ones. If catching up put the newest page in the place of the list, 60
    // would be left and the reader would lose their place.
    expect([shown()?.length, shown()?.at(-1)]).toEqual([132, 'second']);

    // Whether a text has arrived is looked up before the workspace has caught up.
    await lose();
    list.push(message('third', list.length));
    // Catching up fails here, so the load by hand comes first and has to join the long list in the
    // same way.
    server.setDown(true);
    await pass(1000);
    await connect();
    server.setDown(false);
    await act(async () => current.loadConversation('general'));
    expect([shown()?.length, shown()?.at(-1)]).toEqual([133, 'third']);
  });

  test('a room that the person left unread on screen stays so until they open it anew', async () => {
    const server = await open();
    await connect();
    await act(async () => current.setActiveConversation('general'));
    await pass(2000);
    // Opening the conversation has already read it, so later checks compare with this number, not
    // with 0.
    const reads = server.count('markRead');
    server.conversations[0] = room('general', { unread: 1 });
    await act(async () => {
      // The conversation is still on screen, where a refresh would usually read it at once. The
      // mark that was left must outweigh that, also for the message that comes next and after the
      // app was in the background.
      current.leaveUnread(message('m2', 2));
      current.refreshConversations();
    });
    expect(current.state.conversations.get('general')?.unread).toBe(1);
    await push({ type: 'message.created', message: message('m3', 3) });
    expect(current.state.conversations.get('general')?.unread).toBe(2);
    await act(async () => mockForeground(false));
    await act(async () => mockForeground(true));
    await connect();
    expect(server.count('markRead')).toBe(reads);

    // The same conversation is set once more. That counts as opening it anew, although the id
    // doesn't change.
    await act(async () => current.setActiveConversation('general'));
    expect(current.state.conversations.get('general')?.unread).toBe(0);
    expect(server.count('markRead')).toBe(reads + 1);
  });

  test('what was marked as unread is not read by a mark from before it', async () => {
    const server = createServer();
    jest.spyOn(server.api, 'latest').mockResolvedValue([previewOf(message('m2', 2))]);
    await open(server);
    await connect();
    await pass(5000);
    // This refusal isn't logged either. The mark would be sent again later, but by then the person
    // has left the message unread, so the count has to stay 0 for the whole minute.
    jest.spyOn(server.api, 'markRead').mockRejectedValueOnce(new Error('No answer.'));
    await act(async () => current.setActiveConversation('general'));
    await act(async () => current.leaveUnread(message('m2', 2)));
    await pass(60_000);
    expect(server.count('markRead')).toBe(0);
  });

  test('the background rests the socket; coming back catches up, and then reads', async () => {
    const server = await open();
    await connect();
    await act(async () => current.loadConversation('general'));
    await act(async () => current.setActiveConversation('general'));
    await act(async () => mockForeground(false));
    // The context doesn't report the resting socket as a lost connection.
    expect(current.connection).toBe('online');
    await act(async () => mockForeground(true));
    expect(server.count('markRead general')).toBe(1);
    // Coming back alone loads nothing yet; that waits for the connection.
    expect(server.count('workspace')).toBe(1);
    server.hold('messages');
    // Writes into the same log as the server, so that the order of the two can be compared below.
    const stop = onConnected(() => server.calls.push('lists of other screens'));
    await connect();
    stop();
    expect(server.count('workspace')).toBe(2);
    expect(server.count('messages general')).toBe(2);
    // On a slow line, the room on screen must not wait for lists that nobody sees.
    expect(server.calls.indexOf('lists of other screens')).toBeGreaterThan(
      server.calls.lastIndexOf('messages general'),
    );
    // The page is asked for but still held. Reading now would mark messages that the person hasn't
    // been shown, so the second mark follows the answer.
    expect(server.count('markRead general')).toBe(1);
    await server.letGo();
    expect(server.count('markRead general')).toBe(2);
  });

  // Status 409 is the server's word that the tap was refused. Status 0 means that no answer came,
  // so the tap may have worked, and the conversations are loaded too.
  test.each([
    ['a refused tap', 409, []],
    ['a lost answer', 0, ['conversations']],
  ])('%s has what is on screen loaded again, not the whole team', async (_, status, more) => {
    const server = await open();
    await connect();
    await act(async () => current.setActiveConversation('general'));
    await pass(60_000);
    // Empties the array in place, because the server goes on writing to this very one.
    server.calls.length = 0;
    await act(async () => doubtAfter(new ApiError('No.', status)));
    await pass(60_000);
    // The whole log of a minute: neither members nor the workspace are in it, and nothing is asked
    // for twice.
    expect(server.calls).toEqual(['messages general', 'runs general', ...more]);
  });

  test('what goes on in a room of thousands is looked up by one phone after the other, all else at once', async () => {
    const server = createServer();
    // Index 0 becomes `ana`, so that the person is in the room; the others are p1 to p4999.
    const everybody = Array.from({ length: 5000 }, (_, index) => (index ? `p${index}` : 'ana'));
    server.conversations[0] = room('general', { memberIds: everybody });
    await open(server);
    await connect();
    await push({ type: 'message.created', message: message('newest', 5) });
    await pass(60_000);
    server.calls.length = 0;
    const pin = (roomId: string) => push({ type: 'pin.changed', roomId, messageId: 'old', pinned: true });
    // The wait in a large room is drawn at random, and fixed draws give the same waits at each
    // run. Both end later than 11 seconds and within the minute.
    jest.spyOn(Math, 'random').mockReturnValueOnce(0.4).mockReturnValueOnce(0.5);
    await pin('general');
    const gone = { messageId: 'newest', roomId: 'general', parentId: null, createdAt: minute(5) };
    await push({ type: 'message.deleted', ...gone });
    await pass(11_000);
    expect(server.calls).toEqual([]);
    await pass(49_000);
    expect(server.calls).toEqual(['conversations', 'latest']);

    // The small room is looked up within a second, which makes the second request since the log
    // was emptied. It brings the news of the large room too, so the look-up that was waiting there
    // is not made any more.
    await pin('general');
    await pin('design');
    await pass(1000);
    expect(server.count('conversations')).toBe(2);
    await pass(60_000);
    expect(server.count('conversations')).toBe(2);
  });

  const requests = ['approvals', 'permissions'];
  // The last column has three meanings. `undefined`: no doubt is raised at all. An empty list: a
  // doubt is raised, but no requests are loaded. With names: those are loaded as well.
  test.each<[string, object, string[] | undefined]>([
    ['lose a room', { conversation: room('design', { memberIds: ['ben'] }) }, []],
    ['are let into a room', { conversation: room('cellar') }, []],
    ['get another role', { member: person('ana', { role: 'owner' }) }, requests],
    ['hand on an agent', { member: agent('bot', { ownerMemberId: 'ben' }) }, requests],
    [
      'may manage an agent',
      { member: agent('pal', { ownerMemberId: 'ben', maintainers: ['ana'] }) },
      requests,
    ],
    ['see somebody join a room', { conversation: room('design', { memberIds: ['ana', 'cleo'] }) }, undefined],
    ['see somebody get a role', { member: person('ben', { role: 'owner' }) }, undefined],
    ['hear of an agent for all', { member: agent('pal', { ownerMemberId: 'ben' }) }, undefined],
  ])('whoever %s sees what that changes, and nobody else loads anything', async (_, record, asked) => {
    const server = await open();
    await connect();
    await pass(60_000);
    server.calls.length = 0;
    const heard = jest.fn();
    const stop = onDoubt(heard);
    const type = 'member' in record ? 'member.updated' : 'conversation.updated';
    await push({ type, ...record });
    // The same record again changes nothing, so it must not raise a second doubt.
    await push({ type, ...record });
    await pass(250);
    stop();
    // An empty array is truthy, so the first two cases expect one call here.
    expect(heard).toHaveBeenCalledTimes(asked ? 1 : 0);
    expect(server.calls.filter((call) => requests.includes(call))).toEqual(asked ?? []);
  });

  test('an agent that finished overnight, while the phone slept, no longer works in the morning', async () => {
    const server = createServer();
    // Begun 86,400,000 ms ago, which is one day. Whoever asks just for runs since the phone fell
    // asleep would not be told how this one ended.
    const begun = run('r1', { createdAt: new Date(Date.now() - 86_400_000).toISOString() });
    const ended = { ...begun, status: 'succeeded' as const };
    Object.assign(server.api, {
      // Answers as a server would: a run counts by when it was created, not by when it ended. ISO
      // times in this form sort as text.
      runsSince: async (since: string) => [ended].filter((one) => one.createdAt >= since),
    });
    await open(server);
    await connect();
    await push({ type: 'run.updated', run: begun });
    expect(current.agentRunning('bot')?.id).toBe('r1');
    await act(async () => mockForeground(false));
    await act(async () => mockForeground(true));
    await connect();
    expect(current.agentRunning('bot')).toBeUndefined();
  });

  test('a burst of events loads a list at its start and at its end', async () => {
    const server = await open();
    await connect();
    for (let event = 0; event < 5; event++) await push({ type: 'approvals.changed' });
    // One request from the start and one for the first event. The other four events share the one
    // that follows later, which makes three.
    expect(server.count('approvals')).toBe(2);
    await act(async () => jest.advanceTimersByTime(60_000));
    expect(server.count('approvals')).toBe(3);
  });

  test('an approval ends with its newest text, whatever was on its way, and nothing else loads it', async () => {
    const server = createServer();
    // One object that the tests edit in place. The list reads its body at each request, so the
    // server knows an edit even before an event tells of it.
    const asked = message('ask', 3, { body: 'Count them' });
    const waiting = run('r1', { status: 'approval', triggerMessageId: 'ask' });
    const list = () => [{ run: waiting, where: '#general', text: asked.body }];
    // Wrapped by the server's own `answer`, as a bare function could neither be held nor counted.
    Object.assign(server.api, { approvals: server.answer('approvals', list) });
    await open(server);
    await connect();
    await pass(1000);
    const tell = () => push({ type: 'message.updated', message: asked });
    const edit = (body: string) => {
      asked.body = body;
      return tell();
    };
    const text = () => current.state.approvals[0]?.text;

    await edit('Sort them');
    await tell();
    expect(text()).toBe('Sort them');
    await pass(1000);
    server.hold('approvals');
    // This edit's request reads "Delete them" and is held. The next edit puts the old text back
    // while that answer is on its way, so the late answer is wrong when it arrives, and one more
    // load must set it right.
    await edit('Delete them');
    await edit('Sort them');
    server.hold('');
    await server.letGo();
    await pass(1000);
    expect(text()).toBe('Sort them');

    server.calls.length = 0;
    // A new reply changes the message but not its text, and `m2` belongs to no request. Neither is
    // a reason to load the list.
    await push({ type: 'message.updated', message: { ...asked, replyCount: 1 } });
    await push({ type: 'message.updated', message: message('m2', 2, { body: 'Edited' }) });
    await pass(1000);
    expect(server.count('approvals')).toBe(0);
  });

  describe('a run is approved', () => {
    // What `approve` returns for a changed request: the error as text, and 0 because the approval
    // didn't reach the server.
    const changed = ['Error: The request has changed. Read it again.', 0];
    const waiting = run('r1', { status: 'approval', triggerMessageId: 'ask' });
    const ask = { body: '' };

    async function openAsked() {
      ask.body = 'Count them';
      const server = createServer();
      const approvals = server.answer('approvals', () => [{ run: waiting, where: '', text: ask.body }]);
      Object.assign(server.api, { approvals, approveRun: server.answer('approveRun', () => ({})) });
      await open(server);
      await connect();
      await pass(1000);
      /** What a press came to, once it is over. */
      const approve = async (meanwhile = async () => {}, read?: string) => {
        const told = jest.fn();
        // The `void` keeps `act` from waiting for the approval, so it is still under way when
        // `meanwhile` runs. The second that follows covers the time for which the button stays
        // busy.
        await act(async () => void current.approveRun('r1', read).then(() => told('Approved'), told));
        await meanwhile();
        await pass(1000);
        // The last call is an array of one, whose text is that of its entry. If the press weren't
        // over by now, it would be `undefined`.
        return [String(told.mock.lastCall), server.count('approveRun')];
      };
      return { server, approve };
    }

    test('only as it was read, though no event tells of an edit', async () => {
      const { approve } = await openAsked();
      ask.body = 'Delete them';
      // The state still had "Count them" at the press, and the load brought "Delete them".
      expect(await approve()).toEqual(changed);
      expect(current.state.approvals[0]?.text).toBe('Delete them');
      // The list already holds the new text here, but the caller says that it was the old one they
      // read. What was read decides, not what the state has.
      expect(await approve(undefined, 'Count them')).toEqual(changed);
      // Now the text that was read and the loaded one agree, so the first and only approval goes
      // out.
      expect(await approve()).toEqual(['Approved', 1]);
    });

    test('not while an older answer is all there is', async () => {
      const { server, approve } = await openAsked();
      // The press asks for the list while the old text still stands, and that answer waits. When
      // it comes it agrees with what was read, but an edit has been told of meanwhile, so it must
      // not be enough.
      server.hold('approvals');
      const edit = async () => {
        ask.body = 'Delete them';
        await push({ type: 'message.updated', message: message('ask', 3, ask) });
        server.hold('');
        await server.letGo();
      };
      expect(await approve(edit)).toEqual(changed);
      server.setDown(true);
      // If the list can't be loaded, the press fails. Refused requests are counted, so the 0 shows
      // that the approval wasn't even tried.
      expect(await approve()).toEqual(['Error: No answer.', 0]);
    });

    test('by the server’s word where the list doesn’t hold it', async () => {
      const { server, approve } = await openAsked();
      // Without the request in the list there is no text to compare, and the approval goes on to
      // the server.
      Object.assign(server.api, { approvals: async () => [] });
      expect(await approve()).toEqual(['Approved', 1]);
    });
  });

  test('a request that was deleted is looked up anew', async () => {
    const server = createServer();
    const waiting = run('r1', { status: 'approval', triggerMessageId: 'm2' });
    const list = jest.fn(async () => [{ run: waiting, where: '', text: 'Count them' }]);
    Object.assign(server.api, { approvals: list });
    await open(server);
    await connect();
    await pass(1000);
    list.mockResolvedValue([]);
    // The spread gives the room, the parent and the time; `type` and `messageId` come after it so
    // that nothing overwrites them. `m2` is the message that the waiting run was asked with.
    await push({ ...message('m2', 2), type: 'message.deleted', messageId: 'm2' });
    await pass(1000);
    expect(current.state.approvals).toEqual([]);
  });

  test('a conversation left open under another screen catches up when it is back on screen', async () => {
    const server = await open();
    await connect();
    await act(async () => current.loadConversation('general'));
    await act(async () => FakeSocket.last.lose());
    server.messages.get('general')?.push(message('missed', 5));
    await act(async () => jest.advanceTimersByTime(1000));
    await connect();
    // Loaded but not active, so the new connection leaves it as it was.
    expect(shown()).toEqual(['m1', 'm2']);
    await act(async () => current.setActiveConversation('general'));
    expect(shown()).toEqual(['m1', 'm2', 'missed']);
    await act(async () => current.setActiveConversation('general'));
    // The first load and the catching up. Opening it a second time finds nothing missed and asks
    // for nothing.
    expect(server.count('messages general')).toBe(2);
  });

  test('a new chat with an agent takes the place of the one before, also when it comes late', async () => {
    const server = await open();
    const chat = { roomId: 'chat', authorMemberId: 'ana' };
    server.messages.set('chat', [message('old', 1, chat), message('older', 2, chat)]);
    await connect();
    await act(async () => current.setActiveConversation('chat'));
    expect(shown('chat')).toEqual(['old', 'older']);
    const reset = message('new', 3, { ...chat, kind: 'system', system: { event: 'chat_reset' } });
    server.messages.set('chat', [reset]);
    // The page that should follow the reset is refused, so the old chat can be replaced only by
    // the repeat after ten seconds.
    server.setDown(true);
    await push({ type: 'message.created', message: reset });
    server.setDown(false);
    await pass(10_000);
    // Other pages are joined to what is there. After a reset the older messages have to go.
    expect(shown('chat')).toEqual(['new']);
  });

  test('what happens between a repeated load and the first connection is caught up', async () => {
    const server = createServer();
    server.setDown(true);
    await open(server);
    await act(async () => current.setActiveConversation('general'));
    await act(async () => current.loadConversation('general').catch(() => {}));
    // Each lost attempt doubles the wait: 1, 2 and 4 seconds make 7.
    for (const seconds of [1, 2, 4]) {
      await lose();
      await pass(seconds * 1000);
    }
    await lose(); // the next attempt comes 8 s later
    server.setDown(false);
    // Now 11 seconds have passed since the load failed, so its repeat after ten has run, though
    // still without a connection.
    await pass(4000); // the load is repeated meanwhile
    expect(shown()).toEqual(['m1', 'm2']);
    // Comes after that repeat and before the connection. The messages look freshly loaded, yet
    // they have to be asked for again once the connection stands.
    server.messages.get('general')?.push(message('missed', 5));
    await pass(4000);
    await connect();
    await pass(60_000);
    expect(shown()).toEqual(['m1', 'm2', 'missed']);
  });

  test('a room that was opened before the connection stood is followed all the same', async () => {
    const server = await open();
    // The page is asked for before the connection stands and answered after it. The message pushed
    // at the end must still find a list to join.
    server.hold('messages');
    await act(async () => {
      current.setActiveConversation('general');
      current.loadConversation('general');
    });
    await connect();
    server.hold('');
    await server.letGo();
    await push({ type: 'message.created', message: message('m3', 3) });
    expect(shown()).toEqual(['m1', 'm2', 'm3']);
  });

  // The held request is not let go, as with one that died while the phone slept. On return it is 3
  // or 11 seconds old, and after 7 more it is 10 or 18. In both cases a new request has to have
  // taken its place.
  test.each([3, 11])('a load that died %i s ago keeps no missed message from the screen', async (seconds) => {
    const server = await open();
    await connect();
    await act(async () => current.loadConversation('general'));
    await act(async () => current.setActiveConversation('general'));
    server.hold('messages');
    await act(async () => void current.loadConversation('general'));
    server.hold('');
    await act(async () => mockForeground(false));
    server.messages.get('general')?.push(message('missed', 5));
    await pass(seconds * 1000);
    await act(async () => mockForeground(true));
    await connect();
    await pass(7000);
    expect(shown()).toEqual(['m1', 'm2', 'missed']);
  });

  test('a new message leaves no hole after the cached ones', async () => {
    await open();
    await act(async () => current.loadConversation('general'));
    // Gives the cache time to be written with m1 and m2.
    await pass(3000);
    screen.unmount();
    const server = await open();
    await connect();
    await push({ type: 'message.created', message: message('m51', 51) }); // m3 to m50 came overnight
    await lose();
    server.setDown(true);
    await act(async () => current.loadConversation('general').catch(() => {}));
    // The load fails, so the cached messages are all there is. Showing m51 right after m2 would
    // hide that 48 messages are missing between them.
    expect(shown()).toEqual(['m1', 'm2']);
  });

  test('a busy workspace does not load its conversations for ever', async () => {
    const server = createServer();
    // Taken before it is replaced, so that the slowed version still goes through the log.
    const read = server.api.conversations;
    Object.assign(server.api, {
      conversations: async () => {
        const list = await read();
        // Each answer takes 300 ms, and a message comes every 500 ms. An answer that had to be
        // free of any news would often be asked for again.
        await new Promise<void>((resolve) => setTimeout(resolve, 300));
        return list;
      },
    });
    await open(server);
    await connect();
    await pass(5000);
    const before = server.count('conversations');
    const reloading = current.reload();
    // One minute in steps of 50 ms brings 120 messages, each with an id of its own, so that none
    // is taken for a repeat. Fewer than ten loads may come of them.
    for (let at = 0; at < 60_000; at += 50) {
      if (at % 500 === 0) await push({ type: 'message.created', message: message(`b${at}`, 10) });
      await pass(50);
    }
    await reloading;
    expect(server.count('conversations') - before).toBeLessThan(10);
  });

  test('a conversation archived while nobody was told stays readable', async () => {
    const server = await open();
    await connect();
    await act(async () => current.loadConversation('general'));
    // Taken off the list of conversations and put into that of the archived ones, without an
    // event.
    const [archived] = server.conversations.splice(0, 1);
    (server.api as { archivedConversations: unknown }).archivedConversations = async () => [
      { ...archived, archivedAt: minute(9) },
    ];
    await act(async () => current.reload());
    expect(current.state.conversations.has('general')).toBe(false);
    expect(current.state.archived.get('general')?.archivedAt).toBe(minute(9));
    expect(shown()).toEqual(['m1', 'm2']);
  });
});

describe('answers that come late', () => {
  // Holds 130 messages, m0 to m129: two full pages of 60 and a last one of ten.
  const sixty = Array.from({ length: 130 }, (_, index) => message(`m${index}`, index));

  test('a message that comes while the workspace is loading stays unread', async () => {
    const server = await open();
    await connect();
    server.hold('members');
    const reloading = current.reload();
    await settle();
    // The reload is under way and waits for the members. The message must neither be lost to a
    // list from before it nor be counted twice, so 1 is the one right number.
    await push({ type: 'message.created', message: message('m3', 3) });
    server.hold('');
    server.conversations[0] = room('general', { unread: 1 });
    await server.letGo();
    await reloading;
    expect(current.state.conversations.get('general')?.unread).toBe(1);
  });

  test('a page keeps what happened while it was loading', async () => {
    const server = await open();
    server.hold('messages');
    const loading = current.loadConversation('general');
    // The held page knows m1 and m2. Until it arrives, m3 is added, m1 goes and an own message is
    // sent, and the page must undo none of these.
    await push({ type: 'message.created', message: message('m3', 3) });
    await push({
      type: 'message.deleted',
      messageId: 'm1',
      roomId: 'general',
      parentId: null,
      createdAt: minute(1),
    });
    await act(async () => void current.send('general', 'own'));
    await server.letGo();
    await loading;
    expect(shown()).toEqual(['m2', 'm3', 'own']);
  });

  test('a message that comes while the room is renamed stays unread', async () => {
    const server = await open();
    await connect();
    let answer = () => {};
    const late = new Promise<void>((resolve) => (answer = resolve));
    // Not awaited, since the answer has to stay open while the message arrives. The record that it
    // brings knows nothing of that message and would set the count back.
    const renamed = current.upsertConversation(late.then(() => room('design', { name: 'drawing' })));
    await push({ type: 'message.created', message: message('x', 9, { roomId: 'design' }) });
    server.conversations[1] = room('design', { name: 'drawing', unread: 1 });
    answer();
    await act(async () => renamed);
    await pass(5000);
    expect(current.state.conversations.get('design')?.unread).toBe(1);
  });

  test('a list of archived rooms that fails keeps nothing else from loading', async () => {
    const server = await open();
    await connect();
    server.conversations.splice(1, 1);
    server.conversations[0] = room('general', { unread: 7 });
    // A plain error, as if the server had stumbled, not a refusal. The new count of the other room
    // has to be taken over all the same.
    Object.assign(server.api, { archivedDms: async () => Promise.reject(new Error('500')) });
    await act(async () => current.reload());
    expect(current.state.conversations.get('general')?.unread).toBe(7);
  });

  test('a lost room goes where the server keeps archived ones to itself, and nobody asks for it for ever', async () => {
    const server = await open();
    await connect();
    server.conversations.splice(1, 1);
    // A 403 is a definite answer: asking again would bring the same. So the room goes, and ten
    // minutes pass with fewer than three further loads.
    Object.assign(server.api, { archivedDms: async () => Promise.reject(new ApiError('Not yours.', 403)) });
    await act(async () => current.reload());
    expect(current.state.conversations.has('design')).toBe(false);
    const asked = server.count('conversations');
    for (let minute = 0; minute < 10; minute++) await pass(60_000);
    expect(server.count('conversations') - asked).toBeLessThan(3);
  });

  test('a new conversation stays though the list is without it, and goes once a list has held it and lost it', async () => {
    const server = await open();
    await connect();
    // Leaves out the three conversations that the server starts with, and shows those that were
    // added in the order in which they came.
    const held = () => [...current.state.conversations.keys()].slice(3);
    server.hold('conversations');
    const reloading = current.reload();
    await act(async () => current.upsertConversation(room('own')));
    server.hold('');
    await server.letGo();
    await reloading;
    await push({ type: 'conversation.updated', conversation: room('of Ben') });
    await act(async () => current.reload());
    // Neither is in the server's list. Being absent from it isn't proof that a conversation has
    // ended, as long as no list has held it.
    expect(held()).toEqual(['own', 'of Ben']);
    // What no answer tells isn't asked for without end.
    const asked = server.count('conversations');
    for (let minute = 0; minute < 10; minute++) await pass(60_000);
    expect(server.count('conversations') - asked).toBeLessThan(3);

    // Once in the list and then gone from it: that does tell that it ended. `of Ben` was in no
    // list and stays.
    server.conversations.push(room('own'));
    await act(async () => current.reload());
    server.conversations.pop();
    await act(async () => current.reload());
    expect(held()).toEqual(['of Ben']);

    // The person starts it anew, and still nobody has written there.
    await act(async () => current.upsertConversation(room('own')));
    await act(async () => current.reload());
    // Started again, `own` is as new as it was at first, and what an earlier list said of it no
    // longer counts.
    expect(held()).toEqual(['of Ben', 'own']);

    // The same after they have left.
    await push({ type: 'conversation.removed', conversationId: 'design' });
    server.conversations.splice(1, 1);
    await act(async () => current.upsertConversation(room('design')));
    await act(async () => current.reload());
    expect(current.state.conversations.has('design')).toBe(true);
  });

  test('messages are there to read though nobody says what agents do', async () => {
    const server = await open();
    // Messages and runs are loaded together, but a failure of the runs must not reject the load of
    // the conversation.
    jest.spyOn(server.api, 'runs').mockRejectedValueOnce(new Error('No answer.'));
    await act(async () => current.loadConversation('general'));
    expect(shown()).toEqual(['m1', 'm2']);
  });

  test('a late answer brings back nothing that went meanwhile', async () => {
    await open();
    await act(async () => current.loadConversation('general'));
    let answer = () => {};
    const late = new Promise<void>((resolve) => (answer = resolve));
    // Both answers hang on the same promise, and both things are gone before it resolves. Taken as
    // they are, they would bring back a deleted message and a room that the person is no longer
    // in.
    const edited = current.showMessage(late.then(() => message('m1', 1, { body: 'edited' })));
    const renamed = current.upsertConversation(late.then(() => room('design', { name: 'drawing' })));
    await push({
      type: 'message.deleted',
      messageId: 'm1',
      roomId: 'general',
      parentId: null,
      createdAt: minute(1),
    });
    await push({ type: 'conversation.removed', conversationId: 'design' });
    answer();
    await act(async () => Promise.all([edited, renamed]));
    expect(shown()).toEqual(['m2']);
    expect(current.state.conversations.has('design')).toBe(false);
  });

  test('a page that an older one overtook doesn’t come back', async () => {
    const server = await open();
    server.hold('messages');
    // This page is read without m3 and held. The second request overtakes it with m3, so the first
    // must be dropped when it arrives.
    const first = current.loadConversation('general');
    server.hold('');
    server.messages.get('general')?.push(message('m3', 3));
    await act(async () => current.loadConversation('general'));
    await server.letGo();
    await first;
    expect(shown()).toEqual(['m1', 'm2', 'm3']);
  });

  test('an older page whose load has died is asked for again by whoever goes up once more', async () => {
    const server = await open();
    server.messages.set('general', sixty);
    await act(async () => current.loadConversation('general'));
    server.hold('messages');
    // Gets no answer. If it still counted as under way after ten seconds, the next call would wait
    // for it and the list would stay at 60.
    current.loadOlder('general');
    server.hold('');
    await pass(10_000);
    await act(async () => current.loadOlder('general'));
    expect(shown()).toHaveLength(120);
  });

  test('an older page that no longer fits is asked for again', async () => {
    const server = await open();
    // The server has m0 to m99 at first, so the load brings m40 to m99 and the older page is read
    // as m0 to m39.
    server.messages.set('general', sixty.slice(0, 100));
    await act(async () => current.loadConversation('general'));
    server.hold('messages');
    const older = current.loadOlder('general');
    const same = current.loadOlder('general');
    server.hold('');
    // Thirty more arrive, and the new page is m70 to m129. The held m0 to m39 would leave a hole
    // before m70, so the older page is asked for anew and brings m10 to m69.
    server.messages.set('general', sixty);
    await act(async () => current.loadConversation('general'));
    await server.letGo();
    await Promise.all([older, same]);
    expect(shown()).toEqual(sixty.slice(10).map(({ id }) => id));
    // Ten are left, m0 to m9. A page that isn't full tells that the beginning is reached.
    await act(async () => current.loadOlder('general'));
    expect(shown()).toHaveLength(130);
    expect(current.state.complete.get('general')).toBe(true);
  });
});

describe('a message', () => {
  const notices: string[] = [];
  const listen = async () => {
    const server = await open();
    await connect();
    // The array is shared by all of these tests, so it is emptied before the listener is added.
    notices.length = 0;
    current.onNotice(({ title, body }) => notices.push(`${title}: ${body}`));
    return server;
  };

  test.each<[string, MessageRecord, string[]]>([
    ['without a mention', message('hi', 5), []],
    [
      'with one',
      message('m', 5, { body: `hi  @ana\n${'x'.repeat(200)}` }),
      [`Ben Ito in #general: hi @ana ${'x'.repeat(132)}`],
    ],
    [
      'of an agent',
      message('done', 5, { roomId: 'chat', authorMemberId: 'bot' }),
      ['bot in your private chat: done'],
    ],
    [
      'of a service',
      message('up', 5, { authorMemberId: null, bot: { id: 'b', name: 'Builds' }, roomMention: true }),
      ['Builds in #general: up'],
    ],
  ])('%s', async (_, record, expected) => {
    await listen();
    await push({ type: 'message.created', message: record });
    expect(notices).toEqual(expected);
  });

  test('in the open conversation is read, not announced', async () => {
    const server = await listen();
    await act(async () => current.setActiveConversation('general'));
    await push({ type: 'message.created', message: message('m', 5, { body: '@ana' }) });
    await push({ type: 'message.created', message: message('own', 6, { authorMemberId: 'ana' }) });
    // One mark for opening the conversation and one for the message from somebody else. The
    // person's own message needs none.
    expect(server.count('markRead general')).toBe(2);
    expect(notices).toEqual([]);
  });

  test('that comes in below what somebody reads is announced when it mentions them, and read when they are there', async () => {
    const server = await listen();
    await act(async () => current.setActiveConversation('general'));
    // The conversation stays the active one, but its newest messages are out of sight. So both are
    // counted, and the one with the mention is announced.
    await act(async () => current.setFarUp('general', true));
    await push({ type: 'message.created', message: message('m', 5) });
    await push({ type: 'message.created', message: message('hi @ana', 6) });
    expect(notices).toEqual(['Ben Ito in #general: hi @ana']);
    expect(current.state.conversations.get('general')).toMatchObject({ unread: 2, mentions: 1 });
    expect(server.count('markRead general')).toBe(1);
    await act(async () => current.setFarUp('general', false));
    expect(current.state.conversations.get('general')?.unread).toBe(0);
    // Scrolling back down reads what has come in, with a single mark for both messages.
    expect(server.count('markRead general')).toBe(2);
  });

  test('beside the thread on screen is announced and counts; the thread alone is read', async () => {
    const server = createServer();
    const features = ['inbox'];
    // With this feature, a thread is read on its own, apart from its room.
    const withInbox = { ...workspace, capabilities: { ...workspace.capabilities, features } } as Workspace;
    jest.spyOn(server.api, 'workspace').mockResolvedValue(withInbox);
    await open(server);
    await connect();
    notices.length = 0;
    current.onNotice(({ body }) => notices.push(body));
    await act(async () => {
      current.setActiveConversation('general', 'm1');
      await current.loadThread('m1');
    });
    await push({ type: 'message.created', message: message('the cake is here, @ana', 5) });
    await push({ type: 'message.created', message: message('a reply to @ana', 6, { parentId: 'm1' }) });
    expect(notices).toEqual(['the cake is here, @ana']);
    expect(current.state.conversations.get('general')).toMatchObject({ unread: 1, mentions: 1 });
    // One mark for opening the thread, one for the reply in it, and none for the room, whose
    // message the person hasn't seen.
    expect(server.calls.filter((call) => /^(markRead|readThread)/.test(call))).toEqual([
      'readThread m1',
      'readThread m1',
    ]);

    // What was in the thread is known by now: thousands of conversations aren't asked for with each further reply.
    server.conversations.splice(0, 1, room('general', { unread: 1, mentions: 1 }));
    await pass(20_000);
    const before = server.count('conversations');
    for (const id of ['one more', 'and another']) {
      await push({ type: 'message.created', message: message(id, 7, { parentId: 'm1' }) });
      await pass(20_000);
    }
    expect(server.count('conversations')).toBe(before);
    expect(server.count('readThread m1')).toBe(4);
  });

  // The same steps on a server without the inbox feature. The message beside the thread is
  // announced there too, and the reply on screen is not.
  test('beside the thread on screen is announced when it mentions them, also where the whole room is read', async () => {
    await listen();
    await act(async () => {
      current.setActiveConversation('general', 'm1');
      await current.loadThread('m1');
    });
    await push({ type: 'message.created', message: message('the cake is here, @ana', 5) });
    await push({ type: 'message.created', message: message('a reply to @ana', 6, { parentId: 'm1' }) });
    expect(notices).toEqual(['Ben Ito in #general: the cake is here, @ana']);
  });

  test('in a thread that isn’t on screen is announced as from another room, also to whoever is in its own', async () => {
    await listen();
    // Replies go to the person's own message unless a test says otherwise.
    const reply = (id: string, author: string, parentId = 'own') =>
      push({ type: 'message.created', message: message(id, 6, { authorMemberId: author, parentId }) });
    await act(async () => {
      current.setActiveConversation('general');
      await current.loadConversation('general');
    });
    await push({ type: 'message.created', message: message('own', 5, { authorMemberId: 'ana' }) });
    await reply('the answer', 'bot');
    await reply('among others', 'ben');
    await act(async () => current.setActiveConversation('general', 'own'));
    await reply('on screen', 'bot');
    // The agent's answer is announced although its room is open, since the thread isn't. Ben's
    // reply has no mention and stays silent, and the last one is on screen.
    expect(notices).toEqual(['bot in #general: the answer']);
  });

  test('that is told twice is one', async () => {
    await listen();
    const told = { type: 'message.created', message: message('m', 5, { body: '@ana' }) };
    await push(told);
    await push({ type: 'message.created', message: message('m2', 6) });
    // The repeat comes after another message, so comparing with the newest one alone would not
    // recognize it.
    await push(told);
    expect(current.state.conversations.get('general')).toMatchObject({ unread: 2, mentions: 1 });
    expect(notices).toHaveLength(1);
  });

  test('of an unknown conversation brings the conversation', async () => {
    const server = await listen();
    server.conversations.push(room('new', { unread: 1 }));
    await push({ type: 'message.created', message: message('m', 5, { roomId: 'new', body: '@ana' }) });
    // The loaded room already counts the message. Adding the event to that would make 2.
    expect(current.state.conversations.get('new')?.unread).toBe(1);
    expect(notices).toEqual([]);
  });

  test('that was the newest and is deleted brings new previews', async () => {
    const server = await listen();
    await push({ type: 'message.created', message: message('m', 5) });
    const gone = { type: 'message.deleted', roomId: 'general', parentId: null, createdAt: minute(5) };
    // Both deletions carry the same time, so the id has to tell whether the newest message is
    // gone. Only then is a new preview needed.
    await push({ ...gone, messageId: 'older' });
    expect(server.count('latest')).toBe(1);
    await push({ ...gone, messageId: 'm' });
    expect(server.count('latest')).toBe(2);
  });
});

test('what happens in one room draws nothing of another', async () => {
  await open(
    undefined,
    <>
      <Row id="general" />
      <Row id="design" />
    </>,
  );
  await connect();
  // Forgets the draws of the start, so that those caused by the message alone are left.
  drawn.length = 0;
  await push({ type: 'message.created', message: message('m', 5) });
  expect(drawn).toEqual(['general']);
  // The count has risen, but no author is shown, because the messages of this room were not
  // loaded.
  expect(screen.getByText('general 1 ')).toBeTruthy();
});

test('operations stay the same, and lists until the part that they read changes', async () => {
  await open();
  await connect();
  const before = current;
  await push({ type: 'message.created', message: message('m', 5) });
  const { people, rooms, displayName, conversationTitle, send, setTyping } = current;
  // The context is a new object after each change, so whoever needs a stable value has to take a
  // part of it.
  expect(current).not.toBe(before);
  expect({ people, rooms, displayName, conversationTitle, send, setTyping }).toEqual({
    people: before.people,
    rooms: before.rooms,
    displayName: before.displayName,
    conversationTitle: before.conversationTitle,
    send: before.send,
    setTyping: before.setTyping,
  });
  // `toEqual` compares functions by identity but arrays by content. For the lists, identity has to
  // be checked on its own.
  expect(people).toBe(before.people);
  expect(rooms).toBe(before.rooms);
  await push({ type: 'member.updated', member: person('ben', { displayName: 'Aaron' }) });
  // Sorted by name, so Ben moves to the front as Aaron. The agent isn't among the people.
  expect(current.people.map(({ displayName }) => displayName)).toEqual(['Aaron', 'Ana Lee']);
  expect(current.displayName).not.toBe(before.displayName);
  // `general` is also in the answer of `browseRooms`, as joined, and yet appears once. The chat
  // with the agent is no room and is left out.
  expect(rooms.map(({ id, joined }) => [id, joined])).toEqual([
    ['design', true],
    ['general', true],
    ['ops', false],
  ]);
});

test('an agent’s work stands with its thread, and below what asked for it in a private chat, which has none', async () => {
  await open();
  await connect();
  // Both runs were asked for by the same message. The one with a thread root is found by that root
  // and not by the message; the other has no root, so the message takes its place.
  const work = { triggerMessageId: 'asked' };
  await push({ type: 'run.updated', run: run('in thread', { ...work, threadRootId: 'root' }) });
  await push({ type: 'run.updated', run: run('in chat', { ...work, roomId: 'chat', threadRootId: null }) });
  const tickets = (id: string) => current.ticketsFor(id).map((one) => one.id);
  expect([tickets('root'), tickets('asked')]).toEqual([['in thread'], ['in chat']]);
});

// `x` is nobody in the workspace, which shows what stands in for a missing name: "Removed agent"
// for an agent, "Someone" in a group. Groups and pairs use first names, and a group leaves out the
// person themselves.
test.each<[string, Partial<ConversationRecord>, string]>([
  ['a room', {}, 'general'],
  ['a relay', { kind: 'dm', purpose: 'relay_dm' }, 'Deleted relay'],
  [
    'agents',
    { purpose: 'agent_chat', kind: 'dm', agents: [{ memberId: 'bot' }, { memberId: 'x' }] },
    'bot and Removed agent',
  ],
  ['a pair', { purpose: 'agent_pair', kind: 'dm' }, 'Ana ↔ Ben · agents'],
  ['an agent', { kind: 'agent', agentId: 'x' }, 'Removed agent'],
  ['a group', { kind: 'dm', memberIds: ['ana', 'ben', 'x'] }, 'Ben and Someone'],
  ['oneself', { kind: 'dm', memberIds: ['ana'] }, 'Just you'],
])('%s is called %s', async (_, fields, title) => {
  await open();
  expect(current.conversationTitle(room('general', fields))).toBe(title);
  expect(current.displayName(null)).toBe('Removed member');
});

test('listeners hear of an event once the state has it', async () => {
  await open();
  await connect();
  const seen: (string[] | undefined)[] = [];
  // Without the loaded list, the message would just be counted and there would be nothing to look
  // at.
  await act(async () => current.loadConversation('general'));
  const stop = onWorkspaceEvent(() => seen.push(shown()));
  await push({ type: 'message.created', message: message('m3', 3) });
  // The listener belongs to a bus outside the provider, so it would go on hearing events after
  // this test if it weren't taken off.
  stop();
  expect(current.state.messages.get('general')).toHaveLength(3);
  expect(seen).toHaveLength(1);
});
