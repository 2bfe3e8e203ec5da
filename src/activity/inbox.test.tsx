/*
 * Tests the inbox context against server calls that stay open until a test answers or refuses
 * them, under fake timers. open mounts the provider with its two first loads waiting, and opened
 * answers both, so that what is open afterwards was caused by the test. News is looked up only
 * after 700 quiet milliseconds, which is why tests let that time pass before they compare the
 * names of the open calls.
 */
import { act } from '@testing-library/react-native';
import type { WorkspaceEvent } from '#/core/records/events';
import type { InboxCounts } from '#/core/records/inbox';
import { ApiError } from '#/core/server/request';
import { emitConnected, emitMarkedRead, emitWorkspaceEvent } from '#/core/workspace/buses';
import { message, room, run } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { type InboxContext, InboxProvider, useOptionalInbox } from './inbox';

/**
 * Jest lifts the mock below above the imports and lets its factory use outer variables only if
 * their names begin with "mock". The value is read when the provider first renders, so open has to
 * set it before it shows anything.
 */
let mockApi: object;
jest.mock('./api', () => ({ createInboxApi: () => mockApi }));
jest.mock('#/work/todos', () => ({
  useTodosValue: (read: (todos: object) => unknown) => read({ list: [] }),
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const counts = (all: number): InboxCounts => ({ all, me: 0, threads: 0, saved: 0, agents: 0 });
const refusal = new ApiError('No.', 403);

let current: InboxContext | null;
/**
 * Keeps the context of the latest render. Each one is a snapshot, so tests call inbox() again
 * after a step instead of holding on to one.
 */
function Reader() {
  current = useOptionalInbox();
  return null;
}

async function open(features = ['inbox']) {
  const calls = createCalls();
  mockApi = calls.api('counts', 'savedIds', 'read', 'unread', 'save', 'updateSaved', 'unsave', 'follow');
  const known = {
    findMessage: () => message('m1', 1),
    leaveUnread: jest.fn(),
    refreshConversations: jest.fn(),
  };
  const place = createPlace(features, known);
  place.show(
    <InboxProvider>
      <Reader />
    </InboxProvider>,
  );
  return {
    ...calls,
    place,
    known,
    now: () => current,
    inbox: () => current as InboxContext,
  };
}

async function opened(saved: string[] = []) {
  const all = await open();
  await all.answer('counts', counts(5));
  await all.answer('savedIds', saved);
  return all;
}

const push = (event: WorkspaceEvent) => act(async () => emitWorkspaceEvent(event));
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const created = (fields: object): WorkspaceEvent => ({
  type: 'message.created',
  message: message('new', 5, fields),
});
const deleted = (messageId: string): WorkspaceEvent => ({
  type: 'message.deleted',
  messageId,
  roomId: 'general',
  parentId: null,
  createdAt: '',
});

test('a burst of news is looked up once, when it is over, and one that never ends every five seconds', async () => {
  const { open: waiting, answer, inbox } = await opened();
  const talk = async (times: number) => {
    for (let time = 0; time < times; time++) {
      await push(created({}));
      await pass(600);
    }
  };
  // Gaps of 600 ms are shorter than the calm of 700 ms, so nothing is asked during the talk. Its
  // last message is then 600 ms old, and the next 100 ms complete the calm.
  await talk(3);
  expect(waiting()).toEqual([]);
  await pass(100);
  expect(waiting()).toEqual(['counts']);
  expect(inbox()).toMatchObject({ version: 1, counts: counts(5) });
  await pass(5000);
  expect(inbox().version).toBe(1);

  await answer('counts', counts(6));
  // 18 messages at 600 ms take 10,800 ms, which holds two limits of five seconds, so version goes
  // from 1 to 3. Only one call is open, since a refresh starts no second load while the first is
  // unanswered.
  await talk(18);
  expect(inbox().version).toBe(3);
  expect(waiting()).toEqual(['counts']);
});

// The person is ana: her own message is no news to her, but her reply in a thread is. For a
// finished run, requestedBy decides whether it concerns her.
test.each<[string, boolean, WorkspaceEvent]>([
  ['a message of somebody else', true, created({})],
  ["one's own", false, created({ authorMemberId: 'ana' })],
  ["one's own reply", true, created({ authorMemberId: 'ana', parentId: 'root' })],
  ['a note of the system', false, created({ kind: 'system' })],
  [
    "an agent's answer",
    true,
    { type: 'run.updated', run: run('r', { status: 'succeeded', requestedBy: 'ana' }) },
  ],
  [
    'an answer to others',
    false,
    { type: 'run.updated', run: run('r', { status: 'succeeded', requestedBy: 'ben' }) },
  ],
  ['what another phone has read', true, { type: 'conversation.updated', conversation: room('general') }],
  ['somebody who types', false, { type: 'scheduled.changed' }],
])('%s is news: %s', async (_, isNews, event) => {
  const { open: waiting } = await opened();
  await push(event);
  await pass(700);
  expect(waiting()).toEqual(isNews ? ['counts'] : []);
});

test('what no event could tell of is looked up when the connection is there again', async () => {
  const { open: waiting } = await opened();
  await act(async () => emitConnected());
  expect(waiting()).toEqual(['counts', 'savedIds']);
});

test('what was read no longer counts, though no event tells of that and the counts were on their way', async () => {
  const { answer, open: waiting } = await opened();
  const read = () => act(async () => emitMarkedRead());
  // The first mark sets a flag and starts the 700 ms. The next two find the flag set and don't put
  // the lookup off.
  for (let mark = 0; mark < 3; mark++) {
    await read();
    await pass(200);
  }
  await pass(700);
  expect(waiting()).toEqual(['counts']);
  await answer('counts', counts(0));

  await act(async () => emitConnected());
  await answer('savedIds', []);
  // The known total is 0, so this mark asks for nothing, but it is remembered. When the load from
  // the reconnection brings 1, that answer may be older than the reading, and another lookup
  // follows.
  await read();
  await pass(5000);
  expect(waiting()).toEqual(['counts']);
  await answer('counts', counts(1));
  await pass(700);
  expect(waiting()).toEqual(['counts']);
  await answer('counts', counts(0));
  await read();
  await pass(5000);
  expect(waiting()).toEqual([]);
});

test('other unread counters are news, and what is known at the start is none', async () => {
  const { place, open: waiting } = await opened();
  const show = (unread: number, topic = '') =>
    place.change({
      state: { ...place.state(), conversations: mapById([room('general', { unread, topic })]) },
    });
  await show(3);
  await pass(700);
  expect(waiting()).toEqual(['counts']);
  await show(3, 'New topic');
  await pass(700);
  expect(waiting()).toEqual(['counts']);
});

test('what was read stays read when older counts come late', async () => {
  const { answer, inbox, known } = await opened();
  inbox().refresh();
  await pass(700);
  // Not awaited, as it settles only with the answer given below. That answer raises version from 1
  // to 2, and the older load that ends after it must not put 5 back.
  act(() => void inbox().markRead(['m1']));
  await answer('read', counts(4));
  await answer('counts', counts(5));
  expect(inbox()).toMatchObject({ counts: counts(4), version: 2, badge: 4 });
  expect(known.refreshConversations).toHaveBeenCalledTimes(1);
  await act(() => inbox().markRead([]));
  expect(inbox().version).toBe(2);
});

test('a conversation on screen stays unread once something in it was marked so', async () => {
  const { answer, refuse, inbox, known } = await opened();
  // The expectation is attached before the refusal, so that the rejection has a handler when it
  // comes.
  const refused = expect(inbox().markUnread('m1')).rejects.toBe(refusal);
  await refuse('unread', refusal);
  await refused;
  expect(known.leaveUnread).not.toHaveBeenCalled();
  act(() => void inbox().markUnread('m1'));
  await answer('unread', counts(6));
  expect(known.leaveUnread).toHaveBeenCalledWith(message('m1', 1));
});

test('a message counts as saved at once, until that is refused or the message is deleted', async () => {
  const { answer, refuse, inbox } = await opened(['old']);
  const saved = () => [...inbox().savedIds].sort();
  const refused: Promise<void>[] = [];
  await act(async () => {
    for (const id of ['a', 'old']) refused.push(expect(inbox().save(id)).rejects.toBe(refusal));
    inbox().save('b');
  });
  expect(saved()).toEqual(['a', 'b', 'old']);
  // Calls are settled oldest first, so the two refusals hit a and old. The first is taken back,
  // but old was saved before the attempt and stays.
  await refuse('save', refusal);
  await refuse('save', refusal);
  await Promise.all(refused);
  expect(saved()).toEqual(['b', 'old']);

  await push(deleted('b'));
  // save marks its message before the call and not after it, so this late success doesn't bring
  // the deleted b back.
  await answer('save', undefined);
  expect(saved()).toEqual(['old']);
  act(() => void inbox().updateSaved('old', { done: true }));
  await answer('updateSaved', { message: message('old', 1), where: '', savedAt: '', doneAt: 'now' });
  expect(saved()).toEqual([]);
});

test('what was saved before the saved ones are known stays, however late they come', async () => {
  const { answer, inbox } = await open();
  act(() => void inbox().save('a'));
  act(() => void inbox().unsave('b'));
  await answer('save', undefined);
  await answer('unsave', undefined);
  // The server still lists b and c. The earlier save and unsave are applied on top, which adds a
  // and leaves b out.
  await answer('savedIds', ['b', 'c']);
  expect([...inbox().savedIds].sort()).toEqual(['a', 'c']);
});

test('a server without an inbox is asked for nothing, until it has one', async () => {
  const { place, now, open: waiting } = await open([]);
  await push(created({}));
  await pass(700);
  expect([now(), waiting()]).toEqual([null, []]);
  // The provider stays mounted. Once the feature appears, both loads start at once, and counts is
  // null until the first answer.
  await place.change({ capabilities: { features: ['inbox'] } as never });
  expect(now()).toMatchObject({ counts: null, badge: 0 });
  expect(waiting()).toEqual(['counts', 'savedIds']);
});
