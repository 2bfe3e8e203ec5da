import type { RelayProfile } from '#/core/records/integrations';
import type { MessageRecord } from '#/core/records/messages';
import { createConversation, pushConversation, viewOf } from '../conversations/conversations';
import { conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { onPosted, post } from '../messages/posting';
import { type Conversation, perSpace, type Space } from '../state/space';

const TIDE_MS = 12.42 * 3600_000;

export function minutesToHighWater(now: number): number {
  return Math.round((TIDE_MS - (now % TIDE_MS)) / 60_000);
}

export function highWaterLine(now: number): string {
  const minutes = minutesToHighWater(now);
  return `Next high water in ${Math.floor(minutes / 60)} h ${minutes % 60} min.`;
}

/** The relays that everyone sees. */
export const relaysOf = perSpace((): RelayProfile[] => []);

export function relayRoutes(all: Router): void {
  const routes = all.needing('relay-dms');
  onPosted(answerDirectMessage);

  routes.member('GET /api/relays', ({ space }) => relaysOf(space));

  routes.member('POST /api/relays/:relayId/dm', ({ space, me, params }) => {
    const relay = found(
      relaysOf(space).find(({ id }) => id === params.relayId),
      'That relay was deleted.',
    );
    if (!relay.takesDms) throw conflict(`${relay.name} takes no direct messages.`);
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

/** The program behind the demo's one relay that talks: it knows when the water is high. */
function answerDirectMessage(space: Space, conversation: Conversation, message: MessageRecord): void {
  const relay = conversation.record.purpose === 'relay_dm' ? conversation.record.relay : null;
  if (!relay?.id || message.kind !== 'message' || message.bot) return;
  const { id, name, kind } = relay;
  space.world.later(1200, () => {
    const body = highWaterLine(space.world.clock.now());
    post(space, conversation, { body, bot: { id, name, kind }, parentId: message.parentId });
  });
}
