/*
 * Keeps the check-backs that agents planned and carries them out when they fall due. One goes from
 * pending to running and then to done or failed, or from pending to cancelled. Each of these
 * changes goes through set, which updates the record and the message that shows it together.
 */
import type { Followup } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import { conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { changed, post } from '../messages/posting';
import { perSpace, type Space } from '../state/space';
import { answerTo } from './answers';
import { manages } from './runs';

const WEEK_MS = 7 * 24 * 3600_000;

/** Check-backs that agents planned. The message that shows one is found by its id. */
export const followupsIn = perSpace((space) => {
  const followups = new Map<string, Followup & { messageId: string }>();
  // The regular check is set up along with the map and reads it afresh each time, so check-backs
  // added later are found too.
  space.world.regularly(() => {
    for (const followup of followups.values()) {
      // checkBack sets the status to running at once. The next round therefore passes over a
      // check-back whose answer is still on its way.
      const due = followup.status === 'pending' && Date.parse(followup.dueAt) <= space.world.clock.now();
      if (due) checkBack(space, followup);
    }
  });
  return followups;
});

/** What people outside its conversation learn of a check-back. */
const UNSEEN = { note: null, where: 'elsewhere', roomId: null, threadRootId: null };

export function followupRoutes(all: Router): void {
  const routes = all.needing('guidelines');
  routes.member('GET /api/agents/:agentId/followups', ({ space, me, params }) => {
    const since = space.world.clock.now() - WEEK_MS;
    const mine = [...followupsIn(space).values()].filter((f) => f.agentId === params.agentId);
    const waiting = mine.filter(({ status }) => status === 'pending' || status === 'running');
    // Age counts from the due time and matters only once a check-back is over. One that was due
    // eight days ago is left out if done, but still listed if running.
    const over = mine.filter((followup) => !waiting.includes(followup) && Date.parse(followup.dueAt) > since);
    // The order of the spreads matters: UNSEEN has to come after the check-back to blank its note
    // and place. Status and due time stay visible to everybody.
    return [...waiting, ...over].map(({ messageId: _, ...followup }) => ({
      ...followup,
      ...(isAt(space, followup.roomId, me) ? {} : UNSEEN),
      canCancel: mayCancel(space, followup, me),
    }));
  });

  routes.member('POST /api/followups/:id/cancel', ({ space, me, params }) => {
    const followup = found(followupsIn(space).get(params.id), 'That check-back is gone.');
    // With the status checked first, a refusal from mayCancel can only be about who is asking.
    if (followup.status !== 'pending') throw conflict('That check-back is over already.');
    if (!mayCancel(space, followup, me)) throw forbidden("You can't cancel that check-back.");
    set(space, followup, { status: 'cancelled', cancelledBy: me.id });
  });
}

function mayCancel(space: Space, { status, askedBy, agentId }: Followup, me: Member): boolean {
  return status === 'pending' && (askedBy === me.id || manages(space, agentId, me));
}

function checkBack(space: Space, followup: Followup & { messageId: string }): void {
  set(space, followup, { status: 'running' });
  space.world.later(4000, () => {
    // Agent and conversation are looked up after the wait, because either may have gone or been
    // archived in the meantime.
    const agent = space.members.get(followup.agentId);
    const conversation = space.conversations.get(followup.roomId ?? '');
    if (!agent || !conversation || conversation.record.archivedAt) {
      set(space, followup, { status: 'failed', reason: 'The conversation was closed.' });
      return;
    }
    const body = answerTo(space, agent, followup.note ?? '');
    post(space, conversation, { body, authorMemberId: agent.id, parentId: followup.threadRootId ?? null });
    set(space, followup, { status: 'done' });
  });
}

function set(space: Space, followup: Followup & { messageId: string }, change: Partial<Followup>): void {
  Object.assign(followup, change);
  const message = space.messages.get(followup.messageId);
  // The record has changed by now even if its message is missing or shows something else; only the
  // display is skipped.
  if (message?.system?.event !== 'followup') return;
  const { messageId: _, ...shown } = followup;
  message.system = { ...message.system, followup: shown };
  changed(space, message);
}
