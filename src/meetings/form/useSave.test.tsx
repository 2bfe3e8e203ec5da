/*
 * Runs the save hook against a pretend server that stores a new huddle and then fails to answer.
 * The hook must look for the huddle in the list and count it as saved only if it matches what was
 * sent.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiError, request } from '#/core/server/request';
import { createOnce } from '#/core/workspace/once';
import { inside } from '#/core/workspace/testing';
import type { MeetingForm } from './useMeetingForm';
import { useSave } from './useSave';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('#/ui/navigation', () => ({ goBack: jest.fn() }));
// `ApiError` stays the real class; only `request` is replaced.
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
  me: { id: 'ana' },
});

const once = createOnce();

/**
 * Without a `meeting`, the hook takes the path that creates one.
 */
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
  kept: {
    send: (work: () => Promise<unknown>) => work(),
    once: (making: object) => once({ ...making, asked: '' } as Parameters<typeof once>[0]),
  },
} as unknown as MeetingForm;

test.each([
  ['planned', 'ben', true],
  ['not planned when only one like it for somebody else is there', 'cleo', false],
])('a huddle whose answer got lost is %s', async (_, guest, isSaved) => {
  const meetings: object[] = [];
  // The huddle is stored before the error is thrown, so the next GET finds it. `startsAt` comes
  // back as `firstStartsAt`, the name that the comparison reads.
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method, path, body) => {
    if (method === 'GET') return meetings;
    expect(path).toBe('/api/meetings');
    const { startsAt, ...plan } = body as { startsAt: string };
    const invitees = ['ana', guest].map((memberId) => ({ memberId, response: 'none' }));
    meetings.push({ ...plan, id: 'm1', hostId: 'ana', firstStartsAt: startsAt, invitees });
    throw new ApiError('No connection.', 0);
  });
  const { result } = renderHook(() => useSave(form), { wrapper });
  await act(() => result.current.save());
  // After a success `busy` stays true, so it tells here whether the save went through.
  expect(result.current.busy).toBe(isSaved);
  // Even when no match is found, the huddle isn't posted again.
  expect(meetings).toHaveLength(1);
});
