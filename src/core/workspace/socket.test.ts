import { ACCEPTED_EVENTS, emitWorkspaceEvent, onAcceptedEvent, onAppEvent, onWorkspaceEvent } from './buses';
import { FakeSocket } from './fakeSocket';
import { connectEvents } from './socket';

beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.install();
});
afterEach(() => jest.useRealTimers());

function connect(server = 'https://atlas.example:8443') {
  const states: string[] = [];
  const events: string[] = [];
  const connection = connectEvents(
    server,
    'secret',
    'w1',
    (event) => events.push(event.type),
    (state, seconds) => states.push(seconds === undefined ? state : `${state} ${seconds}`),
  );
  return { connection, states, events };
}

test.each([
  ['https://atlas.example:8443', 'wss://atlas.example:8443/api/ws'],
  ['http://localhost:4100', 'ws://localhost:4100/api/ws'],
])('%s', (server, address) => {
  connect(server);
  expect(FakeSocket.last.url).toBe(address);
});

test('it says who it is, and on "ready" what it takes', () => {
  const { states } = connect();
  const socket = FakeSocket.last;
  expect(socket.sent).toEqual([]);
  socket.open();
  expect(socket.sent).toEqual([
    { type: 'auth', token: 'secret', workspaceId: 'w1', features: ['apps', 'run-leases'] },
  ]);
  socket.receive({ type: 'ready' });
  expect(socket.sent[1]).toEqual({ type: 'accept', events: ACCEPTED_EVENTS });
  expect(states).toEqual(['connecting', 'online']);
});

test('it waits longer and longer, and from the start again only after "ready"', () => {
  const { states } = connect();
  for (const seconds of [1, 2, 4, 8, 16, 30, 30]) {
    FakeSocket.last.open();
    FakeSocket.last.lose();
    expect(states.at(-1)).toBe(`offline ${seconds}`);
    const before = FakeSocket.count;
    jest.advanceTimersByTime(seconds * 1000 - 1);
    expect(FakeSocket.count).toBe(before);
    jest.advanceTimersByTime(1);
    expect(FakeSocket.count).toBe(before + 1);
  }
  FakeSocket.last.open();
  FakeSocket.last.receive({ type: 'ready' });
  FakeSocket.last.lose();
  expect(states.at(-1)).toBe('offline 1');
});

test('retrying replaces a socket that is still connecting, and leaves an open one alone', () => {
  const { connection, states } = connect();
  const first = FakeSocket.last;
  connection.retryNow();
  const second = FakeSocket.last;
  expect(second).not.toBe(first);
  // On a phone a socket may open although it was closed.
  first.open();
  expect(first).toMatchObject({ readyState: 3, sent: [] });
  first.lose();
  second.open();
  connection.retryNow();
  expect(FakeSocket.last).toBe(second);
  expect(states).toEqual(['connecting', 'connecting']);

  second.lose();
  connection.retryNow();
  jest.advanceTimersByTime(10_000);
  expect(FakeSocket.count).toBe(3);
});

test('a connection that dies before "ready" is given up, one that is ready may be silent', () => {
  const { states } = connect();
  FakeSocket.last.open();
  jest.advanceTimersByTime(21_000);
  expect(states).toEqual(['connecting', 'offline 1']);
  jest.advanceTimersByTime(1000);
  FakeSocket.last.open();
  FakeSocket.last.receive({ type: 'ready' });
  jest.advanceTimersByTime(600_000);
  expect(states).toEqual(['connecting', 'offline 1', 'connecting', 'online']);
});

test('a pause says nothing and lasts until the next try, a stop is final', () => {
  const { connection, states } = connect();
  FakeSocket.last.open();
  FakeSocket.last.receive({ type: 'ready' });
  connection.pause();
  FakeSocket.last.lose();
  jest.runAllTimers();
  expect(states).toEqual(['connecting', 'online']);
  connection.retryNow();
  FakeSocket.last.lose();
  connection.stop();
  connection.retryNow();
  jest.runAllTimers();
  expect(states).toEqual(['connecting', 'online', 'connecting', 'offline 1']);
  expect(FakeSocket.count).toBe(2);
});

test('each frame takes its own road, and what is no frame takes none', () => {
  const { events, connection } = connect();
  const accepted = jest.fn();
  const apps = jest.fn();
  const stops = [onAcceptedEvent(accepted), onAppEvent(apps)];
  connection.setTyping('general', null, true);
  const socket = FakeSocket.last;
  socket.open();
  socket.receive({ type: 'app.changed', appId: 'a' });
  socket.receive({ type: 'conversation.typing', roomId: 'general' });
  socket.receiveText('<html>');
  socket.receive({ type: 7 });
  socket.receive({ type: 'message.created' });
  socket.receive({ type: 'message.created', message: { id: 'm', roomId: 'general', body: null } });
  socket.receive({ type: 'block.answer' });
  socket.receive({ type: 'something.newer' });
  connection.setTyping('general', null, true);
  expect(apps).toHaveBeenCalledTimes(1);
  expect(accepted.mock.calls).toEqual([[{ type: 'conversation.typing', roomId: 'general', parentId: null }]]);
  expect(events).toEqual(['block.answer', 'something.newer']);
  expect(socket.sent.slice(1)).toEqual([{ type: 'typing', roomId: 'general', parentId: null, typing: true }]);
  for (const stop of stops) stop();
});

test('a failing listener keeps nothing from the next', () => {
  const next = jest.fn();
  const stops = [
    onWorkspaceEvent(() => {
      throw new Error('broken');
    }),
    onWorkspaceEvent(next),
  ];
  emitWorkspaceEvent({ type: 'usage.changed' });
  for (const stop of stops) stop();
  emitWorkspaceEvent({ type: 'usage.changed' });
  expect(next).toHaveBeenCalledTimes(1);
});
