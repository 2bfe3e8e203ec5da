import { createBus } from '#/core/bus';
import { useOnChange } from '#/core/onChange';
import type { Api } from '#/core/server/api';
import { type Source, useSource } from '#/core/source';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isGone } from '#/core/workspace/retry';
import { createShared, NOTHING } from '#/core/workspace/shared';

type Request<T> = ReturnType<typeof createRequest<T>>;

type Requests<T> = (api: Api, id: string) => Request<T>;

/**
 * What agents ask people for. The phone keeps each request apart from its card: a card that was scrolled away
 * comes back whole, even while a decision is on its way. Requests are kept by `api`, which belongs to one
 * person in one workspace: another person may decide on others.
 */
export function createRequests<T>(load: (api: Api, id: string) => Promise<T>): Requests<T> {
  const workspaces = new WeakMap<Api, Map<string, Request<T>>>();
  return (api, id) => {
    const requests = workspaces.get(api) ?? new Map<string, Request<T>>();
    workspaces.set(api, requests);
    const request = requests.get(id) ?? createRequest(() => load(api, id));
    requests.set(id, request);
    return request;
  };
}

function createRequest<T>(load: () => Promise<T>) {
  const shared = createShared(load);
  const changes = createBus();
  let isDeciding = false;
  const setDeciding = (next: boolean) => {
    isDeciding = next;
    changes.emit();
  };
  const deciding: Source<boolean> = { current: () => isDeciding, subscribe: changes.subscribe };
  return {
    shared,
    /** A decision is on its way. */
    deciding,
    async decide(work: () => Promise<T>): Promise<void> {
      // A second tap can come before the first has drawn anything.
      if (isDeciding) return;
      setDeciding(true);
      try {
        const decided = await work();
        shared.change(() => decided);
      } finally {
        setDeciding(false);
      }
    },
  };
}

/** One request, absent until it is loaded. When its `status` changes, it is loaded again. */
export function useRequest<T>(requests: Requests<T>, id: string, status: string | undefined) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { shared, deciding, decide } = requests(api, id);
  const { value, failure } = useSource(id ? shared : NOTHING);
  useOnChange(status, shared.refresh);
  return {
    request: failure && isGone(failure.error) ? undefined : value,
    deciding: useSource(deciding),
    decide: (work: (api: Api) => Promise<T>) => decide(() => work(api)),
  };
}
