/*
 * Tests that a second try finds a workspace whose creation went unanswered, with the session and
 * the server's calls replaced by mocks.
 */
import { renderHook } from '@testing-library/react-native';
import { ApiError } from '#/core/server/request';
import { useCreateWorkspace } from './useCreateWorkspace';

const mockApi = {
  // Creating fails on every call, also on the second try, so that try can only succeed by finding
  // the workspace.
  createWorkspace: () => Promise.reject(new ApiError("Can't reach it.", 0)),
  workspaces: jest.fn(),
};
jest.mock('#/core/session/context', () => ({ useSession: () => ({ api: mockApi, me: { workspaces: [] } }) }));
jest.mock('#/core/server/api', () => ({
  createApi: (_server: string, _token: string, id: string) => ({
    // The role follows from the id, which is all that tells the two workspaces named Garden apart.
    me: async () => ({ workspace: { id }, member: { role: id === 'theirs' ? 'member' : 'owner' } }),
  }),
}));

test("after a lost answer the new workspace is found, and not a colleague's of the same name", async () => {
  const { result } = renderHook(useCreateWorkspace);
  const theirs = { id: 'theirs', name: 'Garden' };
  mockApi.workspaces.mockResolvedValue([theirs]);
  await expect(result.current('Garden')).rejects.toThrow("Can't reach it.");
  mockApi.workspaces.mockResolvedValue([theirs, { id: 'new', name: 'Garden' }]);
  expect(await result.current('Garden')).toMatchObject({ workspace: { id: 'new' } });
});
