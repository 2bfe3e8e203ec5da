/*
 * Renders the host hook in a tiny screen over a made-up workspace and a stubbed `fetch`, and
 * checks the commands, context, polls and refusals it hands to a composer. `open` mounts the
 * screen and returns functions that read the latest host, so a test sees what a later `change` has
 * rendered. The stub logs each URL in the shared `asked` and names its custom command after the
 * token it was called with, which tells one person's catalog from another's.
 */
import { act } from '@testing-library/react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent, person, room, run } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { createPlace } from '#/core/workspace/testing';
import type { SlashHost } from '../types';
import { useSlashHost } from './slashHost';

// Bare stubs are enough for navigation, account and to-dos, because no test here gets as far as
// carrying out a command.
jest.mock('expo-router', () => ({ router: {} }));
jest.mock('#/account/changeMe', () => ({ useChangeMe: () => async () => {} }));
jest.mock('#/work/todos', () => ({ useTodoStore: () => ({ current: () => ({}) }) }));

/**
 * A hook runs only inside a component, so this one calls it on each render and passes the result
 * out through `tell`.
 */
function Screen({
  tell,
  ...options
}: Parameters<typeof useSlashHost>[0] & { tell: (host?: SlashHost) => void }) {
  tell(useSlashHost(options));
  return null;
}

const asked: string[] = [];
beforeEach(() => {
  // Emptied in place, because the stubbed `fetch` and the tests share this one array.
  asked.length = 0;
  jest.useFakeTimers();
  globalThis.fetch = jest.fn(async (url: string, { headers }: { headers: Record<string, string> }) => {
    asked.push(url);
    const custom = { id: 'c1', description: '', agentId: 'scout', requiresApproval: false };
    // The token is the person's id, so a request by "ana" yields a command called "for-ana".
    const name = `for-${headers.Authorization?.replace('Bearer ', '')}`;
    return { status: 200, text: async () => JSON.stringify({ custom: [{ ...custom, name }] }) };
  }) as unknown as typeof fetch;
});
afterEach(() => jest.useRealTimers());

interface Setting {
  conversation?: ConversationRecord;
  threadRootId?: string | null;
  who?: string;
  agents?: Member[];
}

async function open({
  conversation = room('design'),
  threadRootId = null,
  who = 'ana',
  agents = [],
}: Setting = {}) {
  const me = person(who);
  const members = mapById([me, ...agents]);
  const account = { server: 'https://atlas.example', token: who, userId: who, name: who, email: '' };
  const place = createPlace([], {
    account,
    me,
    member: (id) => (id ? members.get(id) : undefined),
    canManageAgent: () => false,
    conversationTitle: () => 'Maya',
  });
  let host: SlashHost | undefined;
  const { unmount } = place.show(
    <Screen conversation={conversation} threadRootId={threadRootId} tell={(now) => (host = now)} />,
  );
  // Lets the catalog's answer arrive and be rendered before the test reads the host.
  await act(async () => {});
  const current = () => host as SlashHost;
  return {
    host: current,
    change: place.change,
    state: place.state,
    unmount,
    // Keeps the names of custom commands. The empty array makes `flatMap` drop the others.
    added: () => current().commands.flatMap(({ name, source }) => (source === 'custom' ? name : [])),
  };
}

const hooks = { attach() {}, clip() {}, search() {}, poll() {} };

test("the workspace's commands are asked for once a minute, and are each person's own", async () => {
  const first = await open();
  expect(first.added()).toEqual(['for-ana']);
  first.unmount();
  const second = await open();
  expect(second.added()).toEqual(['for-ana']);
  expect(asked).toHaveLength(1);
  second.unmount();

  const other = await open({ who: 'ben' });
  expect(other.added()).toEqual(['for-ben']);
  other.unmount();

  // Ana's first screen asks once and her second reuses that answer, even though the first was
  // unmounted. Ben's makes it two requests. Once the minute has passed, Ana's next screen asks
  // again, which makes three.
  jest.advanceTimersByTime(60_000);
  await open();
  expect(asked).toHaveLength(3);
});

test.each([
  [
    '/nosuch',
    {
      message: "There's no /nosuch command. Type / to see them all, or start with // to send it as text.",
      sendAsText: '/nosuch',
    },
  ],
  ['/leave', { message: "/leave doesn't work here." }],
  ['//leave', { message: "That isn't a command." }],
])('in a direct message %s is refused', async (line, error) => {
  const { host } = await open({ conversation: room('maya', { kind: 'dm' }) });
  // `sendAsText` is expected to be undefined unless the row overrides it, as only the unknown
  // command does. `toEqual` treats an undefined key like a missing one, so the refusal of
  // "//leave", which has no such key, matches too.
  expect(await host().run(line, hooks)).toEqual({ kind: 'error', sendAsText: undefined, ...error });
});

test.each<[string, Setting, string, string | null]>([
  ['a room', {}, 'room', '#design'],
  ['a thread', { threadRootId: 'm1' }, 'room', 'this thread'],
  ['a direct message', { conversation: room('maya', { kind: 'dm' }) }, 'dm', 'Maya'],
  ['a group', { conversation: room('g', { kind: 'dm', memberIds: ['ana', 'ben', 'cy'] }) }, 'group', 'Maya'],
  [
    'a chat with an agent',
    { conversation: room('chat', { kind: 'agent', agentId: 'scout' }), agents: [agent('scout')] },
    'agent',
    null,
  ],
])('%s is known as such, and whether polls can be made there', async (_, setting, place, polls) => {
  // "Maya" is what the made-up `conversationTitle` answers for any conversation, so the group has
  // that title as well. A null in the last column means that the host offers no polls there.
  const { host } = await open(setting);
  expect(host().context.place).toBe(place);
  expect(host().polls?.where ?? null).toBe(polls);
});

test.each([
  ['the same, is posted', { anonymous: true }, true],
  ['one that names the voters, is not', {}, false],
])('an anonymous poll without an answer, where there is %s', async (_, choices, expected) => {
  const { host, change } = await open();
  const options = ['Lemon', 'Carrot'];
  const poll = { question: 'Cake?', options: options.map((text) => ({ text })), ...choices };
  const there = { id: 'm1', authorMemberId: 'ana', createdAt: '2027-03-10T09:00:00.000Z', poll };
  const showMessage = (posted: Promise<unknown>) => posted;
  // The poll already stands among the messages, as if an earlier try had reached the server.
  // `showMessage` just passes the promise on, so `post` settles as the posting does.
  await change({ api: { messages: async () => [there] }, showMessage } as unknown as WorkspaceContext);
  // The request itself fails, so posting can succeed only by finding the same poll among the
  // messages. The second row's poll lacks `anonymous`, differs from the draft in that setting and
  // isn't taken for it.
  jest.mocked(fetch).mockRejectedValue(new TypeError('Gone.'));
  const draft = { question: 'Cake?', multiple: false, anonymous: true, allowAdding: false, closesAt: null };
  const posted = host().polls?.post({ ...draft, options });
  const isPosted = posted?.then(
    () => true,
    () => false,
  );
  expect(await isPosted).toBe(expected);
});

test('a thread counts only what works and waits in it', async () => {
  const [whole, thread] = [await open(), await open({ threadRootId: 'm1' })];
  const runs = [
    run('r1', { roomId: 'design', threadRootId: 'm1' }),
    run('r2', { roomId: 'design', threadRootId: 'm2', status: 'approval' }),
    run('r3', { roomId: 'design', threadRootId: 'm1', status: 'succeeded' }),
    run('r4', { roomId: 'other' }),
  ];
  const request = { agentMemberId: 'scout', roomId: 'design', status: 'pending', summary: 'Deploy' };
  for (const { change, state } of [whole, thread]) {
    await change({
      state: {
        ...state(),
        runs: mapById(runs),
        approvals: runs.slice(1, 2).map((waiting) => ({ run: waiting, where: '#design', text: 'Go?' })),
        permissions: [
          { ...request, id: 'p1', runId: 'r1' },
          { ...request, id: 'p2', runId: 'gone' },
          { ...request, id: 'p3', runId: 'r1', status: 'allowed' },
        ],
      },
    });
  }
  // Running in the whole room are r1 and r2, as one that waits for approval hasn't ended; r3 has,
  // and r4 is elsewhere. Its three decisions are the approval of r2 and the requests p1 and p2.
  // The thread m1 keeps r1 and p1: r2 belongs to m2, and the run of p2 is unknown, so it can't be
  // placed in a thread. p3 is no longer pending.
  expect(whole.host().context).toMatchObject({ running: 2, decisions: 3 });
  expect(thread.host().context).toMatchObject({ running: 1, decisions: 1 });
});
