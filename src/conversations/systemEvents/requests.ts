import { useEffect, useState, useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import type { Api } from '#/core/server/api';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOutdated } from '#/core/workspace/outdated';
import { isGone } from '#/core/workspace/retry';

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
      load(api, id).then(
        (request) => awaited && change(api, id, { request }),
        (error) => awaited && isGone(error) && change(api, id, { request: undefined }),
      );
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

/** One of them, loaded anew whenever it has moved on or may have. */
export function useRequest<T>(requests: Requests<T>, id: string, status: string | undefined) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [outdated, setOutdated] = useState(0);
  useOutdated(() => setOutdated((times) => times + 1));
  const asked = useSyncExternalStore(requests.subscribe, () => requests.read(api, id));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another status tells that the request changed.
  useEffect(() => (id ? requests.load(api, id) : undefined), [requests, api, id, status, outdated]);

  return { ...asked, decide: (work: (api: Api) => Promise<T>) => requests.decide(api, id, () => work(api)) };
}
