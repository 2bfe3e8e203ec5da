import type { Router } from '../http/router';
import { countersOf, isIn, latestOf, readable, seatOf, viewOf } from './conversations';

export function conversationRoutes(routes: Router): void {
  routes.member('GET /api/conversations', ({ space, me, query }) => {
    const archived = query.get('archived') === '1';
    return [...space.conversations.values()]
      .filter((c) => isIn(c, me.id) && Boolean(c.record.archivedAt) === archived)
      .map((c) => viewOf(space, c, me.id));
  });

  routes.member('GET /api/conversations/latest', ({ space, me }) =>
    [...space.conversations.values()].flatMap((c) => {
      const latest = isIn(c, me.id) && !c.record.archivedAt ? latestOf(c) : null;
      return latest ? [latest] : [];
    }),
  );

  routes.member('POST /api/rooms/:roomId/read', ({ space, me, params }) => {
    const conversation = readable(space, params.roomId, me);
    const { unread } = countersOf(space, conversation, me.id);
    const seat = seatOf(conversation, me.id);
    seat.lastReadAt = conversation.messages.at(-1)?.createdAt ?? space.now();
    seat.marks.clear();
    // Only here: writing marks nothing as read. It may come from a thread, or from the schedule.
    // The event carries the person's own counts, so that all their phones hold the same.
    if (unread > 0) {
      space.push({ type: 'conversation.updated', conversation: viewOf(space, conversation, me.id) }, [me.id]);
    }
  });

  routes.member('PUT /api/rooms/:roomId/notify', ({ space, me, params, fields }) => {
    const seat = seatOf(readable(space, params.roomId, me), me.id);
    seat.notify = fields.oneOf('notify', ['all', 'mentions', 'off']);
    seat.notifyChosen = true;
    return { notify: seat.notify, notifyChosen: true };
  });
}
