import type { CapabilityAction } from '#/core/server/api/runs';
import { createRequests, useRequest } from './requests';

const requests = createRequests((api, id) => api.capabilityRequest(id));

/** What an agent lacks for its work and asks for. */
export function useCapabilityRequest(requestId: string, status: string | undefined) {
  const { decide, ...asked } = useRequest(requests, requestId, status);
  return {
    ...asked,
    decide: (action: CapabilityAction) => decide((api) => api.decideCapability(requestId, { action })),
  };
}
