import type { PublicLink, ThreadSharePreview } from '#/core/records/files';
import type { Calls } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';

interface ThreadLinkRequest {
  expiresAt: string;
  /** The thread's files that go with it. */
  fileIds: string[];
  /** Up to where the thread is shown. */
  lastMessageId: string;
  /** The person agreed to show a private place. */
  confirmPrivate?: boolean;
}

/** What leaves the workspace by public links. */
export function useFileShareApi() {
  return shareCalls(useCalls());
}

function shareCalls({ list, record, answer }: Calls) {
  const thread = (rootId: string) => `/api/messages/${encodeURIComponent(rootId)}`;
  const link = (linkId: string) => `/api/public-links/${encodeURIComponent(linkId)}`;
  return {
    threadPreview: (rootId: string) =>
      answer<ThreadSharePreview>(['messages', 'lastMessageId'], 'GET', `${thread(rootId)}/share/preview`),
    threadLinks: (rootId: string) => list<PublicLink>('GET', `${thread(rootId)}/public-links`),
    createThreadLink: (rootId: string, body: ThreadLinkRequest) =>
      record<PublicLink>('POST', `${thread(rootId)}/public-links`, body),
    revoke: (linkId: string) => record<PublicLink>('POST', `${link(linkId)}/revoke`, {}),
  };
}
