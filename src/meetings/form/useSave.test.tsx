import { act, renderHook } from '@testing-library/react-native';
import { ApiError, request } from '#/core/server/request';
import { inside } from '#/core/workspace/testing';
import type { MeetingForm } from './useMeetingForm';
import { useSave } from './useSave';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('#/ui/navigation', () => ({ goBack: jest.fn() }));
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
  me: { id: 'ana' },
});

const form = {
  plan: { remindMinutes: 10, note: '' },
  schedule: {
    startsAt: '2027-03-11T15:00:00.000Z',
    durationMinutes: 30,
    timeZone: 'Europe/Lisbon',
    repeat: null,
    repeatUntil: null,
  },
  title: 'Lamp oil',
  invited: ['ben'],
  notify: true,
  tellsOthers: true,
  setNotify: () => {},
  kept: { send: (work: () => Promise<unknown>) => work() },
} as unknown as MeetingForm;

test('a huddle whose answer got lost is not planned a second time, and nobody told twice', async () => {
  const meetings: object[] = [];
  const told: unknown[] = [];
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method, path, body) => {
    if (method === 'GET') return meetings;
    const { startsAt, notify, ...plan } = body as { startsAt: string; notify: boolean };
    told.push(notify);
    const meeting = {
      ...plan,
      id: 'm1',
      hostId: 'ana',
      firstStartsAt: startsAt,
      invitees: [{ memberId: 'ben', response: 'none' }],
    };
    if (path !== '/api/meetings') return meeting;
    meetings.push(meeting);
    throw new ApiError('No connection.', 0);
  });
  const { result } = renderHook(() => useSave(form), { wrapper });
  await act(() => result.current.save());
  expect(result.current.busy).toBe(false);
  await act(() => result.current.save());
  expect(result.current.busy).toBe(true);
  expect(meetings).toHaveLength(1);
  expect(told).toEqual([true, false]);
});
