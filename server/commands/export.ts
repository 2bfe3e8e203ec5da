/*
 * Writes the messages of one conversation, or of one thread in it, as a Markdown document and
 * stores it as a file. The handler checks that the caller may read the conversation, filters its
 * messages, puts replies below their roots with inThreads, renders each message with entryIn and
 * hands the bytes to storeBytes. The response carries the file's URL and the number of messages in
 * it.
 */
import type { ExportedFile } from '#/core/records/commands';
import type { MessageRecord } from '#/core/records/messages';
import { placeLabel } from '../agents/runs';
import { readable } from '../conversations/conversations';
import { storeBytes } from '../files/store';
import { conflict } from '../http/refusal';
import type { Router } from '../http/router';
import { quote } from '../messages/posting';
import type { Space } from '../state/space';

/** Conversations and threads written out as Markdown. */
export function exportRoutes(routes: Router): void {
  routes.member('POST /api/rooms/:roomId/export', ({ space, me, params, fields }): ExportedFile => {
    const conversation = readable(space, params.roomId, me);
    const rootId = fields.optionalText('threadRootId');
    const since = fields.time('since') ?? '';
    // A thread export takes the root and the messages whose parentId names it. Times are compared
    // as strings, and a message written exactly at since is included.
    const written = conversation.messages.filter(
      ({ kind, deleted, createdAt, id, parentId }) =>
        kind === 'message' &&
        !deleted &&
        createdAt >= since &&
        (!rootId || id === rootId || parentId === rootId),
    );
    if (written.length === 0) throw conflict('Nothing was written here in that time.');

    const place = placeLabel(space, conversation);
    const text = [`# ${rootId ? `A thread in ${place}` : place}`, ...inThreads(written).map(entryIn(space))];
    const name = `${conversation.record.name ?? 'conversation'}-${space.now().slice(0, 10)}.md`;
    const bytes = Buffer.from(`${text.join('\n\n')}\n`);
    const url = storeBytes(space.world, { name, contentType: 'text/markdown', bytes });
    return { filename: name, url, messages: written.length };
  });
}

/** Each reply below what it answers. One whose root isn't among them stands by itself. */
function inThreads(messages: MessageRecord[]): MessageRecord[] {
  const ids = new Set(messages.map(({ id }) => id));
  // Only one level of replies is gathered, so this relies on parentId naming a thread's root and
  // not another reply.
  return messages
    .filter(({ parentId }) => !parentId || !ids.has(parentId))
    .flatMap((message) => [message, ...messages.filter(({ parentId }) => parentId === message.id)]);
}

const entryIn =
  (space: Space) =>
  ({ authorMemberId, bot, formerAuthor, createdAt, body, parentId, attachments = [] }: MessageRecord) => {
    const author =
      space.members.get(authorMemberId ?? '')?.displayName ??
      bot?.name ??
      formerAuthor?.displayName ??
      'Someone';
    // Cuts the ISO timestamp by position, so a time part of T09:05:30 becomes 09:05.
    const time = `${createdAt.slice(0, 10)} ${createdAt.slice(11, 16)} UTC`;
    const files = attachments.map(({ name }) => `- ${name}`).join('\n');
    // Dropping empty parts keeps a message without text or files from leaving blank paragraphs
    // behind.
    const entry = [`**${author}**, ${time}`, body, files].filter(Boolean).join('\n\n');
    return parentId ? quote(entry) : entry;
  };
