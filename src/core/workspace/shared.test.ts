/*
 * Tries out a shared value on fake timers, with loads that the test answers or fails by hand in
 * the order it likes. The helper builds a store with a pause of 250 ms and records each load that
 * starts, so the length of loads tells how many requests went out. Tests subscribe to act as a
 * screen, settle loads, and move the clock past pauses, retries and dead connections.
 */
import { ApiError } from '#/core/server/request';
import { emitConnected } from './buses';
import { RETRY_DELAY, SLOW } from './retry';
import { createShared, type Shared } from './shared';

jest.useFakeTimers();

function open() {
  const loads: { answer(value: number): Promise<void>; fail(status: number): Promise<void> }[] = [];
  // Advancing by zero lets waiting promise callbacks run, so the store has taken in the answer by
  // the time this ends.
  const settled = () => jest.advanceTimersByTimeAsync(0);
  const load = () =>
    new Promise<number>((resolve, reject) => {
      loads.push({
        answer: (value) => {
          resolve(value);
          return settled();
        },
        fail: (status) => {
          reject(new ApiError('No.', status));
          return settled();
        },
      });
    });
  const store = createShared(load, 250);
  return {
    store,
    loads,
    show: () => store.subscribe(() => {}),
    last: () => loads.at(-1) as (typeof loads)[0],
    value: () => store.current().value,
  };
}

test('one load serves all screens, and what is asked for during a load is loaded once after it', async () => {
  const { store, loads, show, last } = open();
  show();
  show();
  // These three join into one load, which starts when the first is answered. The screen that comes
  // after it finds a current value and starts none.
  for (let times = 0; times < 3; times += 1) store.refresh();
  expect(loads).toHaveLength(1);
  await last().answer(1);
  expect(loads).toHaveLength(2);
  await last().answer(2);
  show();
  expect(loads).toHaveLength(2);
});

test('a load that died with its connection holds nothing up', async () => {
  const { store, loads, show, last, value } = open();
  show();
  store.refresh();
  jest.advanceTimersByTime(SLOW - 1);
  expect(loads).toHaveLength(1);
  jest.advanceTimersByTime(1);
  expect(loads).toHaveLength(2);
  await last().answer(2);
  // The first load answers after the one that replaced it. Its 1 is dropped, and no further load
  // follows.
  await loads[0]?.answer(1);
  expect(value()).toBe(2);
  expect(loads).toHaveLength(2);
  store.refresh();
  expect(loads).toHaveLength(3);
});

test('a burst of changes is loaded once, when it is over', async () => {
  const { store, loads, show, last } = open();
  show();
  await last().answer(1);
  for (let times = 0; times < 5; times += 1) {
    // Changes come at 100, 200, 300, 400 and 500 ms, closer together than the pause, so the wait
    // starts over with each. The load begins at 750 ms.
    jest.advanceTimersByTime(100);
    store.outdate();
  }
  jest.advanceTimersByTime(249);
  expect(loads).toHaveLength(1);
  jest.advanceTimersByTime(1);
  expect(loads).toHaveLength(2);
});

test.each<[string, (store: Shared<number>) => void]>([
  ['a change', (store) => store.outdate()],
  ['a lost connection', emitConnected as () => void],
])('%s that no screen saw is made up for by the next one', async (_, happen) => {
  const { store, loads, show, last, value } = open();
  const leave = show();
  await last().answer(1);
  leave();
  // Without a subscriber the news only puts the value in doubt. The next screen sees the old 1 at
  // once, and 2 when its load has answered.
  happen(store);
  jest.advanceTimersByTime(1000);
  expect(loads).toHaveLength(1);
  show();
  expect(value()).toBe(1);
  await last().answer(2);
  expect(value()).toBe(2);
});

test('a change that comes just before its screen goes is not forgotten', async () => {
  const { store, loads, show, last } = open();
  const leave = show();
  await last().answer(1);
  store.outdate();
  leave();
  jest.advanceTimersByTime(1000);
  expect(loads).toHaveLength(1);
  show();
  expect(loads).toHaveLength(2);
});

test('a value answers for what there is not only while nothing may have changed', async () => {
  const { store, show, last } = open();
  const current = () => store.current().current;
  show();
  expect(current()).toBe(false);
  await last().answer(1);
  expect(current()).toBe(true);
  store.outdate();
  expect(current()).toBe(false);
  // The pause ends here and the load starts, so the next change falls into it. Answer 2 therefore
  // doesn't make the value current; it takes a load that began after that change.
  jest.advanceTimersByTime(250);
  // Another change comes before the answer, which may not know of it.
  store.outdate();
  await last().answer(2);
  expect(current()).toBe(false);
  jest.advanceTimersByTime(250);
  await last().answer(3);
  expect(current()).toBe(true);
});

test('what an event tells is not undone by an answer that began before it', async () => {
  const { store, show, last, value } = open();
  show();
  await last().answer(1);
  store.refresh();
  store.change((now) => now + 10);
  expect(value()).toBe(11);
  await last().answer(1);
  expect(value()).toBe(11);
  store.refresh();
  await last().answer(2);
  expect(value()).toBe(2);
});

test('a failed load leaves what is shown, and is made up for unless the server refused it', async () => {
  const { store, loads, show, last } = open();
  show();
  await last().answer(1);
  store.refresh();
  // A failure with status 0 is tried again by itself after RETRY_DELAY, which makes the third
  // load. After the 403 below, the count stays at 4.
  await last().fail(0);
  expect(store.current()).toMatchObject({ value: 1, failure: { error: new ApiError('No.', 0) } });
  jest.advanceTimersByTime(RETRY_DELAY);
  expect(loads).toHaveLength(3);
  await last().answer(2);
  expect(store.current()).toEqual({ value: 2, current: true });
  store.refresh();
  await last().fail(403);
  jest.advanceTimersByTime(RETRY_DELAY);
  expect(loads).toHaveLength(4);
});
