import { feedCalls } from '#/core/server/feeds';
import { useCalls } from '#/core/workspace/calls';

/** The calls about outside services, for the active account and workspace. */
export function useFeedsApi() {
  return feedCalls(useCalls());
}
