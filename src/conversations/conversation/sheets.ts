import type { MessageRecord } from '#/core/records/messages';
import type { InfoTab } from '../infoSheet';

/** The sheets that a conversation and a thread both open, one at a time. */
export type PlaceSheet =
  | { kind: 'message'; message: MessageRecord; emoji?: boolean }
  | { kind: 'bring'; agentId?: string; brief?: string }
  | { kind: 'clip'; video: boolean }
  | { kind: 'search'; query: string };

export type ConversationSheet =
  PlaceSheet | { kind: 'info'; tab?: InfoTab } | { kind: 'past' } | { kind: 'options' };
