/*
 * Finds or creates a person's private chat with an agent and divides its messages into sessions.
 * The conversation keeps all messages in one list, while a session holds only a set of message
 * ids, and messagesOf brings the two together. The last entry in chat.sessions is the current one,
 * so resetting appends a session and continuing an older one moves it to the end. The chat
 * handlers check membership with readable or writable before agentChat checks the kind.
 */
import type { PastChat } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { plainText } from '#/core/text/markdown';
import { badRequest, found } from '../http/refusal';
import type { Router } from '../http/router';
import { post, postSystem, quote } from '../messages/posting';
import { PAGE } from '../messages/routes';
import { newId } from '../state/ids';
import type { ChatSession, Conversation, Space } from '../state/space';
import { createConversation, pushConversation, readable, viewOf, writable } from './conversations';
import { usableAgent } from './rooms';

/** Private chats with an agent. Each runs in sessions, of which one is current. */
export function agentChatRoutes(routes: Router): void {
  routes.member('POST /api/agents/:agentId/chat', ({ space, me, params }) => {
    // An existing chat is returned as it is; usableAgent is asked only when one has to be created.
    const existing = chatBetween(space, me, params.agentId);
    if (existing) return viewOf(space, existing, me.id);
    const conversation = createAgentChat(space, me, usableAgent(space, params.agentId, me));
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });

  routes.member('POST /api/agent-chats/:chatId/reset', (call) => {
    const { space, me, params } = call;
    const chat = agentChat(writable(space, params.chatId, me));
    // Nothing is deleted: the earlier sessions keep their ids and their messages stay in the chat.
    chat.sessions.push(newSession(space));
    postSystem(space, chat, { event: 'chat_reset', actorId: me.id }, 'New conversation');
  });

  routes.member('GET /api/agent-chats/:chatId/conversations', (call) => {
    const chat = agentChat(readable(call.space, call.params.chatId, call.me));
    // The map makes a new array, so reversing it leaves the stored order alone, on which the
    // choice of the current session depends.
    return chat.sessions.map((session) => pastChat(chat, session)).reverse();
  });

  routes.member('GET /api/agent-chats/:chatId/conversations/:sessionId/messages', (call) => {
    const chat = agentChat(readable(call.space, call.params.chatId, call.me));
    const before = call.query.get('before');
    // Pages backwards: of the messages older than before, the newest PAGE are kept. The comparison
    // is strict, so passing the createdAt of the oldest message already loaded doesn't return that
    // one again.
    return messagesOf(chat, session(chat, call.params.sessionId))
      .filter(({ createdAt }) => !before || createdAt < before)
      .slice(-PAGE);
  });

  routes.member('POST /api/agent-chats/:chatId/conversations/:sessionId/continue', (call) => {
    const { space, me, params } = call;
    const chat = agentChat(writable(space, params.chatId, me));
    const picked = session(chat, params.sessionId);
    // Continuing the session that is already current changes nothing and posts no system message.
    if (picked === chat.sessions.at(-1)) return;
    // The session is moved, not copied: with A, B and C, picking A gives B, C, A.
    chat.sessions = [...chat.sessions.filter((other) => other !== picked), picked];
    postSystem(space, chat, { event: 'chat_switch', actorId: me.id }, 'Picked up again');
  });

  routes.member('POST /api/agent-chats/:chatId/share', (call) => {
    const { space, me, params, fields } = call;
    const chat = agentChat(readable(space, params.chatId, me));
    // Messages are looked up across the whole space, so the answer's roomId must be compared with
    // this chat before its text is quoted.
    const answer = space.messages.get(fields.text('messageId'));
    const own = found(answer?.roomId === chat.record.id ? answer : null, 'That answer was deleted.');
    const agent = space.members.get(own.authorMemberId ?? '')?.displayName ?? 'An agent';
    // Sharing needs read access to the chat but write access to the target room. The post is
    // authored by the member, and the agent appears only in its text.
    return post(space, writable(space, fields.text('toRoomId'), me), {
      body: `${agent} told me:\n\n${quote(own.body)}`,
      authorMemberId: me.id,
    });
  });

  routes.member('PUT /api/rooms/:roomId/background', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    if (conversation.record.kind !== 'agent' && conversation.record.purpose !== 'agent_chat') {
      throw badRequest('Only conversations with agents can run in the background.');
    }
    conversation.record.background = fields.flag('background');
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });
}

export function chatBetween(space: Space, me: Member, agentId: string): Conversation | undefined {
  return [...space.conversations.values()].find(
    ({ record }) => record.kind === 'agent' && record.agentId === agentId && record.memberIds.includes(me.id),
  );
}

/**
 * Announces nothing to clients; the callers here use pushConversation themselves. The id is added
 * only when given, because createConversation spreads these fields over its defaults and an
 * undefined id would replace the generated one.
 */
export function createAgentChat(space: Space, me: Member, agent: Member, id?: string): Conversation {
  const conversation = createConversation(space, {
    ...(id ? { id } : {}),
    kind: 'agent',
    private: true,
    agentId: agent.id,
    agents: [{ memberId: agent.id, addedBy: me.id, visibleFrom: null }],
    createdBy: me.id,
    memberIds: [me.id],
  });
  // A new conversation starts without sessions, but a chat needs one to have a current session.
  conversation.sessions = [newSession(space)];
  return conversation;
}

/** The person's private chat with an agent, past what was talked about before. */
export function newChatWith(space: Space, me: Member, agent: Member): Conversation {
  const existing = chatBetween(space, me, agent.id);
  const chat = existing ?? createAgentChat(space, me, agent);
  // An existing chat gets a fresh session only if it holds messages; an empty one is used as it
  // is.
  if (!existing) pushConversation(space, chat);
  else if (chat.messages.length > 0) chat.sessions.push(newSession(space));
  return chat;
}

export function newSession(space: Space, startedAt = space.now()): ChatSession {
  return { id: newId('chat'), startedAt, messageIds: new Set() };
}

export function agentChat(conversation: Conversation): Conversation {
  return found(conversation.record.kind === 'agent' ? conversation : null, 'That is no chat with an agent.');
}

function session(chat: Conversation, id: string): ChatSession {
  return found(
    chat.sessions.find((one) => one.id === id),
    'That conversation is gone.',
  );
}

function messagesOf(chat: Conversation, { messageIds }: ChatSession): MessageRecord[] {
  return chat.messages.filter(({ id }) => messageIds.has(id));
}

function pastChat(chat: Conversation, one: ChatSession): PastChat {
  const written = messagesOf(chat, one).filter(({ kind, deleted }) => kind === 'message' && !deleted);
  // The title comes from the first message that the agent didn't write, even if the agent spoke
  // first.
  const asked = written.find(({ authorMemberId }) => authorMemberId !== chat.record.agentId);
  return {
    id: one.id,
    title: plainText(asked?.body).replace(/\s+/g, ' ').slice(0, 80),
    startedAt: one.startedAt,
    lastMessageAt: written.at(-1)?.createdAt ?? null,
    messageCount: written.length,
    current: one === chat.sessions.at(-1),
  };
}
