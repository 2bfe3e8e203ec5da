import type { SearchHit } from '#/core/records/messages';
import { isIn, readable } from '../conversations/conversations';
import type { Router } from '../http/router';

const MOST = 50;

export function searchRoutes(routes: Router): void {
  routes.member('GET /api/search', ({ space, me, query }): SearchHit[] => {
    const words = (query.get('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    if (words.length === 0) return [];
    const roomId = query.get('roomId');
    const places = roomId
      ? [readable(space, roomId, me)]
      : [...space.conversations.values()].filter((conversation) => isIn(conversation, me.id));
    return places
      .flatMap(({ messages }) => messages)
      .filter(({ kind, deleted, body, attachments = [] }) => {
        if (kind !== 'message' || deleted) return false;
        const text = [body, ...attachments.map(({ name }) => name)].join(' ').toLowerCase();
        return words.every((word) => text.includes(word));
      })
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, MOST)
      .map((message) => ({ message, roomId: message.roomId }));
  });
}
