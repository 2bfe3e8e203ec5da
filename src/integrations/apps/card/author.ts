/*
 * Names a message's author for a card, or says "An agent" if that member is missing or hidden.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { WorkspaceContext } from '#/core/workspace/context';

/** Who speaks on a card. */
export function authorOf({ member }: WorkspaceContext, { authorMemberId }: MessageRecord): string {
  const author = member(authorMemberId);
  return author && !author.hidden ? author.displayName : 'An agent';
}
