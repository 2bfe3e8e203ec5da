import type { Member } from '#/core/records/workspace';
import { isIn } from '../conversations/conversations';
import { conflict, forbidden } from '../http/refusal';
import type { Conversation, Space } from '../state/space';
import { canShare, isPublic, openable } from './access';
import { currentOf, type StoredFile } from './files';

/**
 * Files that are shared again in another conversation. When that shows a private file to more people,
 * its owner has to say yes first, and nobody else may.
 */
export function shareAgain(
  space: Space,
  ids: string[],
  to: Conversation,
  me: Member,
  confirmed: boolean,
): StoredFile[] {
  const files = ids.map((id) => openable(space, id, me));
  for (const file of files) {
    if (isOpenTo(space, file, to)) continue;
    const { name } = currentOf(file);
    if (!canShare(space, file, me)) throw forbidden(`${name} is private and isn't yours to share.`);
    if (!confirmed) throw conflict(`${name} was private until now. Everyone here could open it.`);
  }
  return files;
}

/** Whether everybody in a conversation can open the file already. */
function isOpenTo(space: Space, file: StoredFile, { record }: Conversation): boolean {
  if (isPublic(space, file)) return true;
  return file.places.some(({ roomId }) => {
    const place = space.conversations.get(roomId);
    return place && record.memberIds.every((id) => isIn(place, id));
  });
}
