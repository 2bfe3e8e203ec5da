/*
 * Builds the requests that create, change, pause and delete agents and that manage their sharing,
 * memories and permission rules. Apart from creating, each request has the agent's id in its path.
 * Calls that answer a remembered fact share the `asFact` check, while forgetting one accepts an
 * answer without it. Nothing is kept between calls, so a caller takes the new state from an answer
 * or reads it again.
 */
import type {
  AgentShare,
  AgentStats,
  MemoryFact,
  MemoryScope,
  PermissionRule,
  ShareMode,
} from '#/core/records/agents';
import { asMember, listOf, recordOf, text } from '#/core/records/check';
import type { Calls, Fields } from '../calls';

/**
 * Sent whole with a PUT, so changing one field still means passing all three, the unchanged ones
 * with their present values.
 */
export interface AgentSharing {
  mode: ShareMode;
  /** Empty unless the mode is "people". */
  people: AgentShare[];
  requireApproval: boolean;
}

/**
 * Names just these three fields. The scope and expiry that other calls send are not looked at
 * here.
 */
const asFact = recordOf<MemoryFact>({ id: text, content: text, createdAt: text });

/** An agent's settings, sharing, memory and standing permissions. */
export function agentCalls({ send, read, list, answer }: Calls) {
  return {
    createAgent: (fields: Fields = {}) => read(asMember, 'POST', '/api/agents', fields),
    updateAgent: (agentId: string, changes: Fields) =>
      read(asMember, 'PATCH', `/api/agents/${agentId}`, changes),
    deleteAgent: (agentId: string) => send('DELETE', `/api/agents/${agentId}`),
    shareAgent: (agentId: string, sharing: AgentSharing) =>
      read(asMember, 'PUT', `/api/agents/${agentId}/sharing`, sharing),
    agentStats: (agentId: string) => answer<AgentStats>(['recent'], 'GET', `/api/agents/${agentId}/stats`),
    // Sends the wanted state, not a toggle, so repeating the call with the same value asks for the
    // same thing.
    pauseAgent: (agentId: string, paused: boolean) =>
      send('POST', `/api/agents/${agentId}/pause`, { paused }),

    memories: (agentId: string) => read(listOf(asFact), 'GET', `/api/agents/${agentId}/memories`),
    // Options that are empty, null or left out add no key to the body, because spreading a falsy
    // value adds nothing. With the content "Likes tea", the scope "project" and a null `roomId`,
    // the body is just the content.
    remember: (
      agentId: string,
      content: string,
      { createdAt, scope, roomId }: { createdAt?: string; scope?: MemoryScope; roomId?: string | null } = {},
    ) =>
      read(asFact, 'POST', `/api/agents/${agentId}/memories`, {
        content,
        ...(createdAt && { createdAt }),
        // The server's own default, which older servers don't know by name.
        ...(scope && scope !== 'project' && { scope }),
        ...(roomId && { roomId }),
      }),
    /** Answers the removed fact, so that it can be remembered again. */
    forget: (agentId: string, memoryId: string) =>
      answer<{ memory?: MemoryFact }>([], 'DELETE', `/api/agents/${agentId}/memories/${memoryId}`),
    // Shares its path with `scopeMemory` and differs by the method, PUT here and PATCH there.
    // `reviewed` can only be true, so no call here takes a review back.
    reviewMemory: (
      agentId: string,
      memoryId: string,
      review: { reviewed?: true; content?: string; expiresAt?: string | null },
    ) => read(asFact, 'PUT', `/api/agents/${agentId}/memories/${memoryId}`, review),
    scopeMemory: (agentId: string, memoryId: string, scope: MemoryScope) =>
      read(asFact, 'PATCH', `/api/agents/${agentId}/memories/${memoryId}`, { scope }),

    /** The three calls about rules each answer the whole list. */
    permissionRules: (agentId: string) =>
      list<PermissionRule>('GET', `/api/agents/${agentId}/permission-rules`),
    // A rule is added by its text but removed by its id.
    addPermissionRule: (agentId: string, rule: string) =>
      list<PermissionRule>('POST', `/api/agents/${agentId}/permission-rules`, { rule }),
    removePermissionRule: (agentId: string, ruleId: string) =>
      list<PermissionRule>('DELETE', `/api/agents/${agentId}/permission-rules/${ruleId}`),
  };
}
