/*
 * Names the sheets that can be opened from a conversation.
 */
import type { InfoTab } from '../infoSheet';
import type { PlaceSheet } from '../place/placeSheets';

export type ConversationSheet =
  PlaceSheet | { kind: 'info'; tab?: InfoTab } | { kind: 'past' } | { kind: 'options' };
