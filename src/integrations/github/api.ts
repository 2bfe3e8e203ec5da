import { githubCalls } from '#/core/server/github';
import { useCalls } from '#/core/workspace/calls';

/** The calls about GitHub, for the active account and workspace. */
export function useGithubApi() {
  return githubCalls(useCalls());
}
