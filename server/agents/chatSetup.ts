/*
 * Shows and changes the model that a private chat with an agent runs with, and answers requests to
 * compact the chat. A chat has an entry in modelsOf only while it departs from its agent's model.
 * Reading takes access to the chat; changing the model also takes the right to manage the agent.
 */
import type { ChatModel } from '#/core/records/commands';
import { plural } from '#/core/text/format';
import { agentChat } from '../conversations/agentChats';
import { readable, writable } from '../conversations/conversations';
import { conflict, forbidden } from '../http/refusal';
import type { Router } from '../http/router';
import { post } from '../messages/posting';
import { type Conversation, perSpace, type Space } from '../state/space';
import { agentIn } from './agentRoutes';
import { manages } from './runs';

/** The models of private chats that don't follow their agent. */
const modelsOf = perSpace(() => new Map<string, string>());

/** What a private chat with an agent runs with, and what it keeps in mind. */
export function chatSetupRoutes(routes: Router): void {
  routes.member('GET /api/agent-chats/:chatId/model', ({ space, me, params }) =>
    modelIn(space, agentChat(readable(space, params.chatId, me))),
  );

  routes.member('PUT /api/agent-chats/:chatId/model', ({ space, me, params, fields }) => {
    const chat = agentChat(writable(space, params.chatId, me));
    const { id, displayName } = agentIn(space, chat.record.agentId ?? '');
    if (!manages(space, id, me))
      throw forbidden(`Only people who manage ${displayName} can change its model.`);
    const model = fields.optionalText('model')?.trim();
    // A missing or blank model removes the entry, and the chat follows its agent again.
    if (model) modelsOf(space).set(chat.record.id, model);
    else modelsOf(space).delete(chat.record.id);
    return modelIn(space, chat);
  });

  routes.member('POST /api/agent-chats/:chatId/compact', ({ space, me, params }) => {
    const chat = agentChat(writable(space, params.chatId, me));
    const { id } = agentIn(space, chat.record.agentId ?? '');
    // The count comes from the latest session at the time of the request, so messages that arrive
    // before the announcement aren't in it. A chat without sessions counts as zero and is refused.
    const count = chat.sessions.at(-1)?.messageIds.size ?? 0;
    if (count === 0) throw conflict('There is nothing to compact yet.');
    space.world.later(4000, () => {
      const body = `Compacted: I keep the gist of our ${plural(count, 'message')}, and have room for more.`;
      post(space, chat, { body, authorMemberId: id });
    });
  });
}

function modelIn(space: Space, { record }: Conversation): ChatModel {
  const { agent } = agentIn(space, record.agentId ?? '');
  // A null model means that the chat follows its agent, and agentModel says what that comes to.
  return { model: modelsOf(space).get(record.id) ?? null, agentModel: agent.model || 'default' };
}
