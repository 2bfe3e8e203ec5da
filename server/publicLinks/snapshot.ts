import type { SharedMessage, ThreadSharePreview } from '#/core/records/files';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { shorten } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { isCard } from '#/core/workspace/messages';
import { canShare } from '../files/access';
import { filesOf } from '../files/files';
import type { Conversation, Space } from '../state/space';

const TITLE_MAX = 80;

/** A thread's messages, its root first, up to `lastId` when it is given. */
export function threadOf({ messages }: Conversation, rootId: string, lastId?: string): MessageRecord[] {
  const thread = messages.filter(({ id, parentId }) => id === rootId || parentId === rootId);
  return lastId ? thread.slice(0, thread.findIndex(({ id }) => id === lastId) + 1) : thread;
}

/** What people outside the workspace would see of a thread: names and words, no cards. */
export function snapshotOf(
  space: Space,
  conversation: Conversation,
  thread: MessageRecord[],
  sharer: Member,
): ThreadSharePreview {
  const shown = thread.filter(isShown);
  return {
    title: shorten(plainText(thread[0]?.body ?? ''), TITLE_MAX) || 'Thread',
    private: isPrivate(conversation),
    lastMessageId: thread.at(-1)?.id ?? '',
    omitted: thread.length - shown.length,
    messages: shown.map((message) => sharedMessage(space, message, sharer)),
  };
}

function isPrivate({ record }: Conversation): boolean {
  return record.kind !== 'room' || Boolean(record.private);
}

function isShown(message: MessageRecord): boolean {
  return message.kind === 'message' && !message.deleted && (Boolean(message.poll) || !isCard(message));
}

function sharedMessage(space: Space, message: MessageRecord, sharer: Member): SharedMessage {
  const author = space.members.get(message.authorMemberId ?? '');
  return {
    at: message.createdAt,
    author: author?.displayName ?? message.formerAuthor?.displayName ?? 'Removed member',
    agent: author?.kind === 'agent',
    body: message.body,
    poll: message.poll?.options.map(({ text }) => text),
    files: (message.attachments ?? []).map(({ id, name, size }) => {
      const file = filesOf(space).get(id);
      // Without its id a file can't be picked: it isn't the person's to share.
      return { id: file && canShare(space, file, sharer) ? id : undefined, name, size };
    }),
  };
}
