import { accountCalls } from './api/account';
import { agentCalls } from './api/agents';
import { conversationCalls } from './api/conversations';
import { fileCalls } from './api/files';
import { messageCalls } from './api/messages';
import { projectCalls } from './api/projects';
import { runCalls } from './api/runs';
import { taskCalls } from './api/tasks';
import { uploadCalls } from './api/uploads';
import { workspaceCalls } from './api/workspace';
import { callsTo } from './calls';

export type Api = ReturnType<typeof createApi>;

/**
 * The general server client of one account and workspace. Signed out, it has neither token nor
 * workspace. Ids go into paths as they are, but for the few that a call encodes.
 */
export function createApi(server: string, token: string | null, workspaceId: string | null) {
  const calls = callsTo(server, token, workspaceId);
  return {
    server,
    token,
    workspaceId,
    ...accountCalls(calls),
    ...workspaceCalls(calls),
    ...conversationCalls(calls),
    ...messageCalls(calls),
    ...fileCalls(calls),
    ...runCalls(calls),
    ...agentCalls(calls),
    ...taskCalls(calls),
    ...projectCalls(calls),
    ...uploadCalls(server, token, workspaceId),
  };
}
