/*
 * Keeps each space's relays, lets members open direct conversations with them, and answers those
 * conversations with the time to the next high water. What `onPosted` hands over splits in two: a
 * message with a bot goes down as that bot's activity, and one without may get an answer. The
 * answer is itself posted with a bot, which keeps it off the answering branch. Feed services are
 * listed beside the stored relays without being stored among them.
 */
import { FEED_SERVICES } from '#/core/records/feeds';
import type { Relay, RelayActivity, RelayProfile } from '#/core/records/integrations';
import type { MessageBot, MessageRecord } from '#/core/records/messages';
import { createConversation, pushConversation, viewOf } from '../conversations/conversations';
import { conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { onPosted, post } from '../messages/posting';
import { newId } from '../state/ids';
import { type Conversation, perSpace, type Space } from '../state/space';
import { feedBot, isReady, sourceWith } from './feedSources';

/**
 * In minutes this is 12.42 × 60 = 745.2, the length of one cycle from high water to high water.
 */
const TIDE_MS = 12.42 * 3600_000;
const ACTIVITY_KEPT = 100;

export function minutesToHighWater(now: number): number {
  // The remainder stays below a full cycle, so for a clock at or above zero the result runs from
  // 745 down to 0. Zero appears only in the last half minute, through rounding.
  return Math.round((TIDE_MS - (now % TIDE_MS)) / 60_000);
}

export function highWaterLine(now: number): string {
  // With 745 minutes this reads "12 h 25 min".
  const minutes = minutesToHighWater(now);
  return `Next high water in ${Math.floor(minutes / 60)} h ${minutes % 60} min.`;
}

type Care = Pick<Relay, 'disabled' | 'source' | 'lastUsedAt' | 'token' | 'webhooks' | 'eventUrl' | 'events'>;

/** A relay with what only those who manage it see. */
export interface StoredRelay extends Care {
  profile: RelayProfile;
  /** Newest first. */
  activity: RelayActivity[];
}

export const relaysOf = perSpace((): StoredRelay[] => []);

export function relayWith(space: Space, id: string | undefined): StoredRelay | undefined {
  return relaysOf(space).find(({ profile }) => profile.id === id);
}

/** Whether a relay may do anything: one that was turned off or deleted neither posts nor answers. */
export function isOn(space: Space, id: string | undefined): boolean {
  // An id that no relay has gives undefined here. Comparing with false counts that as off, while a
  // plain `!` would count it as on.
  return relayWith(space, id)?.disabled === false;
}

/** Writes down what a relay did, for those who manage it. */
export function noteActivity(
  space: Space,
  id: string | undefined,
  entry: Pick<RelayActivity, 'action' | 'via' | 'detail'>,
): void {
  const relay = relayWith(space, id);
  if (!relay) return;
  // The new entry goes in front, so the splice below drops the oldest: with 100 kept, the 101st
  // falls off.
  relay.activity = [{ id: newId('activity'), at: space.now(), ...entry }, ...relay.activity];
  relay.activity.splice(ACTIVITY_KEPT);
}

export function relayRoutes(all: Router): void {
  const routes = all.needing('relay-dms');
  onPosted((space, conversation, message) => {
    // Answering messages that carry a bot as well would let a relay reply to its own replies.
    if (message.bot) notePost(space, conversation, message.bot);
    else answerDirectMessage(space, conversation, message);
  });

  routes.member('GET /api/relays', ({ space }) => [
    ...relaysOf(space).flatMap(({ profile, disabled }) => (disabled ? [] : [profile])),
    ...FEED_SERVICES.filter((service) => isReady(space, service) && sourceWith(space, service).enabled).map(
      (service) => ({ ...feedBot(service), handle: service, description: '', takesDms: false }),
    ),
  ]);

  routes.member('POST /api/relays/:relayId/dm', ({ space, me, params }) => {
    const relay = found(
      isOn(space, params.relayId) ? relayWith(space, params.relayId) : null,
      'That relay was turned off or deleted.',
    ).profile;
    if (!relay.takesDms) throw conflict(`${relay.name} takes no direct messages.`);
    // An archived conversation isn't reused, so asking again after archiving opens a new one.
    const existing = [...space.conversations.values()].find(
      ({ record }) => record.relay?.id === relay.id && record.memberIds.includes(me.id) && !record.archivedAt,
    );
    if (existing) return viewOf(space, existing, me.id);
    const conversation = createConversation(space, {
      kind: 'dm',
      purpose: 'relay_dm',
      relay: { id: relay.id, name: relay.name, kind: relay.kind },
      private: true,
      createdBy: me.id,
      memberIds: [me.id],
    });
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });
}

function notePost(space: Space, { record }: Conversation, { id }: MessageBot): void {
  const relay = relayWith(space, id);
  if (relay) relay.lastUsedAt = space.now();
  // Only a room's name is written down. Posts elsewhere are noted without saying where.
  const detail = record.kind === 'room' ? `#${record.name}` : undefined;
  noteActivity(space, id, { action: 'post', via: 'token', detail });
}

/** The program behind the demo's one relay that talks: it knows when the water is high. */
function answerDirectMessage(space: Space, conversation: Conversation, message: MessageRecord): void {
  const relay = conversation.record.purpose === 'relay_dm' ? conversation.record.relay : null;
  if (!relay?.id || message.kind !== 'message' || !isOn(space, relay.id)) return;
  const { id, name, kind } = relay;
  noteActivity(space, id, { action: 'event', via: 'server', detail: 'a direct message' });
  // The line is worked out inside the callback, so its minutes fit the moment of the answer and
  // not that of the question 1.2 seconds earlier.
  space.world.later(1200, () => {
    const body = highWaterLine(space.world.clock.now());
    post(space, conversation, { body, bot: { id, name, kind }, parentId: message.parentId });
  });
}
