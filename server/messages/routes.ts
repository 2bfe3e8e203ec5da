/*
 * Reads, posts, edits, deletes and reacts to messages. Routes that start from a message id go
 * through readableMessage, which finds the message and proves that the caller is in its
 * conversation; those that write then add their own checks. Edits and reactions change the stored
 * record in place and hand it to changed, while new messages and notes go through post.
 */
import type { MessageRecord } from '#/core/records/messages';
import { canDelete, editable } from '#/core/workspace/messages';
import { noteToSend, OBSERVER_NOTE_MAX } from '#/core/workspace/rules';
import { isIn, readable, refuseArchived, writable } from '../conversations/conversations';
import { attachmentOf, bind } from '../files/files';
import { removeFilesOf } from '../files/removal';
import { shareAgain } from '../files/sharing';
import { badRequest, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import type { Conversation } from '../state/space';
import { changed, checkedBody, NO_MESSAGE, post, remove, threadIn } from './posting';

export const PAGE = 60;

export function messageRoutes(routes: Router): void {
  routes.member('GET /api/rooms/:roomId/messages', ({ space, me, params, query }) => {
    const { messages, sessions } = readable(space, params.roomId, me);
    const before = query.get('before');
    // A private agent chat shows its current session; the earlier ones have calls of their own.
    const current = sessions.at(-1)?.messageIds;
    // Replies are left out, since the thread route returns them. The messages have to be in order
    // of time, oldest first, for the slice to keep the newest. With 150 of them the first call
    // gives 91 to 150; passing the createdAt of number 91 as before gives 31 to 90.
    return messages
      .filter((m) => !m.parentId && (!before || m.createdAt < before) && (!current || current.has(m.id)))
      .slice(-PAGE);
  });

  routes.member('GET /api/messages/:messageId/thread', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    // Works from either end: a reply leads to its parent, and a message without a parent is the
    // root itself.
    const root = found(call.space.messages.get(message.parentId ?? message.id), NO_MESSAGE);
    return { root, replies: conversation.messages.filter(({ parentId }) => parentId === root.id) };
  });

  routes.member('POST /api/rooms/:roomId/messages', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    const parentId = threadIn(space, conversation, fields.optionalText('parentId'));
    const fileIds = fields.ids('fileIds');
    const body = checkedBody(fields.optionalText('body'), fileIds.length > 0);
    const files = shareAgain(space, fileIds, conversation, me, fields.flag('confirmWider'));
    const attachments = files.map(attachmentOf);
    const message = post(space, conversation, { body, parentId, authorMemberId: me.id, attachments });
    // The files can only be bound once the message exists, so this follows post. Their attachments
    // are already in the message by then.
    bind(files, message);
    return message;
  });

  routes.member('POST /api/rooms/:roomId/notes', ({ space, me, params, fields }) => {
    // An observer can read but not write, so this asks for readable and has to refuse archived
    // conversations by itself.
    const conversation = readable(space, params.roomId, me);
    refuseArchived(conversation);
    if (!conversation.record.observerIds.includes(me.id))
      throw forbidden('You can write here: send a message.');
    const body = noteToSend(fields.optionalText('body') ?? '');
    if (!body) throw badRequest(`A note has 1 to ${OBSERVER_NOTE_MAX} characters.`);
    return post(space, conversation, { body, authorMemberId: me.id, observerNote: true });
  });

  routes.needing('message-edit').member('PATCH /api/messages/:messageId', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    refuseArchived(conversation);
    if (!editable(message, call.me.id)) throw forbidden("That message can't be edited.");
    message.body = checkedBody(call.fields.optionalText('body'));
    message.editedAt = call.space.now();
    return changed(call.space, message);
  });

  routes.needing('message-delete').member('DELETE /api/messages/:messageId', (call) => {
    const { space, me } = call;
    const { message, conversation } = readableMessage(call, call.params.messageId);
    refuseArchived(conversation);
    // Read at each call, so a new limit also counts for messages that were posted before it
    // changed.
    const { messageDeleteMinutes } = space.record.capabilities;
    if (!canDelete(message, me.id, messageDeleteMinutes, space.world.clock.now())) {
      throw forbidden(`Messages can be deleted by their author for ${messageDeleteMinutes} minutes.`);
    }
    // The files go first, while the message is still in place to tell which ones they are.
    removeFilesOf(space, message);
    remove(space, message);
  });

  routes.member('POST /api/messages/:messageId/reactions', (call) => {
    const { message, conversation } = readableMessage(call, call.params.messageId);
    // Being in the conversation is enough to read the message, but a reaction also needs the right
    // to write there.
    writable(call.space, conversation.record.id, call.me);
    toggleReaction(message, call.fields.text('emoji'), call.me.id);
    return changed(call.space, message);
  });
}

/**
 * A message that doesn't exist and one in a conversation the member isn't in get the same refusal,
 * so an id can't be used to learn that a message is there.
 */
export function readableMessage(
  { space, me }: Pick<MemberCall, 'space' | 'me'>,
  messageId: string,
): { message: MessageRecord; conversation: Conversation } {
  const message = found(space.messages.get(messageId), NO_MESSAGE);
  const conversation = space.conversations.get(message.roomId);
  if (!conversation || !isIn(conversation, me.id)) found(null, NO_MESSAGE);
  // The line above has already refused a missing conversation; found only narrows the type here.
  return { message, conversation: found(conversation, NO_MESSAGE) };
}

/**
 * The same call adds and takes back. With 👍 held by [a], a call by b gives [a, b], and a second
 * call by b gives [a] again. When a calls too the list is empty, and the whole reaction is
 * dropped.
 */
function toggleReaction(message: MessageRecord, emoji: string, memberId: string): void {
  const reactions = message.reactions ?? [];
  const mine = reactions.find((reaction) => reaction.emoji === emoji);
  if (!mine) {
    message.reactions = [...reactions, { emoji, memberIds: [memberId] }];
    return;
  }
  const without = mine.memberIds.filter((id) => id !== memberId);
  // A shorter list means that the member had reacted, so the shorter list stays; otherwise the
  // member is added.
  mine.memberIds = without.length < mine.memberIds.length ? without : [...mine.memberIds, memberId];
  message.reactions = reactions.filter(({ memberIds }) => memberIds.length > 0);
}
