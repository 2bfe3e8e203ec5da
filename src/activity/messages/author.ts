import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';

/** Who wrote a message, as an avatar takes it. There is no name when nobody knows the author any more. */
export function useAuthor({ authorMemberId, bot, formerAuthor }: MessageRecord) {
  const member = useWorkspaceValue((workspace) => workspace.member(authorMemberId));
  return {
    name: member?.displayName ?? bot?.name ?? formerAuthor?.displayName,
    handle: member?.handle,
    kind: member?.kind,
    photo: member?.photoUrl,
  };
}
