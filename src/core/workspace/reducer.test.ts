/*
 * Runs sequences of actions through `reduce` and compares the workspace state that comes out.
 * Small builders make a starting state, wrap pushed events for the person 'ana', and pair an
 * answer with what has happened since it was asked for. `apply` folds the actions from left to
 * right, so their order in a test is the order in which they arrive. Several tests go on from one
 * state more than once, which works only as long as the reducer leaves its input as it was.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Workspace } from '#/core/records/workspace';
import { agent, message, minute, person, room, run, workspace } from './fixtures';
import { previewOf } from './messages';
import { mapById, mapOf } from './recordMap';
import { reduce } from './reducer';
import { type Asked, findMessage, initialState, type WorkspaceAction, type WorkspaceState } from './state';

/**
 * `parts` comes last and replaces whole fields: a test that passes `conversations` loses the two
 * rooms given here.
 */
const start = (parts: Partial<WorkspaceState> = {}): WorkspaceState => ({
  ...initialState(workspace, person('ana')),
  conversations: mapById([room('general'), room('design')]),
  ...parts,
});

const general = (...messages: MessageRecord[]) => mapOf([['general', messages]]);

/**
 * The action itself says who the person is, by id and by handle. The app counts as being in the
 * foreground unless a test says otherwise.
 */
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
/**
 * A deletion carries no text. Whether the message was a mention can therefore be told only from
 * what the state still holds of it.
 */
const deleted = ({ id, roomId, parentId, authorMemberId, createdAt }: MessageRecord) =>
  event({ type: 'message.deleted', messageId: id, roomId, parentId, authorMemberId, createdAt });
/**
 * The person's own fields are taken out of the record, as an event for everybody doesn't have
 * them. The `id` is required because `room` builds the rest of the record around it.
 */
const change = (fields: Partial<ConversationRecord> & { id: string }) => {
  const { unread, mentions, notify, ...record } = room(fields.id, fields);
  return event({ type: 'conversation.updated', conversation: record });
};

/** What was asked for in that state, with what has happened since. */
const asked = (before: WorkspaceState, ...since: WorkspaceAction[]): Asked => ({
  at: 0,
  before,
  since,
  followed: true,
});

const apply = (state: WorkspaceState, ...actions: WorkspaceAction[]) => actions.reduce(reduce, state);
/**
 * A list that isn't loaded gives undefined and an empty one an empty string, so the two can't be
 * mistaken for each other.
 */
const ids = (list: MessageRecord[] | undefined) => list?.map(({ id }) => id).join(' ');
const inGeneral = (state: WorkspaceState) => ids(state.messages.get('general'));
/**
 * A conversation that is gone gives two undefined values, not zeros, and can't pass for one that
 * was read.
 */
const counters = (state: WorkspaceState) => {
  const { unread, mentions } = state.conversations.get('general') ?? {};
  return [unread, mentions];
};

/**
 * Both ends are included: `page(1, 3)` gives m1, m2 and m3, each at the minute of its number.
 */
const page = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => message(`m${from + index}`, from + index));

test('whoever leaves the team keeps their name on what they wrote', () => {
  const loaded = start({
    members: mapById([person('ana'), person('ben', { displayName: 'Ben Okafor' })]),
    messages: general(message('a', 1), message('b', 2, { authorMemberId: 'ana' })),
    replies: mapOf([['a', [message('c', 3, { parentId: 'a' })]]]),
  });
  const { messages, replies } = apply(loaded, event({ type: 'member.removed', memberId: 'ben' }));
  const names = [messages.get('general'), replies.get('a')].map((list) =>
    list?.map(({ formerAuthor }) => formerAuthor?.displayName),
  );
  // The undefined belongs to the message that Ana wrote. Only what Ben wrote gets a former author,
  // in the room's list and among the replies alike.
  expect(names).toEqual([['Ben Okafor', undefined], ['Ben Okafor']]);
});

describe('messages enter a loaded list once and by their time', () => {
  // The rows below need the gap at minute 3 and the missing minute 1. What falls between two
  // loaded messages goes in at its place; a change to something before m2 is left out, as the page
  // that holds it is still to come.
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
    // Now no older page is to come, so the change to m1 that was left out above goes in at the
    // front.
    const state = { ...loaded(), complete: mapOf([['general', true]]) };
    expect(inGeneral(apply(state, updated(message('m1', 1))))).toBe('m1 m2 m4');
  });

  test('an agent chat takes in new ones only: others were changed in an earlier conversation', () => {
    const conversations = mapById([room('general', { kind: 'agent' })]);
    const state = { ...loaded(), complete: mapOf([['general', true]]), conversations };
    // This one arrives by the same action as a message that was just sent, but has been edited.
    // Neither it nor the change to m1 may enter, although the list is complete; only the created
    // m5 does.
    const edited = message('m3', 3, { editedAt: minute(9) });
    const actions = [updated(message('m1', 1)), { type: 'message', message: edited } as const];
    expect(inGeneral(apply(state, ...actions, created(message('m5', 5))))).toBe('m2 m4 m5');
  });

  test('a list that is not loaded stays so', () => {
    // A list made of this one message would look like a loaded one, although older messages may be
    // missing from it.
    expect(apply(start(), created(message('m1', 1))).messages.size).toBe(0);
  });
});

describe('pages', () => {
  // Builds the newest page of the general room, asked for in a fresh starting state. A test in
  // which events overtake the page has to apply them and also pass them as `since`. With
  // `followed` false the page still fills the list, but new messages stay out of it afterwards.
  const loaded = (
    messages: MessageRecord[],
    since: WorkspaceAction[] = [],
    followed = true,
  ): WorkspaceAction => ({
    type: 'conversation-loaded',
    id: 'general',
    messages,
    whole: false,
    runs: [],
    asked: { ...asked(start(), ...since), followed },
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
    // Each of these overtakes the page and must survive its arrival: m4 isn't on it, m2 has its
    // old text there, m3 still exists there, and m1 lacks both the reply and the pin.
    const since = [
      created(message('m4', 4)),
      updated(message('m2', 2, { body: 'edited' })),
      deleted(message('m3', 3)),
      created(message('r1', 5, { parentId: 'm1' })),
      event({ type: 'pin.changed', roomId: 'general', messageId: 'm1', pinned: true }),
    ];
    // The room's list isn't loaded when the events come, so they find no message there to change.
    // The page brings the old records, and `since` what has to be laid over them.
    const state = apply(start(), ...since, loaded(page(1, 3), since));
    expect(state.messages.get('general')).toEqual([
      message('m1', 1, { pinned: true, replyCount: 1, lastReplyAt: minute(5), replyAuthorIds: ['ben'] }),
      message('m2', 2, { body: 'edited' }),
      message('m4', 4),
    ]);
  });

  test('an older page takes in what changed its messages, and no newer message', () => {
    const before = start({ messages: general(message('m9', 9)) });
    // While minutes 1 to 3 are loading, m10 goes straight to the end of the list and must not
    // enter again with the older page. The deletion of m2 has to take effect on that page.
    const since = [created(message('m10', 10)), deleted(message('m2', 2))];
    const state = apply(before, ...since, {
      type: 'older-loaded',
      id: 'general',
      messages: page(1, 3),
      asked: asked(before, ...since),
    });
    expect(inGeneral(state)).toBe('m1 m3 m9 m10');
  });

  test.each<[string, WorkspaceAction[], string]>([
    ['that may lack newer ones takes no new one, which would hide that', [], 'm1 m2'],
    [
      'shows what the person sent all the same',
      [{ type: 'message', message: message('own', 9) }],
      'm1 m2 own',
    ],
    ['is filled again by a page that was followed', [loaded(page(1, 4))], 'm1 m2 m3 m4 late'],
    ['stays so after a page that nobody followed', [loaded(page(1, 4), [], false)], 'm1 m2 m3 m4'],
  ])('a list %s', (_, actions, expected) => {
    // The list first falls behind, then gets the row's actions, then a message from minute 10.
    // Whether 'late' shows up tells if the list counts as up to date again. With no page in
    // between it stays out, while m1 and m2 remain visible.
    const state = apply(start({ messages: general(...page(1, 2)) }), { type: 'fell-behind' }, ...actions);
    expect(inGeneral(apply(state, created(message('late', 10))))).toBe(expected);
  });

  test('a page joins what somebody reads further up', () => {
    const state = start({ messages: general(...page(1, 5)), complete: mapOf([['general', true]]) });
    // m4 and m5 are in the list and on the page, so the two connect: m1 to m3 stay, and the
    // history is still complete.
    const next = apply(state, loaded(page(4, 6)));
    expect([inGeneral(next), next.complete.get('general')]).toEqual(['m1 m2 m3 m4 m5 m6', true]);
    // After missed events the same overlap isn't enough. Only the page remains, and because the
    // older messages went with the old list, the history no longer counts as complete.
    const behind = apply(state, { type: 'fell-behind' }, loaded(page(4, 6)));
    expect([inGeneral(behind), behind.complete.get('general')]).toEqual(['m4 m5 m6', false]);
  });

  test('late news of a deleted message bring it back nowhere', () => {
    const gone = message('m2', 2);
    const state = apply(start({ messages: general(...page(1, 2)) }), deleted(gone));
    // The page in this list comes with an empty `since`, so nothing in the action tells of the
    // deletion. The state itself has to remember which messages are gone.
    const late: WorkspaceAction[] = [
      created(gone),
      updated(gone),
      { type: 'message', message: gone },
      loaded(page(1, 2)),
      { type: 'thread-loaded', root: gone, replies: [] },
    ];
    // Each piece of news starts from the same state, so none can hide what another did.
    // `findMessage` also finds a root that is kept outside the room's list.
    for (const news of late) expect(findMessage(apply(state, news), 'm2')).toBeUndefined();
  });

  test('messages of a conversation that was left while they were loading stay away', () => {
    const removed = event({ type: 'conversation.removed', conversationId: 'general' });
    expect(apply(start(), removed, loaded(page(1, 2), [removed])).messages.size).toBe(0);
    // A thread's root can be kept apart from the room's messages, so it needs the same protection
    // as the page above.
    const thread = { root: message('m1', 1), replies: [], asked: asked(start(), removed) };
    expect(apply(start(), removed, { type: 'thread-loaded', ...thread }).roots.size).toBe(0);
  });
});

describe('an answer that crossed with events', () => {
  // This answer still has the old topic, the room that is removed and the member who leaves, and
  // it lacks the room that is added. Its `since` is empty, so what happened meanwhile shows only
  // in how the state differs from `before`.
  const answer = (before: WorkspaceState): WorkspaceAction => ({
    type: 'loaded',
    workspace,
    members: [person('ana'), person('ben'), person('cleo')],
    gateways: [],
    conversations: [room('general', { topic: 'Old' }), room('design')],
    asked: asked(before),
  });

  test('brings back neither what went nor what it was before', () => {
    const before = start({ members: mapById([person('ana'), person('ben')]) });
    const state = apply(
      before,
      event({ type: 'conversation.removed', conversationId: 'design' }),
      { type: 'conversation', conversation: room('new') },
      change({ id: 'general', topic: 'New' }),
      event({ type: 'member.removed', memberId: 'ben' }),
      answer(before),
    );
    expect([...state.conversations.keys()]).toEqual(['general', 'new']);
    expect(state.conversations.get('general')?.topic).toBe('New');
    // Cleo is known from the answer alone and is taken in: where nothing changed meanwhile, the
    // answer counts.
    expect([...state.members.keys()]).toEqual(['ana', 'cleo']);
  });

  test('of a single conversation moves no counter', () => {
    const before = start({ conversations: mapById([room('general', { unread: 2 })]) });
    // The answer's 0 is ignored while its name is taken. The counter starts at 2 and the new
    // message adds 1, which makes 3.
    const renamed = room('general', { name: 'all', unread: 0 });
    const state = apply(before, created(message('a', 5)), {
      type: 'conversation',
      conversation: renamed,
      asked: asked(before),
    });
    expect(state.conversations.get('general')).toMatchObject({ name: 'all', unread: 3 });
  });

  test('of only some fields leaves a room its people, and makes no room that the phone has lost', () => {
    // The record has only these fields, and the cast lets it pass for a full one. Its null means
    // that the people aren't told; copied over the room, it would wipe out the member list.
    const renamed = (id: string): WorkspaceAction => ({
      type: 'conversation',
      conversation: { id, name: 'all', memberIds: null } as never,
    });
    const before = start();
    const state = apply(before, renamed('general'), renamed('lost'));
    expect(state.conversations.get('general')).toMatchObject(room('general', { name: 'all' }));
    // The phone has no room 'lost' that these few fields could complete, so they must not become
    // one.
    expect(state.conversations.size).toBe(before.conversations.size);
  });

  test('of an agent keeps each setting that changed meanwhile', () => {
    const saved = { purpose: 'Old', web: true, commandGroups: ['git'] };
    const before = start({ members: mapById([agent('bot', saved)]) });
    const late: WorkspaceAction = {
      type: 'member',
      member: agent('bot', { ...saved, purpose: 'Maps', commandGroups: ['gh'] }),
      asked: asked(before),
    };
    // Against `saved` this event changes only `web`, which therefore keeps its false although the
    // late answer says true. `purpose` and `commandGroups` follow the answer, to 'Maps' and
    // ['gh']. The array here is a new one with the old content: a comparison by identity would
    // take it for a change and keep ['git'].
    const news = agent('bot', { ...saved, web: false, commandGroups: ['git'] });
    const changed = apply(before, event({ type: 'member.updated', member: news }), late);
    expect(changed.members.get('bot')?.agent).toMatchObject({
      purpose: 'Maps',
      web: false,
      commandGroups: ['gh'],
    });
    // After a removal there is no member left to merge with, and the late answer must not add one.
    const removed = apply(before, event({ type: 'member.removed', memberId: 'bot' }), late);
    expect(removed.members.has('bot')).toBe(false);
  });

  test('keeps the edit of a preview', () => {
    const edited = message('m9', 9, { body: 'new' });
    // The previews were asked for before the edit and still have the old text. The edit goes along
    // in `since` and has to be laid over them.
    const state = apply(start(), updated(edited), {
      type: 'latest-loaded',
      latest: [previewOf(message('m9', 9, { body: 'old' }))],
      asked: asked(start(), updated(edited)),
    });
    expect(state.latest.get('general')?.body).toBe('new');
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
    { type: 'conversation-loaded', id: 'general', messages: page(1, 3), whole: false, runs: [run('x')] },
    { type: 'thread-loaded', root: message('m2', 2), replies: [message('r1', 4, { parentId: 'm2' })] },
  ];
  const state = apply(start(), ...answers('ana', 'ben'));
  // Compares each field by identity. The second round of answers brings new arrays and a copied
  // workspace with equal content, so an empty result means that the old values were kept.
  const differing = (next: WorkspaceState) =>
    (Object.keys(state) as (keyof WorkspaceState)[]).filter((part) => next[part] !== state[part]);
  expect(differing(apply(state, ...answers('ana', 'ben')))).toEqual([]);

  // Cleo comes between the two others, which moves Ben to another place in the answer. His record
  // must still be the same object, and no field but `members` may change.
  const joined = apply(state, ...answers('ana', 'cleo', 'ben'));
  expect(differing(joined)).toEqual(['members']);
  expect(joined.members.get('ben')).toBe(state.members.get('ben'));
});

describe('threads', () => {
  test('a root older than the loaded messages stands beside its replies and follows events', () => {
    // With m9 as the oldest loaded message, this root belongs to a page to come and can't go into
    // the list. The reply and the edit have to reach it all the same.
    const root = message('m1', 1, { replyCount: 1, lastReplyAt: minute(2) });
    const state = apply(
      start({ messages: general(message('m9', 9)) }),
      { type: 'thread-loaded', root, replies: [message('r1', 2, { parentId: 'm1' })] },
      created(message('r2', 10, { parentId: 'm1' })),
      updated({ ...root, body: 'edited', replyCount: 2, lastReplyAt: minute(10) }),
    );
    // The new reply raises the count from 1 to 2, and the update then says 2 itself. That number
    // replaces the count and isn't added to it.
    expect(findMessage(state, 'm1')).toMatchObject({ body: 'edited', replyCount: 2 });
    expect(ids(state.replies.get('m1'))).toBe('r1 r2');
    expect(findMessage(apply(state, deleted(root)), 'm1')).toBeUndefined();
  });

  // The latest author goes to the front and the list stays at three: 'c' only moves up, while 'e'
  // pushes out 'd'. A reply without an author leaves the names as they are, but is still counted.
  test.each([
    ['c', ['c', 'b', 'd']],
    ['e', ['e', 'b', 'c']],
    [undefined, ['b', 'c', 'd']],
  ])('a reply by %s', (authorMemberId, replyAuthorIds) => {
    const root = message('m1', 1, { replyCount: 3, replyAuthorIds: ['b', 'c', 'd'] });
    const reply = message('r1', 2, { parentId: 'm1', authorMemberId });
    // The reply comes twice, first as the person's own action and then as its echo. It may count
    // only once, so 3 becomes 4.
    const state = apply(
      start({ messages: general(root) }),
      { type: 'message', message: reply },
      created(reply),
    );
    expect(findMessage(state, 'm1')).toMatchObject({ replyCount: 4, lastReplyAt: minute(2), replyAuthorIds });
  });
});

describe('unread messages', () => {
  // The empty list matters: it makes the room a loaded one. In the row 'not loaded yet' that entry
  // is missing, and the same message counts as unread.
  const ROOM_ON_SCREEN = { activeConversationId: 'general', messages: general() };
  // With the 'inbox' feature, a message beside the open thread counts as unread; without it, the
  // message counts as read. As long as the capabilities aren't known it counts as unread too.
  const THREAD_ON_SCREEN = {
    activeConversationId: 'general',
    activeThreadId: 'root',
    replies: mapOf([['root', []]]),
    workspace: {
      ...workspace,
      capabilities: { ...workspace.capabilities, features: ['inbox'] },
    } as Workspace,
  };

  test.each<[string, MessageRecord, Partial<WorkspaceState>, boolean, number[]]>([
    ['somebody else wrote', message('a', 5), {}, true, [1, 0]],
    ['the person wrote', message('a', 5, { authorMemberId: 'ana' }), {}, true, [0, 0]],
    ['on screen', message('a', 5), ROOM_ON_SCREEN, true, [0, 0]],
    ['on screen, in the background', message('a', 5), ROOM_ON_SCREEN, false, [1, 0]],
    [
      'below what is on screen',
      message('a', 5),
      { ...ROOM_ON_SCREEN, farUp: new Set(['general']) },
      true,
      [1, 0],
    ],
    ['on screen, not loaded yet', message('a', 5), { activeConversationId: 'general' }, true, [1, 0]],
    ['in the thread on screen', message('a', 5, { parentId: 'root' }), THREAD_ON_SCREEN, true, [0, 0]],
    ['in another thread', message('a', 5, { parentId: 'other' }), THREAD_ON_SCREEN, true, [1, 0]],
    ['beside the thread on screen', message('a', 5), THREAD_ON_SCREEN, true, [1, 0]],
    [
      'the same before the phone knows what the server can do',
      message('a', 5),
      { ...THREAD_ON_SCREEN, workspace: { id: 'w1', name: 'Atlas' } },
      true,
      [1, 0],
    ],
    ['the same without an inbox', message('a', 5), { ...THREAD_ON_SCREEN, workspace }, true, [0, 0]],
    [
      'read elsewhere',
      message('a', 5),
      { conversations: mapById([room('general', { lastReadAt: minute(6) })]) },
      true,
      [0, 0],
    ],
    ['a mention', message('a', 5, { body: 'hi @Ana' }), {}, true, [1, 1]],
    ['a mention of everyone', message('a', 5, { roomMention: true }), {}, true, [1, 1]],
    ['a system message', message('a', 5, { kind: 'system' }), {}, true, [0, 0]],
  ])('%s', (_, record, parts, focused, expected) => {
    expect(counters(apply(start(parts), created(record, focused)))).toEqual(expected);
  });

  // Only what was still unread lowers a counter. From 2 and 1, a plain message leaves 1 and 1, and
  // a mention 1 and 0. A message from minute 5 in a room read up to minute 6 changes nothing, nor
  // does the person's own, and zero stays zero.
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

  test('what was read on screen is none of those that are deleted later', () => {
    // The first message arrives on screen and isn't counted; the second arrives after the room was
    // left and is. No `read` action comes in between, so the state must note by itself that the
    // first was seen. Otherwise its deletion would lower the counter from 1 to 0.
    const state = apply(
      start(ROOM_ON_SCREEN),
      created(message('read', 5)),
      { type: 'active', id: null },
      created(message('unread', 6)),
    );
    expect(counters(apply(state, deleted(message('read', 5))))).toEqual([1, 0]);
    expect(counters(apply(state, deleted(message('unread', 6))))).toEqual([0, 0]);
  });

  test('a deleted message that holds a thread together counts once less', () => {
    const root = message('a', 5, { replyCount: 1 });
    // The root has a reply, so it stays in the list without its text and is only flagged as
    // deleted.
    const gone = updated({ ...root, body: '', deleted: true });
    // The list is loaded but not on screen, so both messages count and make 2. The deletion
    // arrives twice; the first lowers the counter to 1, and the second must find that this was
    // already done.
    const state = apply(start({ messages: general() }), created(root), created(message('b', 6)), gone, gone);
    expect(counters(state)).toEqual([1, 0]);
  });

  test('how far somebody has read is told by the times of messages', () => {
    // The action carries no time. Minute 5 comes from the newest message, so the phone's own clock
    // has no say in it.
    const state = apply(start(), created(message('a', 5)), { type: 'read', id: 'general' });
    expect(state.conversations.get('general')).toMatchObject({ unread: 0, lastReadAt: minute(5) });
  });
});

describe('conversations', () => {
  // All of this hangs on the general room except the run 'y', which shows that the things of
  // another room stay. Replies are filed under their root and not under their room, so clearing a
  // room can't find them by its id alone.
  const busy = () =>
    start({
      activeConversationId: 'general',
      messages: general(message('m1', 1)),
      replies: mapOf([['m1', [message('r1', 2, { parentId: 'm1' })]]]),
      runs: mapById([run('x'), run('y', { roomId: 'design' })]),
      approvals: [{ run: run('x'), where: '', text: '' }],
    });

  // Nothing in the first row says outright that the person has left. The update merely lists
  // members without 'ana', and that has to be enough.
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

  // Archiving moves a room from `conversations` to `archived`, but its messages stay and it
  // remains open on screen. In the last row the room is missing from the answer's conversations
  // and is found only in its archive.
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

    // Each of the ways out of the archive starts from the same state. An ordinary update brings
    // the room back with its messages; a removal, or an update that no longer lists the person,
    // takes it out for good.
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
    // Being an observer now is what turns `canPost` false for 'ana'. The event says nothing of
    // `unread` and `notify`, so both keep their values.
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
    // The entry is dropped and not just emptied, because an empty list would count as loaded. The
    // message itself stays and only loses its mark.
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
  // The text is cut from 300 to 200 characters, both attachments are counted, and the clip comes
  // from the second, the only one that has it. 'late' arrives last but is from minute 4, so r1
  // from minute 5 stays the preview.
  expect(state.latest.get('general')).toMatchObject({
    messageId: 'r1',
    body: 'x'.repeat(200),
    files: 2,
    clip,
  });
  // The edit has the id of the message in the preview, so the preview follows it although the
  // thread isn't loaded.
  const edited = message('r1', 5, { parentId: 'm1', body: 'Better' });
  const next = apply(state, event({ type: 'message.updated', message: edited }));
  expect(next.latest.get('general')?.body).toBe('Better');
});

test('the cache fills in only what the server has not said', () => {
  const snapshot = { workspace, members: [], conversations: [room('old')], gateways: [] };
  // The general room already has a list, which wins over the cached one. The other room has none
  // and takes what the cache holds.
  const cached = mapOf([
    ['general', [message('cached', 1)]],
    ['design', [message('cached', 1)]],
  ]);
  const state = start({ messages: general(message('m1', 1)) });
  const hydrated = apply(state, { type: 'hydrate', snapshot, messages: cached });
  expect([inGeneral(hydrated), ids(hydrated.messages.get('design'))]).toEqual(['m1', 'cached']);
  // Once `ready` is set the cache comes too late. The test asks for the very same state object,
  // not for an equal one.
  const ready = { ...state, ready: true };
  expect(apply(ready, { type: 'hydrate', snapshot, messages: cached })).toBe(ready);
});

test('a renamed workspace keeps its features, which the event may leave out', () => {
  // `bare` has no `capabilities` at all, which must be read as not told and not as having none.
  const { capabilities, ...bare } = workspace;
  const renamed = event({ type: 'workspace.updated', workspace: { ...bare, name: 'Harbor' } });
  // At a first start the event may come before the answer that brings them.
  const first = start({ workspace: bare });
  // When this answer arrives, the state has the new name but no capabilities, while the answer has
  // the capabilities but the old name. The result needs one from each side.
  const answer: WorkspaceAction = {
    type: 'loaded',
    workspace,
    members: [],
    conversations: [],
    asked: asked(first, renamed),
  };
  const loaded = apply(first, renamed, answer);
  expect(loaded.workspace).toEqual({ ...workspace, name: 'Harbor' });
  // The same event comes again now that the capabilities are known, and must not take them away.
  expect(apply(loaded, renamed).workspace).toEqual({ ...workspace, name: 'Harbor' });
});

test('a computer that goes leaves its agents without one, and others alone', () => {
  // Held in a variable so that `toBe` can show that this agent's record isn't even copied when the
  // other computer goes.
  const other = agent('other', { gatewayId: 'g2' });
  const state = apply(
    start({ members: mapById([agent('bot', { gatewayId: 'g1' }), other]) }),
    event({ type: 'gateway.removed', gatewayId: 'g1' }),
  );
  expect(state.members.get('bot')?.agent?.gatewayId).toBeNull();
  expect(state.members.get('other')).toBe(other);
});
