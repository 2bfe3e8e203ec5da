import type { MessageRecord } from '#/core/records/messages';
import type { WorkspaceContext } from '#/core/workspace/context';
import { profilePath } from '#/ui/navigation';
import type { MessageAuthor } from './message';

interface ShownAuthor extends MessageAuthor {
  /** The address of their profile; absent when there is none to open. */
  profile?: string;
  /** The kind of the relay or service that posted it. */
  relay?: string;
  /** An agent wrote it in the name of this person. */
  standInFor?: string;
}

/** Whom a message shows as its author: for a stand-in's answer the person that it stands in for. */
export function shownAuthor(
  message: MessageRecord,
  member: WorkspaceContext['member'],
  relaysHavePages: boolean,
): ShownAuthor {
  const owner = member(message.standIn?.forMemberId);
  const author = owner ?? member(message.authorMemberId);
  if (author) {
    const kind = owner ? 'human' : author.kind;
    return {
      name: author.displayName,
      handle: author.handle,
      kind,
      photo: author.photoUrl,
      statusEmoji: author.status?.emoji,
      profile: author.hidden ? undefined : profilePath({ id: author.id, kind }),
      standInFor: owner?.id,
    };
  }
  const { bot, formerAuthor } = message;
  if (bot) {
    const profile = relaysHavePages ? `/relay/${bot.id}` : undefined;
    return { name: bot.name, kind: 'human', relay: bot.kind ?? 'custom', profile };
  }
  if (formerAuthor) {
    const { displayName, handle, kind = 'human' } = formerAuthor;
    return { name: displayName, handle, kind, former: true };
  }
  return { name: 'Removed member', kind: 'human' };
}
