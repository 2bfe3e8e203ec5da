import type { ComponentType } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';

/** The GitHub repositories that a room follows; null for as long as there is no such panel. */
export const RoomGithub: ComponentType<{ room: ConversationRecord }> | null = null;
