import type { ComponentType } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';

/** The outside services that a room follows; null for as long as there is no such panel. */
export const RoomFeeds: ComponentType<{ room: ConversationRecord }> | null = null;
