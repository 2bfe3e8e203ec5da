/*
 * Loads the catalog of capabilities for the server that the workspace is on.
 */
import { type Loaded, useLoaded } from '#/core/loaded';
import { oncePerServer } from '#/core/oncePerServer';
import type { CapabilityCatalog } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';

/**
 * Made once outside the hook: one made in each render would hold nothing from the render before.
 */
const catalogOf = oncePerServer<CapabilityCatalog>();

/** What agents can be allowed to do. */
export function useCapabilityCatalog(): Loaded<CapabilityCatalog> {
  const api = useWorkspaceValue((workspace) => workspace.api);
  return useLoaded(api.server, (server) => catalogOf(server, api.capabilities));
}
