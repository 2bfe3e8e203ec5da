/*
 * Searches messages by words and by author, in one room or in all conversations the member is in.
 * The query is lowercased and split at spaces, then each part becomes either an author or a word,
 * and a message has to match all of them. The newest hits come first.
 */
import type { SearchHit } from '#/core/records/messages';
import { isIn, readable } from '../conversations/conversations';
import type { Router } from '../http/router';

const MOST = 50;

/** "from:ana" and "from:@ana" ask for what she wrote. */
const FROM = /^from:@?([\w-]+)$/;

export function searchRoutes(routes: Router): void {
  routes.member('GET /api/search', ({ space, me, query }): SearchHit[] => {
    const asked = (query.get('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    if (asked.length === 0) return [];
    const words = asked.filter((word) => !FROM.test(word));
    const authors = asked.flatMap((word) => FROM.exec(word)?.slice(1) ?? []);
    const roomId = query.get('roomId');
    const places = roomId
      ? [readable(space, roomId, me)]
      : [...space.conversations.values()].filter((conversation) => isIn(conversation, me.id));
    return places
      .flatMap(({ messages }) => messages)
      .filter(({ kind, deleted, body, attachments = [], authorMemberId }) => {
        if (kind !== 'message' || deleted) return false;
        const author = space.members.get(authorMemberId ?? '')?.handle;
        // Two different authors in one query match nothing, as a message has one.
        if (!authors.every((handle) => handle === author)) return false;
        const text = [body, ...attachments.map(({ name }) => name)].join(' ').toLowerCase();
        // Parts of words count too: "lam" finds "Lamps", also in the name of an attachment.
        return words.every((word) => text.includes(word));
      })
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, MOST)
      .map((message) => ({ message, roomId: message.roomId }));
  });
}
