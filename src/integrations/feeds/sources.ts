import type { FeedSource } from '#/core/records/feeds';
import { callsTo } from '#/core/server/calls';
import { feedCalls } from '#/core/server/feeds';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared, type SharedList, useShared } from '#/core/workspace/shared';

const useSources = perSignIn((server, token, workspaceId) =>
  createShared(feedCalls(callsTo(server, token, workspaceId)).sources),
);

/** The outside services that rooms can follow, as the workspace has set them up. */
export function useFeedSources(): SharedList<FeedSource[]> {
  return useShared(useSources());
}
