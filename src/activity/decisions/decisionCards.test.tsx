/*
 * Checks when a press on a waiting card counts and when it is ignored. Each test puts requests
 * into the state of a test workspace, renders the list, lets fake time pass and presses buttons by
 * their text. A change that moves or grows cards makes the buttons deaf for a while, and 1000 ms
 * is long enough for them to work again, so the order of change, pass and press decides the
 * result.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { PermissionRequest } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { run } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { WaitingList } from '../agentWork/waiting';
import { NeedsYou } from '../needsYou/needsYou';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const request = (id: string): PermissionRequest => ({
  id,
  runId: 'r',
  agentMemberId: 'scout',
  roomId: 'harbour',
  status: 'pending',
  summary: `Open ${id}`,
});

/**
 * The async act also lets settled promises run their callbacks, such as the toast and the reload
 * after a decision, before the test goes on.
 */
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
/**
 * Takes the first match in rendered order, so the same name can hit another card once the list has
 * changed. Without a match getAllByText throws, so a vanished button cannot pass for an ignored
 * press.
 */
const press = (name: string) => act(async () => void fireEvent.press(screen.getAllByText(name)[0] as never));
const allowFirst = () => press('Allow');

test('a second tap allows nothing that has moved to where the first one was', async () => {
  const decidePermission = jest.fn(async () => {});
  const place = createPlace([], {
    api: { decidePermission } as never,
    // DecisionCard calls this after each decision. Here it changes nothing, so gate stays in the
    // list until the test takes it out.
    loadPermissions: async () => {},
    member: () => undefined,
  });
  const waiting = (...ids: string[]) =>
    place.change({ state: { ...place.state(), permissions: ids.map(request) } });
  await waiting('gate', 'safe');
  place.show(<NeedsYou />);
  await pass(1000);
  await allowFirst();
  // With gate gone, the first Allow belongs to safe. The next press follows with no time in
  // between and has to be dropped.
  await waiting('safe');
  await allowFirst();
  expect(decidePermission.mock.calls).toEqual([['gate', 'allow']]);

  await pass(1000);
  await allowFirst();
  expect(decidePermission).toHaveBeenLastCalledWith('safe', 'allow');
});

test('while one decision is on its way there is no other, and a refused one may have been taken elsewhere', async () => {
  const calls = createCalls();
  const loadPermissions = jest.fn(async () => {});
  const place = createPlace([], {
    api: calls.api('decidePermission') as never,
    loadPermissions,
    member: () => undefined,
  });
  await place.change({ state: { ...place.state(), permissions: [request('gate')] } });
  place.show(<NeedsYou />);
  await pass(1000);
  await allowFirst();
  await press('Deny');
  expect(calls.open()).toHaveLength(1);

  await calls.refuse('decidePermission', new Error('Already decided.'));
  expect(loadPermissions).toHaveBeenCalledTimes(1);
  // The refused call is no longer open, so the one counted below is this Deny. It needs no wait,
  // because the refusal has moved no card.
  await press('Deny');
  expect(calls.open()).toHaveLength(1);
});

test('a request that is edited under the finger is approved only once there was time to read it', async () => {
  const approveRun = jest.fn(async () => {});
  const decidePermission = jest.fn(async () => {});
  const place = createPlace([], {
    api: { decidePermission } as never,
    approveRun,
    loadApprovals: async () => {},
    loadPermissions: async () => {},
    member: () => undefined,
    displayName: () => 'Luca',
  });
  const ask = (text: string) =>
    place.change({ state: { ...place.state(), approvals: [{ run: run('r'), where: '#harbour', text }] } });
  await place.change({ state: { ...place.state(), permissions: [request('gate')] } });
  await ask('Sort the tickets');
  place.show(<NeedsYou />);
  await pass(1000);
  await ask('Delete the tickets');
  await press('Approve');
  expect(approveRun).not.toHaveBeenCalled();
  // The cards beside it have grown with it.
  await allowFirst();
  expect(decidePermission).not.toHaveBeenCalled();
  await pass(1000);
  await press('Approve');
  expect(approveRun).toHaveBeenCalledTimes(1);
});

test('what changes all the time and moves no card keeps nobody from deciding', async () => {
  const approveRun = jest.fn(async () => {});
  const place = createPlace([], {
    approveRun,
    loadApprovals: async () => {},
    member: () => undefined,
    displayName: () => 'Luca',
  });
  const laptop = { id: 'laptop', name: 'Laptop', online: false, ownerMemberId: 'ana' };
  const waiting = Array.from({ length: 9 }, (_, n) =>
    run(`r${n}`, { status: 'queued', gatewayId: 'laptop' }),
  );
  const queue = (position: number) =>
    place.change({
      state: {
        ...place.state(),
        gateways: mapById([laptop]),
        runs: mapById(waiting.slice(0, position)),
        approvals: [{ run: run('r', { position }), where: '#harbour', text: 'Sort the tickets' }],
      },
    });
  await queue(1);
  place.show(<NeedsYou />);
  // Seven changes 200 ms apart take 1400 ms, and the last comes right before the press. If each
  // new position started the wait again, Approve would still be deaf there.
  for (let position = 2; position < 9; position++) {
    await pass(200);
    await queue(position);
  }
  await press('Approve');
  expect(approveRun).toHaveBeenCalledTimes(1);
});

function CutShort() {
  const { permissions, approvals, interrupted } = useWorkspaceValue(({ state }) => state);
  return <WaitingList waiting={{ interrupted, permissions, approvals, asks: [], held: [], todos: [] }} />;
}

test('what comes or grows among cut short runs pushes none of their buttons under the finger', async () => {
  const recoverRun = jest.fn(async () => {});
  const place = createPlace([], {
    api: { recoverRun } as never,
    member: () => undefined,
    displayName: () => 'Scout',
  });
  const cutShort = (...restartWarnings: string[]) => ({
    interrupted: [{ run: run('r'), where: '#harbour', text: '', restartWarnings }],
  });
  await place.change({ state: { ...place.state(), ...cutShort() } });
  place.show(<CutShort />);
  const ask = (text: string) => ({ approvals: [{ run: run('asked'), where: '#harbour', text }] });
  const changes = [
    { permissions: [request('gate')] },
    ask('Sort them'),
    ask('Delete them'),
    cutShort('Twice?'),
  ];
  // Each change is spread over the state that the earlier ones left, so the permission, the edited
  // approval and the warning add up. The 1000 ms before each one make the button ready again, so
  // an ignored press is due to that change alone.
  for (const news of changes) {
    await pass(1000);
    await place.change({ state: { ...place.state(), ...news } });
    await press('Leave it');
    expect(recoverRun).not.toHaveBeenCalled();
  }
  await pass(1000);
  await press('Leave it');
  expect(recoverRun).toHaveBeenCalledTimes(1);
});
