import { type Loaded, useLoaded } from '#/core/loaded';
import type { CapabilityCatalog } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';

/** By server: its catalog is the same in all of its workspaces, and only changes with an update of the server. */
const catalogs = new Map<string, Promise<CapabilityCatalog>>();

/** What agents can be allowed to do. Loaded once while the app runs, however many ask for it. */
export function useCapabilityCatalog(): Loaded<CapabilityCatalog> {
  const { api, server } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    server: workspace.account.server,
  }));
  return useLoaded(server, () => {
    const known = catalogs.get(server);
    if (known) return known;
    const load = api.capabilities();
    catalogs.set(server, load);
    load.catch(() => catalogs.delete(server));
    return load;
  });
}
