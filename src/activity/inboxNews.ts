import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import { eachChange, mapOf } from '#/core/workspace/recordMap';

/** Whether the server's inbox may be another one after an event. */
export function tellsOfInbox(event: WorkspaceEvent, meId: string): boolean {
  switch (event.type) {
    case 'message.created': {
      const { kind, authorMemberId, parentId } = event.message;
      // With a reply the person begins to follow the thread, which changes the inbox too.
      return kind === 'message' && (authorMemberId !== meId || parentId !== null);
    }
    case 'run.updated':
      return event.run.status === 'succeeded' && event.run.requestedBy === meId;
    case 'conversation.updated':
    case 'conversation.removed':
    case 'message.deleted':
      return true;
    default:
      return false;
  }
}

/** Returns another number whenever the unread count of a conversation has changed. */
export function createUnreadWatch() {
  let seen: ReadonlyMap<string, ConversationRecord> = mapOf([]);
  let changes = 0;
  return (conversations: ReadonlyMap<string, ConversationRecord>): number => {
    let changed = false;
    eachChange(seen, conversations, (_, old, now) => {
      changed ||= unreadIn(old) !== unreadIn(now);
    });
    seen = conversations;
    if (changed) changes += 1;
    return changes;
  };
}

function unreadIn(conversation: ConversationRecord | undefined): number {
  return conversation ? conversation.unread + conversation.mentions : 0;
}
