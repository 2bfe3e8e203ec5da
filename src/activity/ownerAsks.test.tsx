/*
 * Plays the server by hand: each test opens the provider over a fake API, answers its calls one by
 * one and looks at the ids that a reader below the provider sees. Remembered answers live in a
 * module and outlast a test, so the tests share no member ids.
 */
import { act } from '@testing-library/react-native';
import type { OwnerAsk } from '#/core/records/inbox';
import { emitConnected, emitWorkspaceEvent } from '#/core/workspace/buses';
import { person } from '#/core/workspace/fixtures';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { type OwnerAsks, OwnerAsksProvider, useOwnerAsks } from './ownerAsks';

/**
 * Filled by `open` before it renders, since the mocked factory reads it when the provider creates
 * its API. Jest lifts the mock above the imports and lets it refer to outside variables whose
 * names start with `mock`.
 */
let mockApi: object;
jest.mock('./ownerAsksApi', () => ({ createOwnerAsksApi: () => mockApi }));

const ask = (id: string, fields: Partial<OwnerAsk> = {}) =>
  ({ id, status: 'open', canDecide: true, ...fields }) as OwnerAsk;

/**
 * Replaced on each render of `Reader`, so tests ask `now()` again instead of holding on to one
 * value.
 */
let current: OwnerAsks;
function Reader() {
  current = useOwnerAsks();
  return null;
}

function open(memberId: string, features = ['owner-access']) {
  const calls = createCalls();
  mockApi = calls.api('list', 'decide', 'confirm');
  const place = createPlace(features, { me: person(memberId) });
  const { unmount } = place.show(
    <OwnerAsksProvider>
      <Reader />
    </OwnerAsksProvider>,
  );
  const ids = (list: OwnerAsk[]) => list.map(({ id }) => id);
  return {
    ...calls,
    place,
    unmount,
    now: () => current,
    asks: () => ids(current.asks),
    waiting: () => ids(current.waiting),
  };
}

test('an answered ask waits no more, though an older list still says so', async () => {
  const { answer, now, asks, waiting } = open('ana');
  await answer('list', [ask('a'), ask('b'), ask('c', { canDecide: false })]);
  expect(waiting()).toEqual(['a', 'b']);
  // Starts a second load. It's left unanswered until 'a' has been declined, so its answer is the
  // older one.
  await act(async () => emitWorkspaceEvent({ type: 'permissions.changed' }));
  act(() => void now().decide('a', { action: 'decline' }));
  await answer('decide', ask('a', { status: 'declined' }));
  expect(waiting()).toEqual(['b']);
  await answer('list', [ask('a'), ask('b')]);
  expect([asks(), waiting()]).toEqual([['a', 'b'], ['b']]);
  act(() => void now().confirm('new', true));
  await answer('confirm', ask('new', { canDecide: false }));
  expect(asks()).toEqual(['new', 'a', 'b']);
});

test('what was asked without a connection shows once there is one', async () => {
  const { answer, asks } = open('ben');
  await answer('list', []);
  await act(async () => emitConnected());
  await answer('list', [ask('missed')]);
  expect(asks()).toEqual(['missed']);
});

test('asks are there when their person comes back, and nobody else reads them', async () => {
  const first = open('cleo');
  await first.answer('list', [ask('mine')]);
  first.unmount();
  expect(open('emi').asks()).toEqual([]);
  expect(open('cleo').asks()).toEqual(['mine']);
  // Without the feature even cleo's remembered list stays hidden, and no call is waiting.
  const without = open('cleo', []);
  expect([without.asks(), without.open()]).toEqual([[], []]);
});
