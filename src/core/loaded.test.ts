/*
 * Checks what a screen sees of its loads when answers come late, out of order, or not at all.
 * Hooks run against a server made of open promises: each call is kept under its number, counted
 * from 0, and the test settles it when it likes. Fake timers drive the pauses and retries. The
 * lists of what was asked prove the absence of needless calls as much as the presence of needed
 * ones.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useLoaded } from './loaded';
import { type Page, usePages } from './pages';
import { ApiError } from './server/request';
import { useTypedText } from './typedText';
import { doubtAfter, emitConnected } from './workspace/buses';

// The fake clock moves `Date.now` too, by which the loader judges how long a load has taken.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Calls that wait for their answers. */
function createServer() {
  const calls: { asked: unknown[]; answer: (value: unknown) => void; refuse: (error: Error) => void }[] = [];
  // The promise stays open until the test settles it through the functions kept here.
  const ask = (...asked: unknown[]) =>
    new Promise<never>((answer, refuse) => calls.push({ asked, answer: answer as () => void, refuse }));
  return {
    ask,
    asked: () => calls.map(({ asked }) => asked.join(' ')),
    // The async `act` lets the loader's continuation and the drawing finish before the next
    // expectation. A number without a call does nothing, so a missing call shows up only in what
    // is expected afterwards.
    answer: (call: number, value: unknown) => act(async () => calls[call]?.answer(value)),
    refuse: (call: number, error: Error) => act(async () => calls[call]?.refuse(error)),
  };
}

function openTask({ keep = false } = {}) {
  const server = createServer();
  const hook = renderHook(
    ({ id }: { id: string | null }) => useLoaded<string, string[]>(id, server.ask, { keep }),
    { initialProps: { id: 'a' } as { id: string | null } },
  );
  return { server, ask: (id: string | null) => hook.rerender({ id }), now: () => hook.result.current };
}

test('the newest answer wins, whichever comes first', async () => {
  const { server, now } = openTask();
  expect(now()).toMatchObject({ value: undefined, loading: true });
  // `void` keeps the promise from `act`, which would otherwise wait for an answer that the test
  // gives later.
  act(() => void now().reload());
  act(() => void now().reload());

  await server.answer(1, ['second']);
  expect(now().value).toEqual(['second']);
  await server.answer(2, ['third']);
  // The first load began before the one now shown, so its answer is dropped. The second one
  // counted above, because the third was still open.
  await server.answer(0, ['first']);
  expect(now()).toMatchObject({ value: ['third'], loading: false });
});

test('another thing shows nothing of the one before, neither its late answer nor what was done to it', async () => {
  const { server, ask, now } = openTask();
  await server.answer(0, ['of a']);
  // Keeps the functions of the loader for `a`, as an action still running there would.
  const before = now();
  act(() => void before.reload());

  ask('b');
  expect(now()).toMatchObject({ value: undefined, current: false, loading: true });
  await server.answer(1, ['of a']);
  act(() => before.show(['done to a']));
  expect(now().value).toBeUndefined();
  await server.answer(2, ['of b']);
  expect(now()).toMatchObject({ value: ['of b'], current: true });

  // A new loader starts out as loading, but with null nothing is asked, so the hook must not
  // report a wait.
  ask(null);
  expect(now()).toMatchObject({ value: undefined, loading: false });
});

test('a filtered list stays until the new filter is answered', async () => {
  const { server, ask, now } = openTask({ keep: true });
  await server.answer(0, ['all']);
  // With `keep` both filters share one loader, so the old value stays, and `current` tells that it
  // answers another request.
  ask('b');
  expect(now()).toMatchObject({ value: ['all'], current: false, loading: true });
  // An empty list is an answer like any other: `current` is what lets a screen say that there is
  // nothing.
  await server.answer(1, []);
  expect(now()).toMatchObject({ value: [], current: true });
});

test('a failure keeps what is shown, and only a lost call is repeated', async () => {
  const { server, now } = openTask();
  await server.answer(0, ['shown']);
  act(() => void now().reload());
  await server.refuse(1, new ApiError('No connection.', 0));
  expect(now()).toMatchObject({ value: ['shown'], error: 'No connection.', gone: false, loading: false });

  // Status 0 means that no answer came, so the loader asks again by itself within this time.
  act(() => jest.advanceTimersByTime(10_000));
  await server.refuse(2, new ApiError('No such task.', 404));
  expect(now()).toMatchObject({ value: ['shown'], error: 'No such task.', gone: true });
  // A refusal would only be repeated, so no timer is left to ask a fourth time.
  act(() => jest.advanceTimersByTime(60_000));
  expect(server.asked()).toHaveLength(3);

  act(() => void now().reload());
  await server.answer(3, ['back']);
  expect(now()).toMatchObject({ value: ['back'], error: undefined, gone: false });
});

test("an action's answer stands over a load that began before it, not over later ones", async () => {
  const { server, now } = openTask();
  await server.answer(0, ['one', 'two']);
  act(() => void now().reload());
  // The change is made at once and kept for the load on its way, whose answer still contains
  // `one`.
  act(() => now().change((items) => items.filter((item) => item !== 'one')));
  expect(now().value).toEqual(['two']);
  await server.answer(1, ['one', 'two', 'three']);
  expect(now().value).toEqual(['two', 'three']);

  act(() => void now().reload());
  // This load began after the change, so its answer stands as it is, and `one` returns.
  await server.answer(2, ['one']);
  expect(now().value).toEqual(['one']);
});

test('an answer that says the same draws nothing, and of another one what is new', async () => {
  const server = createServer();
  let drawn = 0;
  const hook = renderHook(() => {
    drawn += 1;
    return useLoaded<string, { items: { id: string; at: number[] }[] }>('list', server.ask);
  });
  // Makes new objects each time, so that two of them can be identical only if the loader reused
  // the old one.
  const item = (id: string) => ({ id, at: [1] });
  await server.answer(0, { items: [item('a'), item('b')] });
  const before = hook.result.current.value?.items ?? [];
  const drawnBefore = drawn;

  await act(async () => emitConnected());
  await server.answer(1, { items: [item('a'), item('b')] });
  // The load ran, but a reload behind a shown answer isn't reported as loading, and an equal
  // answer keeps the old value.
  expect(drawn).toBe(drawnBefore);

  await act(async () => emitConnected());
  await server.answer(2, { items: [item('new'), item('a'), { id: 'b', at: [2] }] });
  const after = hook.result.current.value?.items ?? [];
  expect(after).toEqual([item('new'), item('a'), { id: 'b', at: [2] }]);
  // `a` moved from the first place to the second and is still the same object, while `b` has
  // changed.
  expect(after[1]).toBe(before[0]);
});

test('what is loaded again only by hand is another thing each time, also from the same address', async () => {
  const server = createServer();
  const hook = renderHook(() => useLoaded<string, object>('app', server.ask, { fixed: true }));
  await server.answer(0, { url: '/page' });
  const failed = hook.result.current.value;
  act(() => void hook.result.current.reload());
  // With `fixed` a reload is reported as loading even though a value is shown.
  expect(hook.result.current.loading).toBe(true);
  await server.answer(1, { url: '/page' });
  expect(hook.result.current.value).not.toBe(failed);
});

test('a burst of events loads once', async () => {
  const { server, now } = openTask();
  await server.answer(0, []);
  const each100ms = (reload: () => void) => {
    for (let count = 0; count < 4; count++) {
      act(reload);
      act(() => jest.advanceTimersByTime(100));
    }
  };
  // The first call sets the timer and the other three leave it alone, so it ends at 400, just as
  // the loop does.
  each100ms(() => now().reloadWithin(400));
  expect(server.asked()).toHaveLength(2);
  await server.answer(1, []);
  // Here each call starts the pause anew. The last comes at 300, so the load begins at 550, which
  // is 150 after the loop.
  each100ms(() => now().reloadAfter(250));
  expect(server.asked()).toHaveLength(2);
  act(() => jest.advanceTimersByTime(150));
  expect(server.asked()).toHaveLength(3);
});

test('news during a slow load starts no other one beside it, and is loaded after it', async () => {
  const { server, now } = openTask();
  // Each round's pause ends during the open load, which plans one following load for all five.
  for (let second = 0; second < 5; second++) {
    act(() => now().reloadWithin(400));
    act(() => jest.advanceTimersByTime(1000));
  }
  expect(server.asked()).toHaveLength(1);
  // The answer starts the following load at once, since news came while it was awaited.
  await server.answer(0, ['old']);
  act(() => jest.advanceTimersByTime(400));
  await server.answer(1, ['new']);
  act(() => jest.advanceTimersByTime(1000));
  expect(server.asked()).toHaveLength(2);
  expect(now().value).toEqual(['new']);
});

test('news does not wait for a load that the connection has lost', async () => {
  const { server, now } = openTask();
  act(() => now().reloadWithin(400));
  // The first load is still open, but has taken too long by now, so the planned one starts beside
  // it.
  act(() => jest.advanceTimersByTime(11_000));
  expect(server.asked()).toHaveLength(2);
  await server.answer(1, ['new']);
  // The failure of an overtaken load is ignored, or it would put an error over the newer answer.
  await server.refuse(0, new ApiError('No connection.', 0));
  expect(now()).toMatchObject({ value: ['new'], error: undefined, loading: false });
});

function openPages() {
  const server = createServer();
  const hook = renderHook(
    ({ filter }: { filter: string }) => usePages<string, Page<string>>(filter, server.ask),
    {
      initialProps: { filter: 'all' },
    },
  );
  const now = () => hook.result.current;
  return {
    server,
    now,
    filter: (filter: string) => hook.rerender({ filter }),
    reload: () => act(() => void now().reload()),
    more: () =>
      act(
        () =>
          void now()
            .more?.()
            .catch(() => {}),
      ),
  };
}

test('an older page joins only the list that it was asked from, and is asked for again from a newer one', async () => {
  const { server, now, filter, reload, more } = openPages();
  await server.answer(0, { items: ['c'], next: 'b' });
  more();
  // Asking twice during one load brings a single call for the page.
  more();
  expect(server.asked()).toEqual(['all', 'all b']);
  await server.refuse(1, new Error('No answer.'));

  more();
  reload();
  await server.answer(3, { items: ['d'], next: 'c' });
  // This page was asked from the list that ended in `c`. The list now ends in `d`, so it is
  // dropped and the page after `d` is asked for.
  await server.answer(2, { items: ['b'] });
  expect(now().items).toEqual(['d']);
  await server.answer(4, { items: ['c'], next: 'b' });
  expect(now().items).toEqual(['d', 'c']);

  more();
  filter('mine');
  await server.answer(6, { items: ['mine'], next: 'older' });
  await server.answer(5, { items: ['b'] });
  expect(now().items).toEqual(['mine']);
  expect(server.asked()).toEqual(['all', 'all b', 'all b', 'all', 'all c', 'all b', 'mine']);
});

test('loading again brings as much as is shown, also of what came meanwhile', async () => {
  const { server, now, reload, more } = openPages();
  await server.answer(0, { items: ['f', 'e'], next: 'd' });
  reload();
  more();
  await server.answer(2, { items: ['d', 'c'], next: 'b' });
  // Two items come back where four are shown, so the list waits for the page from `e` before it
  // changes.
  await server.answer(1, { items: ['g', 'f'], next: 'e' });
  expect(now().items).toEqual(['f', 'e', 'd', 'c']);
  await server.answer(3, { items: ['e', 'd'], next: 'c' });
  expect(now()).toMatchObject({ items: ['g', 'f', 'e', 'd'], loading: false });
  expect(server.asked()).toEqual(['all', 'all', 'all d', 'all e']);

  more();
  await server.answer(4, { items: ['c'] });
  reload();
  // Five items come where five were shown, yet the last page is loaded as well: `c` was on screen
  // and would otherwise drop out.
  await server.answer(5, { items: ['h', 'g', 'f', 'e', 'd'], next: 'c' });
  await server.answer(6, { items: ['c'] });
  expect(now()).toMatchObject({ items: ['h', 'g', 'f', 'e', 'd', 'c'], more: undefined });
});

test('typing is followed after a pause, and an emptied field at once', () => {
  const hook = renderHook(({ text }: { text: string }) => useTypedText(text), { initialProps: { text: '' } });
  hook.rerender({ text: 'p' });
  act(() => jest.advanceTimersByTime(200));
  hook.rerender({ text: 'pl' });
  // By now 400 ms have passed since `p`, but only 200 since `pl`, and each key starts the pause
  // anew.
  act(() => jest.advanceTimersByTime(200));
  expect(hook.result.current).toBe('');
  act(() => jest.advanceTimersByTime(50));
  expect(hook.result.current).toBe('pl');
  hook.rerender({ text: '' });
  expect(hook.result.current).toBe('');
});

test.each([
  ['the connection was gone', emitConnected],
  ['a change got no answer', () => doubtAfter(new ApiError('No connection.', 0))],
])('what is shown is asked for again once %s, unless it never changes', async (_, happens) => {
  const server = createServer();
  // Both hooks share one server, so call 0 is the list and call 1 the fixed text.
  renderHook(() => [useLoaded('list', server.ask), useLoaded('version 1', server.ask, { fixed: true })]);
  await server.answer(0, []);
  await server.answer(1, 'text');
  act(() => happens());
  // The fixed one has its answer already. Without one, a new connection would have made it ask
  // again.
  expect(server.asked()).toEqual(['list', 'version 1', 'list']);
});
