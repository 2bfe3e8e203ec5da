import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName, formatClock } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { WorkspaceState } from '#/core/workspace/state';

/** A conversation's newest message in one line; nothing when there is nothing to say. */
export function latestLine(
  latest: LatestPreview | undefined,
  myId: string,
  author: Member | undefined,
  conversation: ConversationRecord,
): string | undefined {
  const text = latest && (plainText(latest.body) || withoutWords(latest));
  if (!text) return undefined;
  const mine = latest.authorMemberId === myId;
  const oneOther =
    conversation.kind === 'agent' || (conversation.kind === 'dm' && conversation.memberIds.length <= 2);
  // A relay's message has no member as its author, and the server doesn't send the relay's name along.
  if (!latest.authorMemberId || (oneOther && !mine)) return text;
  return `${mine ? 'You' : firstName(author?.displayName)}: ${text}`;
}

function withoutWords({ clip, files }: LatestPreview): string {
  if (clip) {
    const name = clip.kind === 'video_clip' ? '🎬 Video message' : '🎙 Voice message';
    return `${name} ${formatClock(clip.durationMs)}`;
  }
  if (files === 0) return '';
  return files === 1 ? '📎 Sent a file' : `📎 Sent ${files} files`;
}

/** When a conversation was written in last, or its beginning where nobody wrote yet. */
export function lastWritten({ id, createdAt }: ConversationRecord, latest: WorkspaceState['latest']): string {
  return latest.get(id)?.createdAt ?? createdAt ?? '';
}
