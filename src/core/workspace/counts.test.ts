/*
 * Plays conversations, marks and answers of the server against each other and checks which
 * counters stand in the end. `createPhone` joins a real store with `createCounts` and an api that
 * records each mark and ends it as the case wishes. The first table is about an answer that
 * arrives after something else has happened, the second about which marks are sent and when the
 * counters are asked for. Time is faked: waits of 20 seconds let retries and late answers run out
 * before a case is judged. Store and counts are new for each phone, and the foreground flag is set
 * back before each test.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import type { Account } from '#/core/session/accounts';
import { createCounts } from './counts';
import { message, minute, person, room, workspace } from './fixtures';
import { previewOf, readPosition } from './messages';
import { mapById } from './recordMap';
import { initialState } from './state';
import { createStore } from './store';

/**
 * Read anew at each call of `isForeground`, so a case can send the phone to rest halfway.
 */
let mockForeground = true;
jest.mock('#/platform/appState', () => ({
  isForeground: () => mockForeground,
  onForeground: () => () => {},
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockForeground = true;
});
afterEach(() => jest.useRealTimers());

type Counters = Partial<Pick<ConversationRecord, 'unread' | 'lastReadAt' | 'pinCount'>>;

/** What may come of a mark. */
const late = () => new Promise<void>((resolve) => setTimeout(resolve, 5000));
/**
 * A plain error means that no answer came, so the server may or may not have the mark. The
 * `ApiError` below is an answer, and trying again would not change it.
 */
const lost = async () => Promise.reject(new Error('No answer.'));
const refused = async () => Promise.reject(new ApiError('Not yours.', 403));

/** #general on a phone that has its messages until minute 2, and a server whose answer waits. */
function createPhone(held: Counters | undefined) {
  // The messages of #general are there even if `held` is undefined and the conversation itself is
  // unknown.
  const store = createStore({
    state: {
      ...initialState(workspace, person('ana')),
      ready: true,
      conversations: mapById(held ? [room('general', held), room('design')] : [room('design')]),
      messages: new Map([['general', [message('m1', 1), message('m2', 2)]]]),
    },
    connection: 'online',
    retryIn: null,
    openRooms: [],
    account: { server: 'https://atlas.example', userId: 'ana' } as Account,
    user: { id: 'ana', name: 'Ana', email: 'ana@atlas.example' },
  });
  const marks: string[] = [];
  // One entry is used up by each call, and a call without an entry succeeds. After `reads(lost)`
  // the first try fails and the second arrives.
  const outcomes: (() => Promise<void>)[] = [];
  // Notes the id before the outcome, so failed tries are listed as well.
  const mark = async (id: string) => {
    marks.push(id);
    await outcomes.shift()?.();
  };
  // Both calls share one list: 'general' in it is a mark of the room, 'm1' one of the thread.
  const api = { markRead: mark, readThread: mark } as unknown as Api;
  const lookUp = jest.fn();
  const counts = createCounts(store, api, lookUp, { take: (_, act) => act() });
  const hear = (event: WorkspaceEvent) =>
    store.dispatch({ type: 'event', event, meId: 'ana', meHandle: 'ana', focused: true });

  /** The server answers with these conversations, after what happens meanwhile. */
  const load = async (answer: ConversationRecord[], meanwhile: () => unknown = () => {}) => {
    // `meanwhile` runs once the question is under way and before the answer is there, which is the
    // gap that the first table is about.
    const call = async () => {
      await meanwhile();
      return answer;
    };
    // The answer passes through `settle` before it reaches the store, and both get the same
    // `asked`.
    await store.ask('conversations', call, (conversations, asked) =>
      store.dispatch({ type: 'conversations', conversations: counts.settle(conversations, asked), asked }),
    );
  };
  return {
    load,
    lookUp,
    marks,
    /** How far Ana had read #general before she read its last new messages. */
    readBefore: () => readPosition(store.parts(), 'general'),
    /** How #general stands. */
    now: () => store.state().conversations.get('general'),
    // The async variant also lets promises go on between the timers; a retry needs that, as it
    // follows a rejected call.
    wait: (ms: number) => jest.advanceTimersByTimeAsync(ms),
    fallBehind: counts.fallBehind,

    // The store takes in the event first, and then the counts are told that something was counted.
    // The message is newer than the two that the phone holds.
    hearsMessage() {
      hear({ type: 'message.created', message: message('m9', 9) });
      counts.counted('general');
    },
    hearsPin() {
      hear({ type: 'pin.changed', roomId: 'general', messageId: 'm1', pinned: true });
      counts.counted('general');
    },
    /** The person reads #general. `outcome` is what comes of telling the server; without one all goes well. */
    reads(outcome?: () => Promise<void>) {
      // Queued before the reading, so that it is in place when the mark goes out.
      if (outcome) outcomes.push(outcome);
      counts.marks.read('general');
    },
    /** The same for the thread under its first message. */
    readsThread(outcome?: () => Promise<void>) {
      if (outcome) outcomes.push(outcome);
      counts.marks.read('general', 'm1');
    },
    marksUnread: () => counts.marks.takeBack('general'),
    /** Another phone of hers has changed how #general stands. */
    hearsCounters: (counters: Counters) =>
      hear({ type: 'conversation.updated', conversation: room('general', counters) }),
    hearsReply() {
      hear({ type: 'message.created', message: message('r1', 9, { parentId: 'm1' }) });
      counts.marks.unsettle('general', 'm1');
    },
    // The preview has to be in the store before `catchUp`, which has nothing else here to tell it
    // what is newest.
    learnsNewest(at: number) {
      store.dispatch({ type: 'latest-loaded', latest: [previewOf(message(`m${at}`, at))] });
      counts.marks.catchUp();
    },
    /** Until when the thread counts as read. */
    threadRead: () => store.state().readThreads.get('m1'),
    loadsThread: (at: number) =>
      store.dispatch({
        type: 'thread-loaded',
        root: message('m1', 1),
        replies: [message('r1', at, { parentId: 'm1' })],
      }),
    enters: () => store.dispatch({ type: 'active', id: 'general' }),
    opensArchived: () =>
      store.dispatch({ type: 'archived-open', conversation: room('old', { archivedAt: minute(0) }) }),
    // The connection is back by the time the answer comes, so its state alone no longer shows the
    // break.
    losesConnection() {
      store.change({ connection: 'offline' });
      store.change({ connection: 'online' });
    },
  };
}

type Phone = ReturnType<typeof createPhone>;

interface Case {
  /** What the phone has counted before it asks; undefined where it doesn't know the room. */
  held?: Counters;
  /** What has happened long before the phone asks. */
  earlier?: (phone: Phone) => unknown;
  /** Events were missed since: what the phone has counted may be wrong. */
  behind?: boolean;
  /**
   * Happens after the phone has asked and before the answer arrives.
   */
  meanwhile?: (phone: Phone) => unknown;
  /** What the server says of the room; undefined where it leaves the room out. */
  answer?: Counters;
  /** Happens right after the answer. */
  after?: (phone: Phone) => unknown;
  /**
   * Compared in part: counters that aren't named here are left unchecked, and without it none are.
   */
  stands?: Counters;
  /** Whether the phone asks again, since the answer leaves something open. */
  again?: boolean;
  /** Whether the phone tells the server once more that the room is read. */
  marks?: boolean;
}

/**
 * `again` and `marks` count as false where a case leaves them out, so each case also checks that
 * nothing needless is sent.
 */
const cases: Record<string, Case> = {
  'nothing happened: the server is right': {
    held: { unread: 1, pinCount: 0 },
    answer: { unread: 3, pinCount: 2 },
    stands: { unread: 3, pinCount: 2 },
  },
  'a message and a pin came, whether the server had counted them or not: the phone is right': {
    held: { unread: 1, pinCount: 1 },
    // Each counter goes from 1 to 2 by its event. The answer's 1 may date from before or after,
    // and doesn't replace the 2.
    meanwhile(phone) {
      phone.hearsMessage();
      phone.hearsPin();
    },
    answer: { unread: 1, pinCount: 1 },
    stands: { unread: 2, pinCount: 2 },
  },
  'behind, a message came: what was counted since is unread, and nobody knows the rest': {
    held: { unread: 3 },
    behind: true,
    // The phone is at 4 by now, but the 3 from before can't be relied on. Of them the answer knows
    // 0, which leaves the 1 that was heard since.
    meanwhile: (phone) => phone.hearsMessage(),
    answer: { unread: 0 },
    stands: { unread: 1 },
    again: true,
  },
  'behind, a pin came: only the next answer can tell': {
    held: { unread: 0, pinCount: 5 },
    behind: true,
    // The event takes the phone's count from 5 to 6. The answer's 1 replaces it, though it may
    // lack the new pin; hence the second question.
    meanwhile: (phone) => phone.hearsPin(),
    answer: { unread: 0, pinCount: 1 },
    stands: { pinCount: 1 },
    again: true,
  },
  'behind, the room was read before the server answered: that settles it': {
    held: { unread: 3 },
    behind: true,
    meanwhile: (phone) => phone.reads(),
    answer: { unread: 0 },
    stands: { unread: 0 },
  },
  'behind, the room was read, and the server had answered before it knew': {
    held: { unread: 3 },
    behind: true,
    // Here the 3 is older than the reading. Taking it over would make a room unread that the
    // person has just read.
    meanwhile: (phone) => phone.reads(),
    answer: { unread: 3 },
    stands: { unread: 0 },
    again: true,
  },
  'the room was read, and the server had answered before: it stays read up to the newest message': {
    held: { unread: 3, lastReadAt: minute(0) },
    // Reading moves the position from minute 0 to minute 2, the time of the newest message held.
    // The older position in the answer must not move it back.
    meanwhile: (phone) => phone.reads(),
    answer: { unread: 3, lastReadAt: minute(0) },
    stands: { unread: 0, lastReadAt: minute(2) },
    again: true,
  },
  'a message was read on another phone, the server answered, and another came': {
    held: { unread: 1, lastReadAt: minute(1) },
    // The counters from the other phone equal those in the answer, so the answer is known to be
    // older than the message. The 1 stands without a further question.
    meanwhile(phone) {
      phone.hearsCounters({ unread: 0, lastReadAt: minute(2) });
      phone.hearsMessage();
    },
    answer: { unread: 0, lastReadAt: minute(2) },
    stands: { unread: 1 },
  },
  'the room is on screen: a mark that the server never got is sent again': {
    held: { unread: 0 },
    // Entering sends no mark by itself here. The one expected comes from the answer, which still
    // counts 2 in a room that is being looked at.
    meanwhile: (phone) => phone.enters(),
    answer: { unread: 2 },
    stands: { unread: 0 },
    marks: true,
  },
  'the room is on screen, and its mark is still on its way': {
    held: { unread: 2 },
    // `late` keeps the mark under way for 5 seconds, beyond the answer. A second one would be
    // needless.
    meanwhile(phone) {
      phone.enters();
      phone.reads(late);
    },
    answer: { unread: 2 },
    stands: { unread: 0 },
  },
  'a room that the phone did not know is on screen already': {
    meanwhile: (phone) => phone.enters(),
    answer: { unread: 2 },
    stands: { unread: 0 },
    marks: true,
  },
  'a message came in a room that the phone did not know': {
    // What the counter should be isn't checked: the answer may or may not include the message.
    meanwhile: (phone) => phone.hearsMessage(),
    answer: { unread: 0 },
    again: true,
  },
  'a thread was read, and the server may have counted its replies before': {
    held: { unread: 2 },
    // The first reading is long over when the case begins. The second falls between question and
    // answer, so the 2 may still include replies that are read.
    earlier: (phone) => phone.readsThread(),
    meanwhile: (phone) => phone.readsThread(),
    answer: { unread: 2 },
    stands: { unread: 2 },
    again: true,
  },
  'a thread was read before, and is being marked once more': {
    held: { unread: 2 },
    // Differs from the case above in that the second mark is still on its way when the answer
    // comes.
    earlier: (phone) => phone.readsThread(),
    meanwhile: (phone) => phone.readsThread(late),
    answer: { unread: 2 },
    stands: { unread: 2 },
    again: true,
  },
  'a thread was read, and nothing was unread before': {
    held: { unread: 0 },
    // With 0 on both sides there is nothing that the thread could have taken away, so no question
    // follows.
    earlier: (phone) => phone.readsThread(),
    meanwhile: (phone) => phone.readsThread(),
    answer: { unread: 0 },
  },
  'a message comes right after a correction, which may have counted it': {
    held: { unread: 0 },
    answer: { unread: 1 },
    // The answer lifts the count from 0 to 1, and the message makes it 2. If the server had
    // already counted that message, 2 is one too many, which only a new answer can show.
    after: (phone) => phone.hearsMessage(),
    stands: { unread: 2 },
    again: true,
  },
  'the room is missing: archived, lost, or joined after the server looked': {
    held: { unread: 0 },
    again: true,
  },
  'an archived room was opened': {
    held: { unread: 0 },
    // The room opened is 'old', which the answer lacks. #general is unchanged and doesn't cause
    // the question.
    meanwhile: (phone) => phone.opensArchived(),
    answer: { unread: 0 },
    again: true,
  },
  'the connection broke: whoever restores it asks anyway': {
    held: { unread: 0 },
    // The answer leaves out #general, as in the case of the missing room, yet no question may come
    // from here after a break.
    meanwhile: (phone) => phone.losesConnection(),
  },
};

test.each(Object.entries(cases))(
  '%s',
  async (_, { held, earlier, behind, meanwhile, answer, after, ...expected }) => {
    const phone = createPhone(held);
    const others = [room('design')];
    await earlier?.(phone);
    await phone.wait(20_000);
    // A first answer that agrees with what the phone holds, so that the case starts from settled
    // counters. The wait after it lets everything from `earlier` come to rest.
    await phone.load(held ? [room('general', held), ...others] : others);
    await phone.wait(20_000);
    // Comes after the first answer, so that the doubt is still there when the second one arrives.
    if (behind) phone.fallBehind();
    phone.lookUp.mockClear();

    await phone.load(answer ? [room('general', answer), ...others] : others, async () => {
      await meanwhile?.(phone);
      // Forgets the marks that the case itself has sent; what is counted below was sent because of
      // the answer.
      phone.marks.length = 0;
    });
    // Taken before `after` and before the wait, so that neither later events nor retries add to
    // it.
    const marks = phone.marks.length;
    after?.(phone);
    if (expected.stands) expect(phone.now()).toMatchObject(expected.stands);
    // The question may come with a delay. Whether it was asked is checked, not how often.
    await phone.wait(20_000);
    const again = phone.lookUp.mock.calls.length > 0;
    expect({ again, marks }).toEqual({
      again: expected.again ?? false,
      marks: Number(expected.marks ?? false),
    });
  },
);

test('a room that stayed on screen overnight was read until the evening', async () => {
  const phone = createPhone({ unread: 0, lastReadAt: minute(2) });
  const answer = (unread: number, at: number) => [room('general', { unread, lastReadAt: minute(at) })];
  phone.enters();
  await phone.load(answer(0, 2));
  phone.fallBehind();
  // 30 messages came while the phone heard nothing. Although the room is on screen, what is new in
  // it starts after minute 2.
  await phone.load(answer(30, 2));
  expect(phone.readBefore()).toBe(minute(2));

  // A message that is being read while the server answers leaves the position where it was.
  await phone.load(answer(1, 40));
  expect(phone.readBefore()).toBe(minute(2));
});

interface MarkCase {
  /** What has happened long before. */
  earlier?: (phone: Phone) => unknown;
  /**
   * Awaited, so that a case can let time pass between its steps.
   */
  now: (phone: Phone) => unknown;
  /** What the phone tells the server to mark, every try of it. */
  marks: string[];
  /** Whether the phone asks for the counters, since only the server can tell them. */
  asks?: boolean;
}

/**
 * Every case starts with 2 unread messages and m2 as the newest one that the phone knows of.
 */
const markCases: Record<string, MarkCase> = {
  'a mark that got lost is sent again': {
    now: (phone) => phone.reads(lost),
    marks: ['general', 'general'],
  },
  'a mark that arrived at the second try is sent no third time': {
    earlier: (phone) => phone.reads(lost),
    // Brings no newer message than m2; it just gives the phone another occasion to send what is
    // still open. The two tries from `earlier` have been cleared from the list by then.
    now: (phone) => phone.learnsNewest(2),
    marks: [],
  },
  'a thread was read in a room without anything unread': {
    // Nothing in the room is unread, so reading the thread can't change its count and the server
    // needn't be asked.
    earlier: (phone) => phone.hearsCounters({ unread: 0 }),
    now: (phone) => phone.readsThread(),
    marks: ['m1'],
  },
  'a mark that the server refused is not sent again': {
    now: (phone) => phone.reads(refused),
    marks: ['general'],
  },
  'a mark got lost, and something has come since that it must not cover': {
    now(phone) {
      phone.reads(lost);
      // The mark was meant for what was known at minute 2. Sent again, it would also cover m9,
      // which nobody has read, so the phone asks for the counters instead.
      phone.learnsNewest(9);
    },
    marks: ['general'],
    asks: true,
  },
  'a mark got lost, and something was marked as unread on another phone since': {
    async now(phone) {
      phone.reads(lost);
      // After one second the first try has failed and the next one hasn't been made: a retry
      // within that second would show as a second 'general'.
      await phone.wait(1000);
      phone.hearsCounters({ unread: 1 });
    },
    marks: ['general'],
    asks: true,
  },
  'a mark got lost, and events were missed: something may have come since': {
    async now(phone) {
      phone.reads(lost);
      await phone.wait(1000);
      phone.fallBehind();
    },
    marks: ['general'],
  },
  'a mark got lost, and the phone rests, which hears of nothing new then': {
    async now(phone) {
      phone.reads(lost);
      await phone.wait(1000);
      // Set after the failure, so the retry falls due while the app is out of the foreground and
      // has to be held back.
      mockForeground = false;
    },
    marks: ['general'],
  },
  'something is marked as unread while a mark is on its way: nobody knows which came last': {
    now(phone) {
      // The mark is still under way when the message is taken back, and will succeed 5 seconds
      // later. The server may have handled the two in either order.
      phone.reads(late);
      phone.marksUnread();
    },
    marks: ['general'],
    asks: true,
  },
  'something is marked as unread while a mark gets lost': {
    now(phone) {
      // Fails after 5 seconds, when the message has long been marked as unread. Trying again would
      // undo that.
      phone.reads(() => late().then(lost));
      phone.marksUnread();
    },
    marks: ['general'],
  },
  'something is marked as unread after the mark of a thread got lost': {
    async now(phone) {
      phone.readsThread(lost);
      await phone.wait(1000);
      // Taking back in the room must also stop the retry for a thread of that room.
      phone.marksUnread();
    },
    marks: ['m1'],
  },
  'a thread was read: only the server knows how much of the room was in it': {
    now: (phone) => phone.readsThread(),
    marks: ['m1'],
    asks: true,
  },
  'a thread was read, and its mark arrived at the second try': {
    // Both tries are listed, and the counters are asked for as well, since the room had 2 unread.
    now: (phone) => phone.readsThread(lost),
    marks: ['m1', 'm1'],
    asks: true,
  },
  'a thread is read once more, and nothing was new in it': {
    earlier: (phone) => phone.readsThread(),
    // The mark is sent even so; what is saved is the question, as the count can't have changed.
    now: (phone) => phone.readsThread(),
    marks: ['m1'],
  },
  'a thread is read once more after a reply': {
    earlier: (phone) => phone.readsThread(),
    now(phone) {
      // Makes the thread unsettled again, so that the reading after it may change the room's
      // count.
      phone.hearsReply();
      phone.readsThread();
    },
    marks: ['m1'],
    asks: true,
  },
  'a thread is read once more after something was marked as unread': {
    earlier: (phone) => phone.readsThread(),
    now(phone) {
      phone.marksUnread();
      phone.readsThread();
    },
    marks: ['m1'],
    asks: true,
  },
  'a thread is read once more after events were missed': {
    earlier: (phone) => phone.readsThread(),
    now(phone) {
      // A reply may be among the missed events, so the thread no longer counts as settled.
      phone.fallBehind();
      phone.readsThread();
    },
    marks: ['m1'],
    asks: true,
  },
};

test.each(Object.entries(markCases))('%s', async (_, { earlier, now, marks, asks = false }) => {
  const phone = createPhone({ unread: 2 });
  phone.learnsNewest(2);
  await earlier?.(phone);
  await phone.wait(20_000);
  // Drops the marks and questions from `earlier`, after the wait has let its retries finish. What
  // is compared below comes from `now` alone.
  phone.marks.length = 0;
  phone.lookUp.mockClear();

  await now(phone);
  await phone.wait(20_000);
  expect({ marks: phone.marks, asks: phone.lookUp.mock.calls.length > 0 }).toEqual({ marks, asks });
});

test('the phone remembers from where on a room was new, and up to where a thread was read', () => {
  const phone = createPhone({ unread: 2, lastReadAt: minute(1) });
  // From a notification, a thread may load before the phone knows what is newest in its room.
  phone.loadsThread(7);
  // No preview has been loaded, so minute 7 can only come from the thread's own reply.
  phone.readsThread();
  expect(phone.threadRead()).toBe(minute(7));
  phone.reads();
  // The position from before the reading, kept although `reads` moves the room's own position on.
  expect(phone.readBefore()).toBe(minute(1));
});
