import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import type { WorkspaceContext } from '#/core/workspace/context';

/** From how many people on a conversation lets a message call on everyone. */
export const ROOM_MENTION_MIN_PEOPLE = 3;

export interface RoomMentionPeople {
  people: number;
  /** Whether "@channel", "@all", "@everyone" and "@here" work like "@room". */
  aliases: boolean;
}

/** Whom "@room" would notify; absent where nobody can be called that way. */
export function roomMentionPeople(
  workspace: WorkspaceContext,
  conversation: ConversationRecord | null | undefined,
): RoomMentionPeople | undefined {
  if (!conversation || conversation.kind === 'agent' || !serverHas(workspace, 'room-mention'))
    return undefined;
  const people = conversation.memberIds.filter((id) => workspace.member(id)?.kind !== 'agent').length;
  if (people < ROOM_MENTION_MIN_PEOPLE) return undefined;
  return { people, aliases: serverHas(workspace, 'channel-mention') };
}
