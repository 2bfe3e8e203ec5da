/*
 * Collects what somebody missed in a conversation or thread, then has an agent sum it up in a new
 * private chat. The request is posted there as the person's own message, and the prepared answer
 * is filed under that message's id, so the post has to come first.
 */
import type { CatchupAnswer } from '#/core/records/commands';
import { coursesOf, placeLabel } from '../agents/runs';
import { newChatWith } from '../conversations/agentChats';
import { readable, seatOf } from '../conversations/conversations';
import type { Router } from '../http/router';
import { post } from '../messages/posting';
import { askedAgent } from './whomToAsk';
import { inShort } from './writing';

/** An agent tells somebody in their private chat what they missed in a conversation. */
export function catchUpRoutes(routes: Router): void {
  routes.member('POST /api/commands/catchup', (call): CatchupAnswer => {
    const { space, me, fields } = call;
    const conversation = readable(space, fields.text('roomId'), me);
    const rootId = fields.optionalText('threadRootId');
    // A thread is told from its start.
    const since = fields.time('since') ?? (rootId ? '' : (seatOf(conversation, me.id).lastReadAt ?? ''));
    // Times are compared as strings, and '' sorts before each of them, so a thread without `since`
    // is taken whole. A thread keeps the person's own messages for context; a room leaves them
    // out.
    const missed = conversation.messages.filter(
      ({ id, kind, deleted, parentId, createdAt, authorMemberId }) =>
        kind === 'message' &&
        !deleted &&
        createdAt > since &&
        (rootId ? id === rootId || parentId === rootId : authorMemberId !== me.id),
    );
    const place = placeLabel(space, conversation);
    const covers = rootId ? `the thread in ${place}` : place;
    if (missed.length === 0) return { caughtUp: true, covers };

    // Chosen only after the check for missed messages, so somebody who is up to date needs no
    // agent.
    const agent = askedAgent(call, conversation);
    const chat = newChatWith(space, me, agent);
    const message = post(space, chat, {
      body: `Catch me up on ${covers}.`,
      authorMemberId: me.id,
      command: { name: 'catchup' },
    });
    coursesOf(space).set(message.id, {
      steps: ['Using room_history (wickloft)'],
      answer: `What you missed in ${covers}:\n\n${inShort(space, missed)}`,
    });
    return { agentId: agent.id, chatId: chat.record.id, covers };
  });
}
