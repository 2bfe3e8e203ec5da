import type { PublicLink, ThreadSharePreview } from '#/core/records/files';
import { perSpace, type Space } from '../state/space';

interface AnyLink {
  id: string;
  /** The end of its address, which nobody can guess. */
  key: string;
  expiresAt: string | null;
  allowDownload: boolean;
  createdBy: string;
  createdAt: string;
  revokedBy?: string;
  views: number;
}

/** A link to a thread, with the thread as it was when the link was made. */
export interface ThreadLink extends AnyLink {
  rootId: string;
  roomId: string;
  snapshot: ThreadSharePreview;
  fileIds: string[];
}

/** A link to one version of a file. */
export interface FileLink extends AnyLink {
  fileId: string;
  version: number;
  /** An agent asked for it: it works once a person approved. */
  request?: LinkRequest;
}

interface LinkRequest {
  days: number;
  reason: string;
  /** The message that asks. */
  messageId: string;
  decidedBy?: string;
  declined?: boolean;
}

export type StoredLink = ThreadLink | FileLink;

/** An agent's request that nobody answers lapses. */
const LAPSES_MS = 7 * 86_400_000;

export const linksOf = perSpace(() => new Map<string, StoredLink>());

export function statusOf(space: Space, link: StoredLink): PublicLink['status'] {
  const { revokedBy, expiresAt, createdAt } = link;
  const request = 'request' in link ? link.request : undefined;
  if (revokedBy) return 'revoked';
  if (request?.declined) return 'declined';
  if (request && !request.decidedBy) {
    return Date.parse(createdAt) + LAPSES_MS > space.world.clock.now() ? 'pending' : 'declined';
  }
  return expiresAt !== null && expiresAt <= space.now() ? 'expired' : 'active';
}

/** Whether a link's address leads anywhere now. */
export function works(space: Space, link: StoredLink): boolean {
  return statusOf(space, link) === 'active' && Boolean(space.record.capabilities.publicLinks);
}

export function linksTo(space: Space, fileId: string): FileLink[] {
  return [...linksOf(space).values()].filter(
    (link): link is FileLink => 'fileId' in link && link.fileId === fileId,
  );
}

export function workingLinksTo(space: Space, fileId: string): FileLink[] {
  return linksTo(space, fileId).filter((link) => works(space, link));
}

export function removeLinksTo(space: Space, fileId: string): void {
  for (const { id } of linksTo(space, fileId)) linksOf(space).delete(id);
}
