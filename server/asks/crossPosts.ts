/*
 * Lets an agent post a message, or forward one, in another room on behalf of the person who asked.
 * postElsewhere holds the run, checks the setting and the room, and shows an offer in the
 * conversation. The offer leaves pending_confirm once: it is posted, fails, expires after a day or
 * is cancelled with its run. Each of these goes through settle, which also updates the message
 * that shows the offer. Where the owner has turned posting on, the same offer is sent without
 * waiting for a confirmation.
 */
import type { CrossPost } from '#/core/records/inbox';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { finish, hold, onRunChanged, placeLabel } from '../agents/runs';
import { isIn, pushConversation, refuseArchived } from '../conversations/conversations';
import { conflict, forbidden, found, Refusal } from '../http/refusal';
import type { Router } from '../http/router';
import { changed, post, quote } from '../messages/posting';
import { newId } from '../state/ids';
import { type Conversation, perSpace, type Space } from '../state/space';
import { accessOf } from './access';
import { type PostElsewhere, roomCalled } from './requests';
import { showIn } from './showing';

const DAY_MS = 24 * 3600_000;

interface Offer {
  /**
   * settle puts a new object here on each change, so read it from the offer again instead of
   * keeping an old one.
   */
  post: CrossPost;
  body: string;
  run: Run;
  /** The message that tells the conversation of it. */
  messageId: string;
  createdAt: number;
  /**
   * Comes from hold and gives the waiting run the agent's closing words.
   */
  answer: (body: string) => void;
}

const offersIn = perSpace((space) => {
  const offers = new Map<string, Offer>();
  space.world.regularly(() => {
    for (const offer of offers.values()) {
      // The age has to exceed 24 hours; an offer of exactly that age waits for the next look.
      const isOld = offer.createdAt + DAY_MS < space.world.clock.now();
      if (isOld && offer.post.status === 'pending_confirm') {
        // Settled before the answer: if the run ends while the offer is still pending, the handler
        // in crossPostRoutes marks it cancelled instead of expired.
        settle(space, offer, { status: 'expired' });
        offer.answer('Nobody answered in a day, so I posted nothing.');
      }
    }
  });
  return offers;
});

/** Offers to post something in another room, or posts it at once where the agent's owner lets it. */
export function postElsewhere(
  space: Space,
  agent: Member,
  run: Run,
  { room, body }: PostElsewhere,
  show = showIn(space, run),
): void {
  const here = space.conversations.get(run.roomId);
  const target = roomCalled(space, room);
  // The run is held before anything is checked, so that each refusal below can be given as the
  // agent's answer.
  const answer = hold(space, agent, run, `Waiting to post in #${room}`);
  const later = (text: string) => space.world.later(1000, () => answer(text));
  const { postElsewhere: setting } = accessOf(space, agent.id).settings;
  // A missing setting counts as off. accessOf fills it in only where the space has cross-post.
  if (setting === 'off' || !setting) {
    later("I don't post in other conversations: my owner has turned that off.");
    return;
  }
  // It is the requester who has to be in the target room. The agent needn't be, as bringIn shows.
  if (!here || !target || !isIn(target, run.requestedBy ?? '')) {
    later(`You aren't in a room called #${room}, so I can't post there for you.`);
    return;
  }
  // A body of null asks for a forward of what stands above the request; an empty text is still a
  // message of its own.
  const forwarded = body === null ? aboveIn(space, here, run) : null;
  if (body === null && !forwarded) {
    later('There is nothing above your message that I could forward.');
    return;
  }
  const author = space.members.get(forwarded?.authorMemberId ?? '')?.displayName.split(' ')[0] ?? 'somebody';
  const text = forwarded
    ? `${author} wrote in ${placeLabel(space, here)}:\n\n${quote(forwarded.body)}`
    : (body ?? '');
  const { memberIds, agents, private: isPrivate } = target.record;
  // The audience counts people only: one member gives "1 person sees it there.", three give "3
  // people see it there." bringIn is set only for a private room that the agent isn't in yet.
  // messageId stays empty until the message has been shown, since that message carries the offer
  // itself.
  const offer: Offer = {
    post: {
      id: newId('crosspost'),
      agentId: agent.id,
      requesterId: run.requestedBy ?? '',
      status: 'pending_confirm',
      what: forwarded ? `${author}'s message` : 'a message',
      targetLabel: placeLabel(space, target),
      kind: forwarded ? 'forward' : 'message',
      preview: forwarded?.body ?? body,
      audience: `${memberIds.length} ${memberIds.length === 1 ? 'person sees' : 'people see'} it there.`,
      bringIn: Boolean(isPrivate) && !agents.some(({ memberId }) => memberId === agent.id),
      targetRoomId: target.record.id,
    },
    body: text,
    run,
    messageId: '',
    createdAt: space.world.clock.now(),
    answer,
  };
  offersIn(space).set(offer.post.id, offer);
  const { post: crossPost } = offer;
  const system = { event: 'cross_post', agentId: agent.id, crossPost } as const;
  const words = `${agent.displayName} wants to post in ${crossPost.targetLabel}`;
  offer.messageId = show(system, words).id;
  // The offer is shown in this case too. If the run is stopped within the second, send finds the
  // offer no longer pending and does nothing.
  if (setting === 'on') space.world.later(1000, () => send(space, offer));
}

export function crossPostRoutes(all: Router): void {
  // When a run stops running, its open offer goes with it. Offers already posted, failed or
  // expired keep their status.
  onRunChanged((space, { id, status }) => {
    if (status === 'running') return;
    for (const offer of offersIn(space).values()) {
      if (offer.run.id === id && offer.post.status === 'pending_confirm') {
        settle(space, offer, { status: 'cancelled' });
      }
    }
  });

  all
    .needing('cross-post')
    .member('POST /api/cross-posts/:postId/confirm', ({ space, me, params, fields }) => {
      const offer = found(offersIn(space).get(params.postId), 'That offer is gone.');
      if (offer.post.requesterId !== me.id) throw forbidden("That isn't yours to decide.");
      // Keeps a second click, or one after the offer has expired, from posting again.
      if (offer.post.status !== 'pending_confirm') throw conflict('That was decided already.');
      if (fields.flag('post')) send(space, offer);
      else finish(space, offer.run, 'cancelled');
      return offer.post;
    });
}

function send(space: Space, offer: Offer): void {
  const { agentId, requesterId, targetRoomId, targetLabel, bringIn } = offer.post;
  const target = space.conversations.get(targetRoomId);
  if (offer.post.status !== 'pending_confirm') return;
  try {
    // Checked again, because the requester may have left or the room may be gone since the offer
    // was made. Throwing here lets this share the handling below with an archived room.
    if (!target || !isIn(target, requesterId)) throw forbidden(`you aren't in ${targetLabel} any more.`);
    refuseArchived(target);
  } catch (error) {
    // Only refusals are turned into an answer for the conversation; other errors go on to the
    // caller.
    if (!(error instanceof Refusal)) throw error;
    settle(space, offer, { status: 'failed', reason: error.message });
    offer.answer(`I couldn't post it: ${error.message}`);
    return;
  }
  if (bringIn) {
    // The agent joins the private room before its message is posted, with the requester as the one
    // who added it.
    const visit = { memberId: agentId, addedBy: requesterId, visibleFrom: space.now() };
    target.record.agents = [...target.record.agents, visit];
    pushConversation(space, target);
  }
  const { id } = post(space, target, {
    body: offer.body,
    authorMemberId: agentId,
    postedFor: { requesterId, fromLabel: placeLabel(space, space.conversations.get(offer.run.roomId)) },
  });
  // As with expiry, the status is set before the answer goes out, so the end of the run can't turn
  // a posted offer into a cancelled one.
  settle(space, offer, { status: 'posted', postedMessageId: id });
  offer.answer(`It's in ${targetLabel} now.`);
}

function settle(space: Space, offer: Offer, fields: Partial<CrossPost>): void {
  offer.post = { ...offer.post, ...fields };
  const message = space.messages.get(offer.messageId);
  // Without its message the offer is settled all the same; there is just nothing to show it on.
  if (!message?.system) return;
  message.system = { ...message.system, crossPost: offer.post };
  changed(space, message);
}

/** What "this" means: the root of the thread, or what was said last before the request. */
function aboveIn(space: Space, { messages }: Conversation, run: Run) {
  const request = space.messages.get(run.triggerMessageId ?? '');
  if (!request) return undefined;
  if (request.parentId) return space.messages.get(request.parentId);
  // Takes the latest message strictly older than the request. Replies in threads, deleted messages
  // and system messages are skipped, so an agent's earlier offer is never what gets forwarded.
  return messages.findLast(
    ({ kind, deleted, parentId, createdAt }) =>
      kind === 'message' && !deleted && !parentId && createdAt < request.createdAt,
  );
}
