import { useEffect, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import type { CapabilityRequest } from '#/core/records/agents';
import type { Api } from '#/core/server/api';
import type { CapabilityAction } from '#/core/server/api/runs';
import { useWorkspaceValue } from '#/core/workspace/context';

interface Asked {
  /** Absent until it is loaded. */
  request?: CapabilityRequest;
  /** A decision is on its way. */
  deciding: boolean;
}

/*
 * Kept by request and not by card: a card that was scrolled away comes back whole, also while its decision
 * is on its way. By workspace, since each person may decide on other requests.
 */
const workspaces = new WeakMap<Api, Map<string, Asked>>();
const changes = createBus();
const unknown: Asked = { deciding: false };

/** What an agent asks for, loaded anew whenever it has moved on or the connection is back. */
export function useCapabilityRequest(requestId: string, status: string | undefined) {
  const { api, online } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    online: workspace.connection === 'online',
  }));
  const asked = useSyncExternalStore(changes.subscribe, () => read(api, requestId));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another status tells that the request changed.
  useEffect(() => {
    if (!requestId || !online) return;
    let awaited = true;
    const show = (request?: CapabilityRequest) => {
      if (awaited) change(api, requestId, { request });
    };
    api.capabilityRequest(requestId).then(show, () => show());
    return () => {
      awaited = false;
    };
  }, [api, requestId, status, online]);

  return { ...asked, decide: (action: CapabilityAction) => decide(api, requestId, action) };
}

async function decide(api: Api, requestId: string, action: CapabilityAction): Promise<void> {
  // A second tap can come before the first has drawn anything.
  if (read(api, requestId).deciding) return;
  change(api, requestId, { deciding: true });
  try {
    change(api, requestId, { request: await api.decideCapability(requestId, { action }) });
  } finally {
    change(api, requestId, { deciding: false });
  }
}

function read(api: Api, requestId: string): Asked {
  return workspaces.get(api)?.get(requestId) ?? unknown;
}

function change(api: Api, requestId: string, fields: Partial<Asked>) {
  const requests = workspaces.get(api) ?? new Map<string, Asked>();
  workspaces.set(api, requests.set(requestId, { ...read(api, requestId), ...fields }));
  changes.emit();
}
