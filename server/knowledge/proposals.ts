import type { Proposal } from '#/core/records/knowledge';
import { forbidden } from '../http/refusal';
import type { Router } from '../http/router';
import { readableMessage } from '../messages/routes';
import { newId } from '../state/ids';
import { perSpace } from '../state/space';

/** Pages that were proposed and that nobody has decided on yet, each for the people of one room. */
export const proposalsIn = perSpace(() => new Map<string, Proposal & { roomId: string }>());

export function proposalRoutes(all: Router): void {
  const routes = all.needing('knowledge');

  routes.member('POST /api/messages/:messageId/knowledge', (call) => {
    const { space, me } = call;
    const { message, conversation } = readableMessage(call, call.params.messageId);
    const { id: roomId, kind, private: hidden, purpose, archivedAt, memberIds } = conversation.record;
    const open = kind === 'room' && !hidden && !purpose && !archivedAt;
    if (!open || message.kind !== 'message' || !message.body.trim()) {
      throw forbidden("A page can't be made from that message.");
    }
    const proposal = {
      id: newId('proposal'),
      pageId: null,
      title: message.body.trim().split('\n')[0]?.slice(0, 80) ?? '',
      body: message.body,
      requestedBy: me.id,
      sourceMessageId: message.id,
      createdAt: space.now(),
      stale: false,
      needsYou: true,
      canDecide: true,
      roomId,
    };
    proposalsIn(space).set(proposal.id, proposal);
    space.push({ type: 'knowledge.changed', pageId: null }, memberIds);
  });
}
