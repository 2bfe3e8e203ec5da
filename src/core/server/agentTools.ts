/*
 * Builds the requests for an agent's tools, skills, MCP servers and owner's grants, and for
 * answering its requests for connections. The path helpers encode ids and nest: those for one
 * server or one grant extend the agent's path. Catalog, choices and skills are read through checks
 * declared at the top; grants go through list and record, which are given a type but no check
 * here; removals use send.
 */
import type { AgentTool, AgentToolChoices, ToolCatalog, WorkspaceSkill } from '#/core/records/agentSetup';
import type { OwnerGrant } from '#/core/records/agents';
import { asGiven, listOf, orElse, recordOf, text } from '#/core/records/check';
import type { Calls, Fields } from './calls';

/**
 * Stand in for descriptions, notes and name lists that an answer may lack; ids and labels get no
 * such fallback.
 */
const words = orElse(text, '');
const names = orElse(listOf(text), []);
const asCatalog = recordOf<ToolCatalog>({
  tools: listOf(
    recordOf<AgentTool>({
      id: text,
      group: text,
      label: text,
      description: words,
      defaultNote: words,
      requires: names,
    }),
  ),
  groups: listOf(recordOf<ToolCatalog['groups'][number]>({ id: text, label: text })),
});
/**
 * The tools record names no fields of its own to check, and an empty one stands in when it can't
 * be read.
 */
const asChoices = recordOf<AgentToolChoices>({
  tools: orElse(recordOf<AgentToolChoices['tools']>({}), {}),
  skills: names,
});
const asSkill = recordOf<WorkspaceSkill>({ name: text, description: words });

/** What an agent may use beyond its runtime: built-in tools, skills, its own MCP servers, and its owner's word. */
export function agentToolCalls({ send, read, list, record }: Calls) {
  // Supplies the slash before the rest, so callers pass it without one: agent a with tools gives
  // /api/agents/a/tools.
  const agent = (id: string, rest: string) => `/api/agents/${encodeURIComponent(id)}/${rest}`;
  const server = (agentId: string, id: string) => agent(agentId, `mcp-servers/${encodeURIComponent(id)}`);
  const grant = (agentId: string, id: string) => agent(agentId, `grants/${encodeURIComponent(id)}`);
  // The rest has to go in before the query: id r with /decide gives
  // /api/capability-requests/r/decide?kinds=connection. Reading and deciding thus ask for the same
  // kind.
  const request = (id: string, rest = '') =>
    `/api/capability-requests/${encodeURIComponent(id)}${rest}?kinds=connection`;

  return {
    catalog: () => read(asCatalog, 'GET', '/api/agent-tools'),
    // Answers in the same shape as saving does, so a caller can treat both results alike.
    agentTools: (agentId: string) => read(asChoices, 'GET', agent(agentId, 'tools')),
    /** Replaces all of them. */
    saveAgentTools: (agentId: string, { tools, skills }: Pick<AgentToolChoices, 'tools' | 'skills'>) =>
      read(asChoices, 'PUT', agent(agentId, 'tools'), { tools, skills }),

    // The server's id isn't part of this path; updating and removing need it.
    addServer: (agentId: string, settings: Fields) =>
      read(asGiven, 'POST', agent(agentId, 'mcp-servers'), settings),
    updateServer: (agentId: string, id: string, settings: Fields) =>
      read(asGiven, 'PUT', server(agentId, id), settings),
    removeServer: (agentId: string, id: string) => send('DELETE', server(agentId, id)),

    // Skills belong to the workspace, so neither this path nor those for uploading and removing
    // name an agent.
    skills: () => read(listOf(asSkill), 'GET', '/api/skills'),
    uploadSkill: (skill: Fields) => read(asGiven, 'POST', '/api/skills', skill),
    /** Every version, unless one is named. */
    removeSkill: (name: string, version?: string | number) =>
      send('DELETE', `/api/skills/${encodeURIComponent(name)}${version ? `?version=${version}` : ''}`),

    /** An agent's request for a connection to another service. */
    capabilityRequest: (id: string) => read(asGiven, 'GET', request(id)),
    // The decision's fields are the body as they are; nothing here checks or completes them.
    decide: (id: string, decision: Fields) => read(asGiven, 'POST', request(id, '/decide'), decision),

    grants: (agentId: string) => list<OwnerGrant>('GET', agent(agentId, 'grants')),
    /** Without an end it holds until it is taken back. */
    addGrant: (agentId: string, words: string, expiresAt: string | null) =>
      record<OwnerGrant>('POST', agent(agentId, 'grants'), { text: words, expiresAt }),
    // Sends text and end together, so to change only the words a caller must pass the current end
    // again; null would mean no end.
    updateGrant: (agentId: string, id: string, words: string, expiresAt: string | null) =>
      record<OwnerGrant>('PUT', grant(agentId, id), { text: words, expiresAt }),
    removeGrant: (agentId: string, id: string) => send('DELETE', grant(agentId, id)),
  };
}
