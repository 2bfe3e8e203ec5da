/*
 * Gives components the built-in tools of the active account's server. The server is the key for
 * both loading and `catalogOf`, because one server's catalog may differ from another's.
 */
import { type Loaded, useLoaded } from '#/core/loaded';
import { oncePerServer } from '#/core/oncePerServer';
import type { ToolCatalog } from '#/core/records/agentSetup';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToolsApi } from './api';

const catalogOf = oncePerServer<ToolCatalog>();

/** The built-in tools that agents can have. */
export function useToolCatalog(): Loaded<ToolCatalog> {
  const api = useToolsApi();
  const server = useWorkspaceValue(({ account }) => account.server);
  return useLoaded(server, () => catalogOf(server, api.catalog));
}
