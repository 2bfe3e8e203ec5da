import { ownershipCalls } from '#/core/server/ownership';
import { useCalls } from '#/core/workspace/calls';

/** The calls about whose agents are, for the active account and workspace. */
export function useOwnershipApi() {
  return ownershipCalls(useCalls());
}
