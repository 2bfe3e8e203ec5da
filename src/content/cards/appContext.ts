import { type Check, recordOf, text } from '#/core/records/check';
import type { MessageRecord } from '#/core/records/messages';

interface AppRecord {
  entity: string;
  id: string;
}

/** What an app's page is told of the message that it was opened from. */
export interface AppContext {
  messageId: string;
  roomId: string;
  /** Null at the top level. */
  threadId: string | null;
  record?: AppRecord;
}

export function contextOf(message: MessageRecord, record: AppRecord | undefined): AppContext {
  const { id: messageId, roomId, parentId: threadId } = message;
  return { messageId, roomId, threadId, ...(record && { record }) };
}

const asRecord = recordOf<AppRecord>({ entity: text, id: text });
const asContext = recordOf<AppContext>({
  messageId: text,
  roomId: text,
  threadId: ((value) => (value === null ? null : text(value))) satisfies Check<string | null>,
});

/** Reads an `AppContext` back from the page's address; undefined if the link says anything else. */
export function readContext(json: string | undefined): AppContext | undefined {
  try {
    const context = asContext(JSON.parse(json ?? ''));
    if (!context) return undefined;
    const { messageId, roomId, threadId } = context;
    const record = asRecord(context.record);
    return {
      messageId,
      roomId,
      threadId,
      ...(record && { record: { entity: record.entity, id: record.id } }),
    };
  } catch {
    return undefined;
  }
}
