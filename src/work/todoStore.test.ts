/*
 * Tests the to-do store against a fake `api` whose calls stay open until a test answers or refuses
 * them. A test makes changes through `store.current()`, sends events as other sources of news, and
 * settles the numbered calls in an order of its choice. The cases cover changes shown before their
 * answer, answers that get lost or come late, and state that keeps its identity. Time is fake too,
 * so retries and the change of day happen only when a test moves the clock.
 */
import type { NewTodo, Todo, TodoPatch } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { doubtAfter, emitConnected, emitWorkspaceEvent } from '#/core/workspace/buses';
import { todo } from './fixtures';
import { createTodoStore } from './todoStore';

// No time zone is given, so this is 11:00 local time in whatever zone the tests run.
jest.useFakeTimers({ now: new Date('2027-03-10T11:00') });

/**
 * Both methods resolve only after the code that waited for the answer has had a chance to go on,
 * so a test can check the store right after awaiting them.
 */
interface Call {
  answer(value: unknown): Promise<void>;
  refuse(error?: Error): Promise<void>;
}

/**
 * A refusal that the server did answer. The tests use status 0 for a call without an answer, which
 * leaves open whether the change was made.
 */
const refusal = new ApiError('No.', 403);

/** A store whose calls wait for the test to answer them. */
function open() {
  const calls: Call[] = [];
  const call = () =>
    new Promise((resolve, reject) => {
      // Lets the code that waits for this answer go on.
      const settled = () => jest.advanceTimersByTimeAsync(0);
      calls.push({
        answer: (value) => {
          resolve(value);
          return settled();
        },
        refuse: (error = refusal) => {
          reject(error);
          return settled();
        },
      });
    });
  // One fake serves all five methods, so a number tells only when a call was made. The test has to
  // know which method it belongs to and answer in that shape.
  const api = { todos: call, createTodo: call, updateTodo: call, todoDetail: call, removeTodo: call };
  const store = createTodoStore(api as unknown as Api, 'ana');
  // Starting the store makes the first load, call 0. What it returns is kept outside, so that
  // `afterEach` can stop the store even if the test fails.
  stop = store.start();
  return {
    store,
    /** The call with this number, the first load being 0. */
    call: (index: number) => calls[index] as Call,
    calls,
    get: (id: string) => store.current().todos.get(id),
    titles: () => [...store.current().todos.values()].map(({ title }) => title),
  };
}

/**
 * Takes one digit only, as the zero before it is fixed.
 */
const at = (minute: number) => `2027-03-10T11:0${minute}:00.000Z`;

let stop = () => {};
afterEach(() => stop());

/**
 * Answers the first load, so that the calls of a test start at 1.
 */
async function opened(...todos: Todo[]) {
  const all = open();
  await all.call(0).answer(todos);
  return all;
}

const updated = (changed: Todo) => emitWorkspaceEvent({ type: 'todo.updated', todo: changed });
const removed = (todoId: string) => emitWorkspaceEvent({ type: 'todo.removed', todoId });

test('a change shows at once, and a refused one takes back only itself', async () => {
  const { store, call, get } = await opened(todo('a', { labels: ['x'] }), todo('b'));
  const before = get('a');
  const renamed = store.current().update('a', { title: 'New' });
  const done = store.current().update('a', { status: 'done' });
  expect(get('a')).toMatchObject({
    title: 'New',
    status: 'done',
    stage: 'done',
    completedAt: expect.any(String),
  });
  // The event still has the old title and status. Both unanswered changes must stay on top of it,
  // while the new label comes through.
  updated(todo('a', { labels: ['x', 'y'] }));

  // The expectations are attached before the calls are refused, so neither rejection goes
  // unhandled.
  const refusals = Promise.all([expect(renamed).rejects.toBe(refusal), expect(done).rejects.toBe(refusal)]);
  await call(1).refuse();
  // Only the title goes back. The tick is still waiting for its answer, and the label from the
  // event stays.
  expect(get('a')).toMatchObject({ title: 'a', status: 'done', labels: ['x', 'y'] });
  await call(2).refuse();
  await refusals;
  expect(get('a')).toEqual({ ...before, labels: ['x', 'y'] });
});

test('what was removed while a change or its own making was on its way stays away', async () => {
  const { store, call, titles } = await opened(todo('a'), todo('b'));
  // The calls follow this order: 1 changes `a`, 2 changes `b`, 3 makes `c` and 4 loads everything.
  const refused = expect(store.current().update('a', { title: 'New' })).rejects.toBe(refusal);
  store.current().update('b', { title: 'New' });
  store.current().create({ title: 'c' });
  store.current().reload();
  for (const id of ['a', 'b']) removed(id);
  updated(todo('c'));
  removed('c');
  await call(1).refuse();
  await refused;
  // From here on each answer brings back something that was removed after the question. Only `d`,
  // which nobody removed, may appear.
  await call(2).answer(todo('b', { title: 'New' }));
  await call(3).answer(todo('c'));
  await call(4).answer([todo('a'), todo('b'), todo('c'), todo('d')]);
  expect(titles()).toEqual(['d']);
});

test('a to-do whose answer got lost is not made twice', async () => {
  const { store, call, calls } = await opened(todo('old', { title: 'Oars' }));
  const lost = expect(store.current().create({ title: 'Oars' })).rejects.toThrow('Lost.');
  await call(1).refuse(new ApiError('Lost.', 0));
  // After the lost answer the store looks for the to-do. That look fails as well, so `create` has
  // to reject.
  await call(2).refuse(new ApiError('No connection.', 0));
  await lost;
  const again = store.current().create({ title: 'Oars' });
  // Trying again looks first. `old` has the same title but was there before the first try, so only
  // `made` can be the lost one.
  await call(3).answer([todo('old', { title: 'Oars' }), todo('made', { title: 'Oars' })]);
  expect(await again).toMatchObject({ id: 'made' });
  // The first load, one attempt to make it and two looks: nothing was sent a second time.
  expect(calls).toHaveLength(4);

  // The lost one has been found, so the same title now means another to-do, and the store ends
  // with three.
  store.current().create({ title: 'Oars' });
  await call(4).answer(todo('another', { title: 'Oars' }));
  expect(store.current().todos.size).toBe(3);
});

test('a lost to-do that comes in after the look for it has failed, too, is not made twice', async () => {
  const { store, call, calls } = await opened();
  const lost = expect(store.current().create({ title: 'Oars' })).rejects.toThrow('Lost.');
  for (const index of [1, 2]) await call(index).refuse(new ApiError('Lost.', 0));
  await lost;
  // The event alone settles it. The next `create` returns this to-do without any call, so the
  // count stays at 3.
  updated(todo('made', { title: 'Oars' }));
  expect(await store.current().create({ title: 'Oars' })).toMatchObject({ id: 'made' });
  expect(calls).toHaveLength(3);
});

/**
 * A repeating to-do is open again once ticked off, so only its moved date shows that the tick
 * arrived.
 */
const DAILY = { recurrence: { freq: 'daily' }, dueAt: '2027-03-09T15:00:00.000Z' } as const;

test.each<[string, Partial<Todo>, Partial<Todo>, string]>([
  ['counts when only its answer got lost', {}, { status: 'done' }, 'heard'],
  ['counts when the to-do has come round', DAILY, { dueAt: '2027-03-10T15:00:00.000Z' }, 'heard'],
  ['fails when it got lost itself', DAILY, {}, 'failed'],
])('a tick without an answer %s', async (_, fields, after, outcome) => {
  const { store, call, get } = await opened(todo('a', fields));
  const tick = store.current().update('a', { status: 'done' });
  // Turns both outcomes into a word, which also handles the rejection before the calls are
  // settled.
  const heard = tick.then(
    () => 'heard',
    () => 'failed',
  );
  await call(1).refuse(new ApiError('Lost.', 0));
  // The look asks for this one to-do. For the daily one, a date moved from the 9th to the 10th
  // counts as done although the status is `open`; with the old date the tick has failed.
  await call(2).answer({ todo: todo('a', { ...fields, ...after }) });
  expect(await heard).toBe(outcome);
  expect(get('a')).toMatchObject({ status: 'open', ...after });
});

test('a to-do that a list shows only long after its answer got lost is not made twice', async () => {
  const { store, call, calls } = await opened();
  const lost = expect(store.current().create({ title: 'Oars' })).rejects.toThrow('Lost.');
  for (const index of [1, 2]) await call(index).refuse(new ApiError('Lost.', 0));
  await lost;
  await jest.advanceTimersByTimeAsync(60_000);
  emitConnected();
  // Loads may have been tried during that minute, so the newest call is taken rather than a fixed
  // number.
  await call(calls.length - 1).answer([todo('made', { title: 'Oars' })]);
  await jest.advanceTimersByTimeAsync(10_000);
  // Ten seconds after the list showed it, the to-do still counts as the lost one.
  expect(await store.current().create({ title: 'Oars' })).toMatchObject({ id: 'made' });
});

// A reminder set relative to now moves with each try, so a minute's difference must still match,
// while an hour's must not.
test.each([
  ['in 20 minutes, asked for again a minute later, is the same', 1, 'made'],
  ['for an hour later is another', 60, 'another'],
])('a reminder whose answer got lost: one %s', async (_, minutes, id) => {
  const { store, call } = await opened();
  const remind = (at: number) =>
    store.current().create({ title: 'Oars', remindAt: new Date(at).toISOString() });
  const first = Date.now() + 20 * 60_000;
  const lost = expect(remind(first)).rejects.toThrow('Lost.');
  for (const index of [1, 2]) await call(index).refuse(new ApiError('Lost.', 0));
  await lost;
  const again = remind(first + minutes * 60_000);
  const made = todo('made', { title: 'Oars', remindAt: new Date(first).toISOString() });
  await call(3).answer([made]);
  // If the look finds the reminder, there is no call 4 and this does nothing.
  await call(4)?.answer(todo('another', { title: 'Oars' }));
  expect(await again).toMatchObject({ id });
});

// Each row has what was asked for and how the to-do that is found differs. The title is the same
// in both, so the other field has to tell them apart.
test.each<[string, Omit<NewTodo, 'title'>, Partial<Todo>]>([
  ['under another task', { parentId: 'boat' }, { parentId: 'shed' }],
  ['in a project', {}, { projectId: 'p1' }],
  ['for another person', { assigneeId: 'ben' }, { assigneeId: 'greta', assigneeIds: ['greta'] }],
  ['for another day', { dueAt: at(0) }, { dueAt: '2027-03-12T11:00:00.000Z' }],
])('a lost to-do is not taken for one of the same name %s', async (_, fields, other) => {
  const { store, call } = await opened();
  const lost = expect(store.current().create({ title: 'Paint it', ...fields })).rejects.toThrow('Lost.');
  await call(1).refuse(new ApiError('Lost.', 0));
  await call(2).answer([todo('other', { title: 'Paint it', ...other })]);
  await lost;
});

test('one that is there although its answer got lost has not failed, and the next is another', async () => {
  const { store, call } = await opened();
  const made = store.current().create({ title: 'Oars' });
  // The event comes before the call fails. The to-do is known to exist by then, so the failure
  // turns into a success.
  updated(todo('made', { title: 'Oars' }));
  await call(1).refuse(new ApiError('Lost.', 0));
  expect((await made).id).toBe('made');

  const lost = store.current().create({ title: 'Oars' });
  // This rejection is expected and never awaited, so it is handled here to keep it from failing
  // the test.
  lost.catch(() => {});
  for (const index of [2, 3]) await call(index).refuse(new ApiError('Lost.', 0));
  updated(todo('late', { title: 'Oars' }));
  // A minute after `late` came in, the same title is a new wish: `next` is made instead of `late`
  // being returned.
  jest.advanceTimersByTime(60_000);
  const next = store.current().create({ title: 'Oars' });
  await jest.advanceTimersByTimeAsync(0);
  // Call 4 is the list, loaded again after the lost one.
  await call(5).answer(todo('next', { title: 'Oars' }));
  expect((await next).id).toBe('next');
});

test('an answer undoes nothing that was heard since it was asked for', async () => {
  const { store, call, get, titles } = await opened(todo('a'), todo('b'), todo('elsewhere'));
  store.current().reload();
  store.current().update('a', { labels: ['z'] });
  updated(todo('a', { labels: ['z'], title: 'By Ben', updatedAt: at(2) }));
  updated(todo('new'));
  // This answer is from minute 1, older than the event from minute 2, so Ben's title stays.
  await call(2).answer(todo('a', { labels: ['z'], updatedAt: at(1) }));
  expect(get('a')).toMatchObject({ title: 'By Ben', labels: ['z'] });
  // The load is call 1, asked for before the events. `elsewhere` is missing from it and goes, but
  // `new` was heard of since and stays, after the rows in the answer's order.
  await call(1).answer([todo('b'), todo('a')]);
  expect(get('a')).toMatchObject({ title: 'By Ben', labels: ['z'] });
  expect(titles()).toEqual(['b', 'By Ben', 'new']);
});

test('ticked and opened again at once, it stays open, and the server hears of it in that order', async () => {
  const { store, call, calls, get } = await opened(todo('a'));
  store.current().update('a', { status: 'done' });
  store.current().update('a', { status: 'open' });
  // One load and one update. The second change waits until the first is answered, or the server
  // could get them the wrong way round.
  expect(calls).toHaveLength(2);
  for (const status of ['done', 'open'] as const) {
    // The newest call is the update sent last. Even the answer that says `done` must not show,
    // because opening it again is still to come.
    await call(calls.length - 1).answer(todo('a', { status, updatedAt: at(calls.length) }));
    expect(get('a')?.status).toBe('open');
  }
  expect(calls).toHaveLength(3);
});

test('a load that a newer one has overtaken is dropped', async () => {
  const { store, call, titles } = await opened();
  store.current().reload();
  store.current().reload();
  await call(2).answer([todo('new')]);
  // The older load answers last, and its list must not replace the newer one.
  await call(1).answer([todo('old')]);
  expect(titles()).toEqual(['new']);
});

// With both forms given, the list of assignees wins and its first entry becomes `assigneeId`. The
// move to `review` isn't shown before the answer, and a field set to `undefined` leaves the old
// value.
test.each<[string, TodoPatch, Partial<Todo>]>([
  ['one person', { assigneeId: 'ben' }, { assigneeId: 'ben', assigneeIds: ['ben'] }],
  ['nobody', { assigneeId: null }, { assigneeId: null, assigneeIds: [] }],
  ['nobody among several', { assigneeIds: [] }, { assigneeId: null, assigneeIds: [] }],
  ['both ways', { assigneeId: 'x', assigneeIds: ['b', 'c'] }, { assigneeId: 'b', assigneeIds: ['b', 'c'] }],
  ['reopened', { status: 'open' }, { status: 'open', stage: 'todo', completedAt: 'then' }],
  ['moved', { stage: 'review', statusId: 's' }, { stage: 'done', statusId: null }],
  ['a field that is not set', { title: undefined }, { title: 'a' }],
])('shows before the answer: %s', async (_, patch, shown) => {
  const before = todo('a', { status: 'done', stage: 'done', completedAt: 'then', assigneeIds: ['cleo'] });
  const { store, get } = await opened(before);
  store.current().update('a', patch);
  expect(get('a')).toMatchObject(shown);
});

test('only what a change touches is new, also after everything was loaded again', async () => {
  // `others` belongs to `ben` and `part` lies under `a`, so neither is in `list`, yet `forMessage`
  // finds both by their source.
  const source = { roomId: 'r', parentId: null, messageId: 'm', authorId: 'ben', excerpt: '' };
  const others = todo('others', { ownerId: 'ben', source });
  const { store, call } = await opened(todo('a'), todo('b'), others, todo('part', { parentId: 'a', source }));
  const first = store.current();
  expect(first.list.map(({ id }) => id)).toEqual(['a', 'b']);
  expect(first.forMessage('m').map(({ id }) => id)).toEqual(['others', 'part']);

  updated(todo('others', { ownerId: 'ben', source, title: 'Changed' }));
  // A change outside the list must keep the same array, not just an equal one.
  expect(store.current().list).toBe(first.list);
  updated(todo('a', { title: 'Changed' }));
  const now = store.current();
  expect(now.list[1]).toBe(first.list[1]);
  store.current().reload();
  // The copy has equal content in new objects. The store has to notice that nothing differs and
  // keep even its whole state object.
  await call(1).answer(JSON.parse(JSON.stringify([...now.todos.values()])));
  expect(store.current()).toBe(now);
});

test('counts follow the day', async () => {
  // Replaces the outer `at` within this test: days in March and local hours, because the end of
  // the day is local.
  const at = (day: number, hour = 12) => new Date(2027, 2, day, hour).toISOString();
  const { store } = await opened(
    todo('overdue', { dueAt: at(9) }),
    todo('tonight', { dueAt: at(10, 23) }),
    todo('suggested', { dueAt: at(10), suggestion: 'pending' }),
    todo('done', { dueAt: at(10), status: 'done' }),
    todo('tomorrow', { dueAt: at(11) }),
  );
  // `overdue` and `tonight` count. The pending suggestion, the done one and tomorrow's don't.
  expect(store.current().dueCount).toBe(2);
  const heard = jest.fn();
  store.subscribe(heard);
  // 11:00 plus 13 hours and a minute is 00:01 on the 11th. `tomorrow` is then due, and subscribers
  // hear of it without any event.
  await jest.advanceTimersByTimeAsync(13 * 3600_000 + 60_000);
  expect(heard).toHaveBeenCalled();
  expect(store.current().dueCount).toBe(3);
});

test('a load without an answer says nothing about what there is, and is tried again', async () => {
  const { store, call, calls } = open();
  await call(0).refuse(new ApiError('Lost.', 0));
  // `answered` tells a failed load apart from an empty list.
  expect(store.current()).toMatchObject({ answered: false });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(calls).toHaveLength(2);
  await call(1).answer([todo('a')]);
  expect(store.current()).toMatchObject({ answered: true, list: [todo('a')] });
});

test.each([
  ['there is a connection again', emitConnected],
  ['a change got no answer', () => doubtAfter(new ApiError('Lost.', 0))],
])('what was missed is loaded once %s', async (_what, happens) => {
  const { calls } = await opened();
  happens();
  // The first load plus exactly one more, made without moving the clock.
  expect(calls).toHaveLength(2);
});
