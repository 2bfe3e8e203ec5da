/*
 * Checks when the overview store loads and what it shows meanwhile, on a fake clock and with loads
 * that each test answers or fails by hand. `open` makes a fresh store and records every load it
 * begins, so a test can count them. A subscription stands for a screen, and changes and
 * connections arrive over the same buses that the store listens to.
 */
import type { KnowledgeOverview } from '#/core/records/knowledge';
import { emitAcceptedEvent, emitConnected } from '#/core/workspace/buses';
import { createOverviewStore } from './overviewStore';

jest.useFakeTimers();

const overview = (needsYou: number) => ({ index: {}, pages: [], proposals: [], needsYou }) as unknown;

function open() {
  const loads: { answer(needsYou: number): Promise<void>; fail(): Promise<void> }[] = [];
  // Moves the clock by nothing but lets promise callbacks run, so the store has taken the answer,
  // and begun any load that follows it, before the test goes on.
  const settled = () => jest.advanceTimersByTimeAsync(0);
  const load = () =>
    new Promise<KnowledgeOverview>((resolve, reject) => {
      loads.push({
        answer: (needsYou) => {
          resolve(overview(needsYou) as KnowledgeOverview);
          return settled();
        },
        fail: () => {
          reject(new Error('No.'));
          return settled();
        },
      });
    });
  const store = createOverviewStore(load);
  return {
    store,
    loads,
    show: () => store.subscribe(() => {}),
    // The cast hides the undefined of an empty list, so a load must have begun before this is
    // used.
    last: () => loads.at(-1) as (typeof loads)[0],
    needsYou: () => store.current().overview?.needsYou,
  };
}

const change = () => emitAcceptedEvent({ type: 'knowledge.changed', pageId: 'p' });

test('one load serves all screens, and what is asked for during a load is loaded once after it', async () => {
  const { store, loads, show, last } = open();
  show();
  show();
  // All three set the same flag while the first load runs, which makes 2 loads in the end and not
  // 4.
  for (let times = 0; times < 3; times += 1) store.refresh();
  expect(loads).toHaveLength(1);
  await last().answer(1);
  expect(loads).toHaveLength(2);
  await last().answer(2);
  // Nothing has changed since the second load began, so one more screen gets what is already
  // there.
  show();
  expect(loads).toHaveLength(2);
});

test('a burst of changes is loaded once, when it is over', async () => {
  const { loads, show, last } = open();
  show();
  await last().answer(1);
  for (let times = 0; times < 5; times += 1) {
    jest.advanceTimersByTime(100);
    change();
  }
  // Each change restarts the wait of 250 ms, and the gaps of 100 ms never let it run out. After
  // the last change, 249 ms are too few and one more begins the load.
  jest.advanceTimersByTime(249);
  expect(loads).toHaveLength(1);
  jest.advanceTimersByTime(1);
  expect(loads).toHaveLength(2);
});

test.each([
  ['a change', change],
  ['a lost connection', emitConnected],
])('%s that no screen saw is made up for by the next one', async (_, happen) => {
  const { loads, show, last, needsYou } = open();
  const leave = show();
  await last().answer(1);
  leave();
  happen();
  jest.advanceTimersByTime(1000);
  expect(loads).toHaveLength(1);
  show();
  // The earlier overview stays readable while the load that this screen began is still open.
  expect(needsYou()).toBe(1);
  await last().answer(2);
  expect(needsYou()).toBe(2);
});

test('a change that comes just before its screen goes is not forgotten', async () => {
  const { loads, show, last } = open();
  const leave = show();
  await last().answer(1);
  change();
  leave();
  // The planned load comes due after 250 ms, finds no screen and does nothing. The store stays
  // outdated, so the next screen loads at once.
  jest.advanceTimersByTime(1000);
  expect(loads).toHaveLength(1);
  show();
  expect(loads).toHaveLength(2);
});

test('a failed load leaves what is shown, and the next good one clears its error', async () => {
  const { store, show, last, needsYou } = open();
  show();
  await last().answer(1);
  // A connection loads without the wait that a change has, so there is a load to fail right away.
  emitConnected();
  await last().fail();
  expect(needsYou()).toBe(1);
  expect(store.current().failure).toEqual({ error: new Error('No.') });
  store.refresh();
  await last().answer(2);
  expect(store.current()).toEqual({ overview: overview(2), failure: null });
});
