import { useEffect, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import type { Api } from '#/core/server/api';
import { useWorkspaceValue } from '#/core/workspace/context';

interface Asked<T> {
  /** Absent until it is loaded. */
  request?: T;
  /** A decision is on its way. */
  deciding: boolean;
}

type Requests<T> = ReturnType<typeof createRequests<T>>;

/**
 * What agents ask people for. It is kept by request and not by card: a card that was scrolled away comes back whole,
 * also while its decision is on its way. By workspace, since each person may decide on other requests.
 */
export function createRequests<T>(load: (api: Api, id: string) => Promise<T>) {
  const workspaces = new WeakMap<Api, Map<string, Asked<T>>>();
  const changes = createBus();
  const unknown: Asked<T> = { deciding: false };

  const read = (api: Api, id: string) => workspaces.get(api)?.get(id) ?? unknown;
  const change = (api: Api, id: string, fields: Partial<Asked<T>>) => {
    const requests = workspaces.get(api) ?? new Map<string, Asked<T>>();
    workspaces.set(api, requests.set(id, { ...read(api, id), ...fields }));
    changes.emit();
  };

  return {
    subscribe: changes.subscribe,
    read,

    /** Loads it anew. Returns what gives up waiting for the answer. */
    load(api: Api, id: string): () => void {
      let awaited = true;
      const show = (request?: T) => {
        if (awaited) change(api, id, { request });
      };
      load(api, id).then(show, () => show());
      return () => {
        awaited = false;
      };
    },

    async decide(api: Api, id: string, work: () => Promise<T>): Promise<void> {
      // A second tap can come before the first has drawn anything.
      if (read(api, id).deciding) return;
      change(api, id, { deciding: true });
      try {
        change(api, id, { request: await work() });
      } finally {
        change(api, id, { deciding: false });
      }
    },
  };
}

/** One of them, loaded anew whenever it has moved on or the connection is back. */
export function useRequest<T>(requests: Requests<T>, id: string, status: string | undefined) {
  const { api, online } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    online: workspace.connection === 'online',
  }));
  const asked = useSyncExternalStore(requests.subscribe, () => requests.read(api, id));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another status tells that the request changed.
  useEffect(() => (id && online ? requests.load(api, id) : undefined), [requests, api, id, status, online]);

  return { ...asked, decide: (work: (api: Api) => Promise<T>) => requests.decide(api, id, () => work(api)) };
}
