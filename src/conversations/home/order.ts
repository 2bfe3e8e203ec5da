/*
 * Builds the two id lists, rooms by name and direct messages by last activity. Each factory makes
 * its own change trackers and order, so the function it returns is meant to be kept and called
 * again with newer maps.
 */
import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import { compareNames, lettersOf } from '#/core/text/collation';
import { changedIds, createOrder } from '#/core/workspace/derived';
import type { WorkspaceState } from '#/core/workspace/state';
import { lastWritten } from './latest';

type Conversations = WorkspaceState['conversations'];

const listed = (record: ConversationRecord | undefined, kind: ConversationRecord['kind']) =>
  record?.kind === kind && !record.archivedAt ? record : undefined;

/** The rooms' ids by name. */
export function roomOrder(): (conversations: Conversations) => string[] {
  const changed = changedIds<ConversationRecord>(({ id }) => id);
  const order = createOrder(compareNames, lettersOf);
  return (conversations) =>
    order(changed(conversations), (id) => {
      // Undefined leaves the id out, so a room without a name gets an empty string and keeps its
      // place.
      const room = listed(conversations.get(id), 'room');
      return room && (room.name ?? '');
    });
}

/** Direct and group messages, the one written in last at the top. */
export function directOrder(): (conversations: Conversations, latest: WorkspaceState['latest']) => string[] {
  const changed = changedIds<ConversationRecord>(({ id }) => id);
  const written = changedIds<LatestPreview>(({ roomId }) => roomId);
  // Reversed string comparison: the later timestamp gets -1 and goes first, equal ones get 0.
  const order = createOrder((a, b) => (a > b ? -1 : Number(a < b)));
  // Both maps are watched, because a new message can change latest while the conversation's record
  // stays the same.
  return (conversations, latest) =>
    order([...changed(conversations), ...written(latest)], (id) => {
      const direct = listed(conversations.get(id), 'dm');
      return direct && lastWritten(direct, latest);
    });
}
