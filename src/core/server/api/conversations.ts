import {
  asConversation,
  asConversationUpdate,
  asLatest,
  asMessage,
  type Check,
  listOf,
  recordOf,
} from '#/core/records/check';
import type { ConversationRecord, NotifyLevel, PastChat, PublicRoom } from '#/core/records/conversations';
import type { RelayProfile } from '#/core/records/integrations';
import { type Calls, query } from '../calls';
import type { Method } from '../request';

export interface RoomFields {
  name: string;
  topic?: string;
  private?: boolean;
  memberIds?: string[];
  agentIds?: string[];
}

export interface AgentInvitation {
  agentId: string;
  /** What the agent sees of what was said before: the last 20 messages, everything or nothing. */
  scope: 'recent' | 'all' | 'none';
  brief?: string;
}

/** Rooms, direct and group messages, private agent chats with their past ones, chats with relays. */
export function conversationCalls({ send, read, list, record }: Calls) {
  /** The answer is laid over the record that the phone holds: the person's own counters may be missing. */
  const room = (method: Method, path: string, body?: unknown) =>
    read(asConversationUpdate as Check<ConversationRecord>, method, path, body);

  return {
    conversations: () => read(listOf(asConversation), 'GET', '/api/conversations'),
    latest: () => read(listOf(asLatest), 'GET', '/api/conversations/latest'),
    archivedConversations: () => read(listOf(asConversation), 'GET', '/api/conversations?archived=1'),

    createRoom: (fields: RoomFields) => room('POST', '/api/rooms', fields),
    browseRooms: () => list<PublicRoom>('GET', '/api/rooms/browse'),
    joinRoom: (roomId: string) => room('POST', `/api/rooms/${roomId}/join`, {}),
    /** This and adding people may answer only the room's own fields. */
    updateRoom: (roomId: string, changes: { name?: string; topic?: string }) =>
      record<ConversationRecord>('PATCH', `/api/rooms/${roomId}`, changes),
    leaveRoom: (roomId: string) => send('POST', `/api/rooms/${roomId}/leave`, {}),
    addRoomMembers: (roomId: string, memberIds: string[]) =>
      record<ConversationRecord>('POST', `/api/rooms/${roomId}/members`, { memberIds }),
    removeRoomMember: (roomId: string, memberId: string) =>
      room('DELETE', `/api/rooms/${roomId}/members/${memberId}`),
    bringAgentToRoom: (roomId: string, fields: AgentInvitation) =>
      room('POST', `/api/rooms/${roomId}/agents`, fields),
    removeAgentFromRoom: (roomId: string, agentId: string) =>
      room('DELETE', `/api/rooms/${roomId}/agents/${agentId}`),
    markRead: (roomId: string) => send('POST', `/api/rooms/${roomId}/read`, {}),
    /** Answers the changed fields only. */
    setNotify: (roomId: string, notify: NotifyLevel) =>
      read(recordOf<Partial<ConversationRecord>>({}), 'PUT', `/api/rooms/${roomId}/notify`, { notify }),
    stepIntoRoom: (roomId: string) => room('POST', `/api/rooms/${roomId}/step-in`, {}),
    setChatBackground: (roomId: string, background: boolean) =>
      room('PUT', `/api/rooms/${roomId}/background`, { background }),
    archiveRoom: (roomId: string) => room('POST', `/api/rooms/${roomId}/archive`, {}),
    restoreRoom: (roomId: string) => room('POST', `/api/rooms/${roomId}/restore`, {}),
    /** `confirmName` is the room's name as the person typed it. */
    deleteRoom: (roomId: string, confirmName: string) =>
      send('DELETE', `/api/rooms/${roomId}`, { confirmName }),

    openDm: (memberIds: string[]) => room('POST', '/api/dms', { memberIds }),
    bringAgent: (dmId: string, fields: AgentInvitation) => room('POST', `/api/dms/${dmId}/agents`, fields),
    removeAgentFromDm: (dmId: string, agentId: string) =>
      room('DELETE', `/api/dms/${dmId}/agents/${agentId}`),
    archivedDms: () => read(listOf(asConversation), 'GET', '/api/dms/archived'),
    archiveDm: (dmId: string) => send('POST', `/api/dms/${dmId}/archive`, {}),
    restoreDm: (dmId: string) => room('POST', `/api/dms/${dmId}/restore`, {}),
    deleteDm: (dmId: string) => send('DELETE', `/api/dms/${dmId}`),

    /** The private chat with an agent, found or made. */
    agentChat: (agentId: string) => room('POST', `/api/agents/${agentId}/chat`, {}),
    resetAgentChat: (chatId: string) => send('POST', `/api/agent-chats/${chatId}/reset`, {}),
    chatConversations: (chatId: string) => list<PastChat>('GET', `/api/agent-chats/${chatId}/conversations`),
    /** A page, oldest first: the newest one, or the one before a time. */
    chatConversationMessages: (chatId: string, conversationId: string, before?: string | null) =>
      read(
        listOf(asMessage),
        'GET',
        `/api/agent-chats/${chatId}/conversations/${conversationId}/messages${query({ before })}`,
      ),
    continueChatConversation: (chatId: string, conversationId: string) =>
      send('POST', `/api/agent-chats/${chatId}/conversations/${conversationId}/continue`, {}),

    relays: () => list<RelayProfile>('GET', '/api/relays'),
    openRelayDm: (relayId: string) => room('POST', `/api/relays/${encodeURIComponent(relayId)}/dm`, {}),
  };
}
