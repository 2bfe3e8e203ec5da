import type { MessageRecord } from '#/core/records/messages';
import type { PendingMessage } from '#/core/written/outgoing';

/** One row of a message list. Its key is unique there and stays with it from one list to the next. */
export type ListRow = { key: string } & (
  | { kind: 'day'; label: string }
  | { kind: 'system'; message: MessageRecord }
  | { kind: 'message'; message: MessageRecord; grouped: boolean }
  | { kind: 'replies'; count: number }
  | { kind: 'pending'; pending: PendingMessage }
);
