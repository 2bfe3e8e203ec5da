import type { MessageRecord } from '#/core/records/messages';
import { isIn, readable, refuseArchived, writable } from '../conversations/conversations';
import { forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import type { Conversation } from '../state/space';
import { changed, checkedBody, NO_MESSAGE, post, remove, threadIn } from './posting';

export const PAGE = 60;

export function messageRoutes(routes: Router): void {
  routes.member('GET /api/rooms/:roomId/messages', ({ space, me, params, query }) => {
    const { messages } = readable(space, params.roomId, me);
    const before = query.get('before');
    return messages.filter((m) => !m.parentId && (!before || m.createdAt < before)).slice(-PAGE);
  });

  routes.member('GET /api/messages/:messageId/thread', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    const root = found(call.space.messages.get(message.parentId ?? message.id), NO_MESSAGE);
    return { root, replies: conversation.messages.filter(({ parentId }) => parentId === root.id) };
  });

  routes.member('POST /api/rooms/:roomId/messages', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    return post(space, conversation, {
      body: checkedBody(fields.optionalText('body')),
      parentId: threadIn(space, conversation, fields.optionalText('parentId')),
      authorMemberId: me.id,
    });
  });

  routes.member('PATCH /api/messages/:messageId', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    refuseArchived(conversation);
    ownOnly(message, call.me.id);
    message.body = checkedBody(call.fields.optionalText('body'));
    message.editedAt = call.space.now();
    return changed(call.space, message);
  });

  routes.member('DELETE /api/messages/:messageId', (call) => {
    const { message } = readableMessage(call, call.params.messageId);
    ownOnly(message, call.me.id);
    remove(call.space, message);
  });

  routes.member('POST /api/messages/:messageId/reactions', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    writable(call.space, conversation.record.id, call.me);
    toggleReaction(message, call.fields.text('emoji'), call.me.id);
    return changed(call.space, message);
  });
}

export function readableMessage(
  { space, me }: Pick<MemberCall, 'space' | 'me'>,
  messageId: string,
): { message: MessageRecord; conversation: Conversation } {
  const message = found(space.messages.get(messageId), NO_MESSAGE);
  const conversation = space.conversations.get(message.roomId);
  if (!conversation || !isIn(conversation, me.id)) found(null, NO_MESSAGE);
  return { message, conversation: found(conversation, NO_MESSAGE) };
}

function ownOnly(message: MessageRecord, memberId: string): void {
  if (message.authorMemberId !== memberId || message.kind !== 'message') {
    throw forbidden("That isn't your message.");
  }
}

export function toggleReaction(message: MessageRecord, emoji: string, memberId: string): void {
  const reactions = message.reactions ?? [];
  const mine = reactions.find((reaction) => reaction.emoji === emoji);
  if (!mine) {
    message.reactions = [...reactions, { emoji, memberIds: [memberId] }];
    return;
  }
  const without = mine.memberIds.filter((id) => id !== memberId);
  mine.memberIds = without.length < mine.memberIds.length ? without : [...mine.memberIds, memberId];
  message.reactions = reactions.filter(({ memberIds }) => memberIds.length > 0);
}
