/*
 * Sets the guideline of a conversation and the responder of a room, for members who may write
 * there. Both handlers validate first, then change the record, push it to the members, post a
 * system message and return the caller's view, so a refused request leaves the record as it was.
 */
import { canUseAgent } from '#/core/workspace/rules';
import { badRequest, found } from '../http/refusal';
import type { Router } from '../http/router';
import { postSystem } from '../messages/posting';
import { pushConversation, viewOf, writable } from './conversations';
import { usableAgent } from './rooms';

const GUIDELINE_MAX = 4000;

/** What agents are told in a conversation, and which one answers by itself. */
export function guidelineRoutes(all: Router): void {
  const routes = all.needing('guidelines');
  routes.member('PUT /api/rooms/:roomId/guideline', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    const text = fields.optionalText('text') ?? '';
    if (text.length > GUIDELINE_MAX) throw badRequest(`A guideline has at most ${GUIDELINE_MAX} characters.`);
    // Text of nothing but whitespace clears the guideline. Other text is stored untrimmed, and the
    // limit above counts its outer spaces too.
    const cleared = text.trim() === '';
    conversation.record.guideline = cleared ? null : { text, updatedBy: me.id, updatedAt: space.now() };
    pushConversation(space, conversation);
    const event = { event: 'guideline_updated', actorId: me.id, cleared } as const;
    postSystem(space, conversation, event, cleared ? 'Guideline cleared' : 'Guideline updated');
    return viewOf(space, conversation, me.id);
  });

  routes.member('PUT /api/rooms/:roomId/responder', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    const { record } = conversation;
    if (record.kind !== 'room') throw badRequest('That only works in a room.');
    const agentId = fields.optionalText('agentId');
    // Without an agent id these checks are skipped and the room is left with no responder.
    if (agentId) {
      const agent = usableAgent(space, agentId, me);
      // In a public room the agent need not be listed; in a private one it must be among the
      // record's agents.
      const present = !record.private || record.agents.some(({ memberId }) => memberId === agentId);
      found((present && canUseAgent(agent, me)) || null, `Add ${agent.displayName} to this room first.`);
    }
    record.answerAgentId = agentId;
    pushConversation(space, conversation);
    postSystem(
      space,
      conversation,
      { event: 'responder_changed', actorId: me.id, agentId },
      'Responder changed',
    );
    return viewOf(space, conversation, me.id);
  });
}
