/*
 * Keeps messages that are to be sent later, in a map for each space, until they are sent or
 * cancelled. A regular job sends those that are due, and the author can send one early; both go
 * through send, so the same checks hold. When the list changes, only the author is told, since
 * nobody else can see it.
 */
import type { ScheduledMessage } from '#/core/records/messages';
import { writable } from '../conversations/conversations';
import { badRequest, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { attempt } from '../state/world';
import { checkedBody, post, threadIn } from './posting';

interface Waiting extends ScheduledMessage {
  roomId: string;
  parentId: string | null;
  authorId: string;
}

const waitingIn = perSpace((space) => {
  const waiting = new Map<string, Waiting>();
  space.world.regularly(() => {
    // send deletes from this map during the walk, which a Map allows without skipping other
    // entries.
    for (const message of waiting.values()) {
      const due = Date.parse(message.sendAt) <= space.world.clock.now();
      // Each message has its own attempt, so that one refusal doesn't keep the rest from going
      // out.
      if (due) attempt(() => send(space, message));
    }
  });
  return waiting;
});

export function scheduledRoutes(routes: Router): void {
  routes.member('GET /api/scheduled', ({ space, me, query }) => {
    const roomId = query.get('roomId');
    return [...waitingIn(space).values()]
      .filter((message) => message.authorId === me.id && (!roomId || message.roomId === roomId))
      .sort((a, b) => a.sendAt.localeCompare(b.sendAt))
      .map(shown);
  });

  routes.member('POST /api/scheduled', ({ space, me, fields }) => {
    const conversation = writable(space, fields.text('roomId'), me);
    const sendAt = fields.time('sendAt') ?? '';
    if (sendAt <= space.now()) throw badRequest('Pick a time that is still ahead.');
    const message: Waiting = {
      id: newId('later'),
      roomId: conversation.record.id,
      parentId: threadIn(space, conversation, fields.optionalText('parentId')),
      body: checkedBody(fields.optionalText('body')),
      sendAt,
      authorId: me.id,
    };
    // The right to write, the thread and the body have been checked by now, so a bad request fails
    // at once and not when the message is due.
    waitingIn(space).set(message.id, message);
    space.push({ type: 'scheduled.changed' }, [me.id]);
    return shown(message);
  });

  routes.member('DELETE /api/scheduled/:id', ({ space, me, params }) => {
    const message = mine(space, params.id, me.id);
    waitingIn(space).delete(message.id);
    space.push({ type: 'scheduled.changed' }, [me.id]);
  });

  routes.member('POST /api/scheduled/:id/send', ({ space, me, params }) => {
    send(space, mine(space, params.id, me.id));
  });
}

/**
 * Somebody else's message gets the same answer as one that is gone, so its id gives nothing away.
 */
function mine(space: Space, id: string, memberId: string): Waiting {
  const message = waitingIn(space).get(id);
  return found(
    message?.authorId === memberId ? message : null,
    'That message was sent or cancelled already.',
  );
}

/**
 * Picks the public fields, so roomId, parentId and authorId stay on the server.
 */
function shown({ id, body, sendAt }: Waiting): ScheduledMessage {
  return { id, body, sendAt };
}

/** Sends one. While its author can't write there, or its thread is gone, it waits on. */
function send(space: Space, message: Waiting): void {
  const { id, roomId, parentId, body, authorId } = message;
  const author = found(space.members.get(authorId), 'Its author left the workspace.');
  // Checked again, because the author's rights and the thread may have changed since the message
  // was scheduled.
  const conversation = writable(space, roomId, author);
  const root = threadIn(space, conversation, parentId);
  // The place of this line matters. A refusal above it leaves the message waiting for the next
  // round; removing it before post means that no later round can send it twice.
  waitingIn(space).delete(id);
  post(space, conversation, { body, parentId: root, authorMemberId: authorId });
  space.push({ type: 'scheduled.changed' }, [authorId]);
}
