import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import { agent, message, minute, person, room, run, workspace } from './fixtures';
import { mapById, mapOf } from './recordMap';
import { reduce } from './reducer';
import { findMessage, initialState, type WorkspaceAction, type WorkspaceState } from './state';

const start = (parts: Partial<WorkspaceState> = {}): WorkspaceState => ({
  ...initialState(workspace, person('ana')),
  conversations: mapById([room('general'), room('design')]),
  ...parts,
});

const general = (...messages: MessageRecord[]) => mapOf([['general', messages]]);

const event = (pushed: WorkspaceEvent, focused = true): WorkspaceAction => ({
  type: 'event',
  event: pushed,
  meId: 'ana',
  meHandle: 'ana',
  focused,
});
const created = (record: MessageRecord, focused?: boolean) =>
  event({ type: 'message.created', message: record }, focused);
const updated = (record: MessageRecord) => event({ type: 'message.updated', message: record });
const deleted = ({ id, roomId, parentId, authorMemberId, createdAt }: MessageRecord) =>
  event({ type: 'message.deleted', messageId: id, roomId, parentId, authorMemberId, createdAt });
const change = (fields: Partial<ConversationRecord> & { id: string }) => {
  const { unread, mentions, notify, ...record } = room(fields.id, fields);
  return event({ type: 'conversation.updated', conversation: record });
};

const apply = (state: WorkspaceState, ...actions: WorkspaceAction[]) => actions.reduce(reduce, state);
const ids = (list: MessageRecord[] | undefined) => list?.map(({ id }) => id).join(' ');
const inGeneral = (state: WorkspaceState) => ids(state.messages.get('general'));
const counters = (state: WorkspaceState) => {
  const { unread, mentions } = state.conversations.get('general') ?? {};
  return [unread, mentions];
};

const page = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => message(`m${from + index}`, from + index));

describe('messages enter a loaded list once and by their time', () => {
  const loaded = () => start({ messages: general(message('m2', 2), message('m4', 4)) });
  test.each<[string, WorkspaceAction[], string]>([
    ['a new one', [created(message('m5', 5))], 'm2 m4 m5'],
    ['one that was overtaken', [created(message('m5', 5)), created(message('m3', 3))], 'm2 m3 m4 m5'],
    [
      'the own one and its echo',
      [{ type: 'message', message: message('m5', 5) }, created(message('m5', 5))],
      'm2 m4 m5',
    ],
    ['a change to one that was missed', [updated(message('m3', 3))], 'm2 m3 m4'],
    ['a change to one of a page to come', [updated(message('m1', 1))], 'm2 m4'],
    ['a root of a page to come', [{ type: 'thread-loaded', root: message('m1', 1), replies: [] }], 'm2 m4'],
    ['a missed root', [{ type: 'thread-loaded', root: message('m3', 3), replies: [] }], 'm2 m3 m4'],
    ['one of another room', [created(message('m5', 5, { roomId: 'design' }))], 'm2 m4'],
    ['a deleted one without replies', [updated(message('m3', 3, { deleted: true }))], 'm2 m4'],
  ])('%s', (_, actions, expected) => {
    expect(inGeneral(apply(loaded(), ...actions))).toBe(expected);
  });

  test('a list that reaches back to the beginning takes older ones in', () => {
    const state = { ...loaded(), complete: mapOf([['general', true]]) };
    expect(inGeneral(apply(state, updated(message('m1', 1))))).toBe('m1 m2 m4');
  });

  test('a list that is not loaded stays so', () => {
    expect(apply(start(), created(message('m1', 1))).messages.size).toBe(0);
  });
});

describe('pages', () => {
  test.each([
    [60, false],
    [59, true],
  ])('%i messages: complete is %s', (length, complete) => {
    const action: WorkspaceAction = {
      type: 'conversation-loaded',
      id: 'general',
      messages: page(1, length),
      runs: [],
    };
    expect(apply(start(), action).complete.get('general')).toBe(complete);
  });

  test('an empty older page ends the history and keeps the list', () => {
    const state = apply(start({ messages: general(...page(3, 5)) }), {
      type: 'older-loaded',
      id: 'general',
      messages: [],
    });
    expect([inGeneral(state), state.complete.get('general')]).toEqual(['m3 m4 m5', true]);
  });

  test('a page that was loading undoes nothing', () => {
    const since = [
      created(message('m4', 4)),
      updated(message('m2', 2, { body: 'edited' })),
      deleted(message('m3', 3)),
      created(message('r1', 5, { parentId: 'm1' })),
      event({ type: 'pin.changed', roomId: 'general', messageId: 'm1', pinned: true }),
      event({ type: 'run.updated', run: run('x', { status: 'succeeded' }) }),
    ];
    const state = apply(start(), {
      type: 'conversation-loaded',
      id: 'general',
      messages: page(1, 3),
      runs: [run('x')],
      since,
    });
    expect(state.messages.get('general')).toEqual([
      message('m1', 1, { pinned: true, replyCount: 1, lastReplyAt: minute(5), replyAuthorIds: ['ben'] }),
      message('m2', 2, { body: 'edited' }),
      message('m4', 4),
    ]);
    expect(state.runs.get('x')?.status).toBe('succeeded');
  });

  test('an older page takes in what changed its messages, and no newer message', () => {
    const state = apply(start({ messages: general(message('m9', 9)) }), {
      type: 'older-loaded',
      id: 'general',
      messages: page(1, 3),
      since: [created(message('m10', 10)), deleted(message('m2', 2))],
    });
    expect(inGeneral(state)).toBe('m1 m3 m9');
  });

  test('a workspace that was loading brings back neither what was left nor what was read', () => {
    const state = apply(start(), {
      type: 'loaded',
      workspace,
      members: [],
      gateways: [],
      conversations: [room('general', { unread: 3 }), room('design')],
      since: [
        { type: 'read', id: 'general' },
        event({ type: 'conversation.removed', conversationId: 'design' }),
        { type: 'conversation', conversation: room('new') },
      ],
    });
    expect([...state.conversations.keys()]).toEqual(['general', 'new']);
    expect(counters(state)).toEqual([0, 0]);
  });
});

test('what an answer only repeats stays the same value, and is drawn by nobody again', () => {
  const answers = (...people: string[]): WorkspaceAction[] => [
    {
      type: 'loaded',
      workspace: { ...workspace },
      members: people.map((name) => person(name)),
      gateways: [],
      conversations: [room('general'), room('design')],
    },
    { type: 'conversation-loaded', id: 'general', messages: page(1, 3), runs: [run('x')] },
    { type: 'thread-loaded', root: message('m2', 2), replies: [message('r1', 4, { parentId: 'm2' })] },
  ];
  const state = apply(start(), ...answers('ana', 'ben'));
  const differing = (next: WorkspaceState) =>
    (Object.keys(state) as (keyof WorkspaceState)[]).filter((part) => next[part] !== state[part]);
  expect(differing(apply(state, ...answers('ana', 'ben')))).toEqual([]);

  const joined = apply(state, ...answers('ana', 'cleo', 'ben'));
  expect(differing(joined)).toEqual(['members']);
  expect(joined.members.get('ben')).toBe(state.members.get('ben'));
});

describe('threads', () => {
  test('a root older than the loaded messages stands beside its replies and follows events', () => {
    const root = message('m1', 1, { replyCount: 1, lastReplyAt: minute(2) });
    const state = apply(
      start({ messages: general(message('m9', 9)) }),
      { type: 'thread-loaded', root, replies: [message('r1', 2, { parentId: 'm1' })] },
      created(message('r2', 10, { parentId: 'm1' })),
      updated({ ...root, body: 'edited', replyCount: 2, lastReplyAt: minute(10) }),
    );
    expect(findMessage(state, 'm1')).toMatchObject({ body: 'edited', replyCount: 2 });
    expect(ids(state.replies.get('m1'))).toBe('r1 r2');
    expect(findMessage(apply(state, deleted(root)), 'm1')).toBeUndefined();
  });

  test.each([
    ['c', ['c', 'b', 'd']],
    ['e', ['e', 'b', 'c']],
    [undefined, ['b', 'c', 'd']],
  ])('a reply by %s', (authorMemberId, replyAuthorIds) => {
    const root = message('m1', 1, { replyCount: 3, replyAuthorIds: ['b', 'c', 'd'] });
    const reply = message('r1', 2, { parentId: 'm1', authorMemberId });
    const state = apply(
      start({ messages: general(root) }),
      { type: 'message', message: reply },
      created(reply),
    );
    expect(findMessage(state, 'm1')).toMatchObject({ replyCount: 4, lastReplyAt: minute(2), replyAuthorIds });
  });
});

describe('unread messages', () => {
  test.each<[string, MessageRecord, Partial<WorkspaceState>, boolean, number[]]>([
    ['somebody else wrote', message('a', 5), {}, true, [1, 0]],
    ['the person wrote', message('a', 5, { authorMemberId: 'ana' }), {}, true, [0, 0]],
    ['on screen', message('a', 5), { activeConversationId: 'general' }, true, [0, 0]],
    ['on screen, in the background', message('a', 5), { activeConversationId: 'general' }, false, [1, 0]],
    ['already there', message('a', 5), { messages: general(message('a', 5)) }, true, [0, 0]],
    ['a mention', message('a', 5, { body: 'hi @Ana' }), {}, true, [1, 1]],
    ['a mention of everyone', message('a', 5, { roomMention: true }), {}, true, [1, 1]],
    ['a system message', message('a', 5, { kind: 'system' }), {}, true, [0, 0]],
  ])('%s', (_, record, parts, focused, expected) => {
    expect(counters(apply(start(parts), created(record, focused)))).toEqual(expected);
  });

  test.each<[string, Partial<ConversationRecord>, MessageRecord, number[]]>([
    ['an unread one', { unread: 2, mentions: 1 }, message('a', 5), [1, 1]],
    ['an unread mention', { unread: 2, mentions: 1 }, message('a', 5, { body: '@ana' }), [1, 0]],
    ['one that was read', { unread: 2, mentions: 1, lastReadAt: minute(6) }, message('a', 5), [2, 1]],
    ['with nothing unread', { unread: 0, mentions: 0 }, message('a', 5, { body: '@ana' }), [0, 0]],
    ['the own one', { unread: 2, mentions: 1 }, message('a', 5, { authorMemberId: 'ana' }), [2, 1]],
  ])('deleting %s', (_, fields, record, expected) => {
    const state = start({ conversations: mapById([room('general', fields)]), messages: general(record) });
    expect(counters(apply(state, deleted(record)))).toEqual(expected);
  });

  test('reading moves the read position only when there was something to read', () => {
    const read = (unread: number) =>
      apply(start({ conversations: mapById([room('general', { unread, lastReadAt: null })]) }), {
        type: 'read',
        id: 'general',
      }).conversations.get('general');
    expect(read(0)?.lastReadAt).toBeNull();
    expect(read(2)).toMatchObject({ unread: 0, lastReadAt: expect.stringMatching(/T.*\.\d{3}Z$/) });
  });
});

describe('conversations', () => {
  const busy = () =>
    start({
      activeConversationId: 'general',
      messages: general(message('m1', 1)),
      replies: mapOf([['m1', [message('r1', 2, { parentId: 'm1' })]]]),
      runs: mapById([run('x'), run('y', { roomId: 'design' })]),
      approvals: [{ run: run('x'), where: '', text: '' }],
    });

  test.each<[string, WorkspaceAction]>([
    ['left', change({ id: 'general', memberIds: ['ben'] })],
    ['deleted', event({ type: 'conversation.removed', conversationId: 'general' })],
  ])('one that is %s takes everything with it', (_, action) => {
    const state = apply(busy(), action);
    expect([...state.conversations.keys()]).toEqual(['design']);
    expect([state.messages.size, state.replies.size, state.approvals.length]).toEqual([0, 0, 0]);
    expect([...state.runs.keys()]).toEqual(['y']);
    expect(state.activeConversationId).toBeNull();
  });

  const archived = room('general', { archivedAt: minute(5) });
  test.each<[string, WorkspaceAction]>([
    ['the person', { type: 'conversation', conversation: archived }],
    ['somebody else', change(archived)],
    [
      'somebody while the phone was offline',
      {
        type: 'loaded',
        workspace,
        members: [],
        gateways: [],
        conversations: [room('design')],
        archived: [archived],
      },
    ],
  ])('one that %s archived stays readable until it is restored, left or deleted', (_, action) => {
    const state = apply(busy(), action);
    expect(state.conversations.has('general')).toBe(false);
    expect(state.archived.get('general')?.archivedAt).toBe(minute(5));
    expect([inGeneral(state), state.activeConversationId]).toEqual(['m1', 'general']);

    const restored = apply(state, change({ id: 'general' }));
    expect([restored.archived.size, inGeneral(restored)]).toEqual([0, 'm1']);
    expect(restored.conversations.get('general')?.archivedAt).toBeNull();
    expect(
      apply(state, event({ type: 'conversation.removed', conversationId: 'general' })).archived.size,
    ).toBe(0);
    expect(apply(state, change({ ...archived, memberIds: ['ben'] })).archived.size).toBe(0);
  });

  test('an update keeps what is the person’s own', () => {
    const state = start({ conversations: mapById([room('general', { unread: 3, notify: 'all' })]) });
    const next = apply(state, change({ id: 'general', topic: 'New', observerIds: ['ana'] }));
    expect(next.conversations.get('general')).toMatchObject({
      unread: 3,
      notify: 'all',
      topic: 'New',
      canPost: false,
    });
  });

  test('a pin that goes is loaded afresh and never counts below zero', () => {
    const state = start({
      pins: mapOf([['general', []]]),
      messages: general(message('m1', 1, { pinned: true })),
    });
    const next = apply(
      state,
      event({ type: 'pin.changed', roomId: 'general', messageId: 'm1', pinned: false }),
    );
    expect(next.conversations.get('general')?.pinCount).toBe(0);
    expect([next.pins.has('general'), findMessage(next, 'm1')?.pinned]).toEqual([false, false]);
  });
});

test('the newest message of a conversation is its preview, also a reply', () => {
  const clip = { kind: 'audio_clip', durationMs: 900 } as const;
  const attachment = { id: 'f', name: 'f', url: '', size: 1, contentType: 'audio/mp4' };
  const state = apply(
    start(),
    created(
      message('r1', 5, {
        parentId: 'm1',
        body: 'x'.repeat(300),
        attachments: [attachment, { ...attachment, clip }],
      }),
    ),
    created(message('late', 4)),
  );
  expect(state.latest.get('general')).toMatchObject({
    messageId: 'r1',
    body: 'x'.repeat(200),
    files: 2,
    clip,
  });
  const edited = message('r1', 5, { parentId: 'm1', body: 'Better' });
  const next = apply(state, event({ type: 'message.updated', message: edited }));
  expect(next.latest.get('general')?.body).toBe('Better');
});

test('the cache fills in only what the server has not said', () => {
  const snapshot = { workspace, members: [], conversations: [room('old')], gateways: [] };
  const cached = mapOf([
    ['general', [message('cached', 1)]],
    ['design', [message('cached', 1)]],
  ]);
  const state = start({ messages: general(message('m1', 1)) });
  const hydrated = apply(state, { type: 'hydrate', snapshot, messages: cached });
  expect([inGeneral(hydrated), ids(hydrated.messages.get('design'))]).toEqual(['m1', 'cached']);
  const ready = { ...state, ready: true };
  expect(apply(ready, { type: 'hydrate', snapshot, messages: cached })).toBe(ready);
});

test('a computer that goes leaves its agents without one, and others alone', () => {
  const other = agent('other', { gatewayId: 'g2' });
  const state = apply(
    start({ members: mapById([agent('bot', { gatewayId: 'g1' }), other]) }),
    event({ type: 'gateway.removed', gatewayId: 'g1' }),
  );
  expect(state.members.get('bot')?.agent?.gatewayId).toBeNull();
  expect(state.members.get('other')).toBe(other);
});
