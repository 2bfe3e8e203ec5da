import { act, fireEvent, screen } from '@testing-library/react-native';
import type { PermissionRequest } from '#/core/records/runs';
import { createPlace } from '#/core/workspace/testing';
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

const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const allowFirst = () => act(async () => fireEvent.press(screen.getAllByText('Allow')[0] as never));

test('a second tap allows nothing that has moved to where the first one was', async () => {
  const decidePermission = jest.fn(async () => {});
  const place = createPlace([], {
    api: { decidePermission } as never,
    loadPermissions: async () => {},
    member: () => undefined,
  });
  const waiting = (...ids: string[]) =>
    place.change({ state: { ...place.state(), permissions: ids.map(request) } });
  await waiting('gate', 'safe');
  place.show(<NeedsYou />);
  await pass(1000);
  await allowFirst();
  await waiting('safe');
  await allowFirst();
  expect(decidePermission.mock.calls).toEqual([['gate', 'allow']]);

  await pass(1000);
  await allowFirst();
  expect(decidePermission).toHaveBeenLastCalledWith('safe', 'allow');
});
