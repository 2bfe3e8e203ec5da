/*
 * Checks what the hook does about a linked message that its list lacks, with the server's answer
 * and the toast replaced. The rows stay empty and no older pages are offered, so the search ends
 * at once and the server is asked for the message. Each case gives that answer and how many
 * failure toasts it should lead to.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { message } from '#/core/workspace/fixtures';
import { inside } from '#/core/workspace/testing';
import { useFlash } from './flash';

const mockFail = jest.fn();
jest.mock('#/ui/toast', () => ({ useToast: () => ({ fail: mockFail }) }));

const thread = jest.fn();
const workspace = { api: { thread } } as unknown as WorkspaceContext;
const wrapper = inside(workspace);

test.each([
  ['it is gone', () => Promise.reject(new ApiError('No such message.', 404)), 1],
  ['it is a reply, or further back', () => Promise.resolve({ root: message('m0', 0), replies: [] }), 0],
  ['nobody answers', () => Promise.reject(new ApiError('No connection.', 0)), 0],
])('where a linked message should be, and %s', async (_what, answer, told) => {
  mockFail.mockClear();
  thread.mockImplementation(answer);
  const onEnd = jest.fn();
  const show = ({ behind }: { behind: boolean }) =>
    useFlash({ list: { current: null }, rows: [], flashId: 'm1', behind, onReached: () => {}, onEnd });
  const { rerender } = renderHook(show, { wrapper, initialProps: { behind: true } });
  // An empty async `act` lets effects and settled promises run. While `behind` is true the message
  // may still arrive, so nobody is asked.
  await act(async () => {});
  expect(thread).toHaveBeenCalledTimes(0);

  rerender({ behind: false });
  await act(async () => {});
  expect(thread).toHaveBeenCalledWith('m1');
  expect(onEnd).toHaveBeenCalled();
  expect(mockFail).toHaveBeenCalledTimes(told);
  thread.mockReset();
});
