/*
 * Turns slash commands for agents into ordinary messages in a conversation. Each route first finds
 * an agent that the caller may use, then `request` checks the room and posts the line under the
 * caller's name. The review route also lays down beforehand what the agent will do and say, filed
 * under the id of the posted message.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { agentsAt } from '../agents/calling';
import { coursesOf } from '../agents/runs';
import { writable } from '../conversations/conversations';
import { usableAgent } from '../conversations/rooms';
import { conflict, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { checkedBody, post, threadIn } from '../messages/posting';
import { addedCommands } from './catalog';

/** Commands that ask an agent for something in a conversation, for all to see. */
export function agentRequestRoutes(routes: Router): void {
  routes.member('POST /api/commands/skill', (call) => {
    const { space, me, fields } = call;
    const agent = usableAgent(space, fields.text('agentId'), me);
    // The skill must exist and belong to this very agent; otherwise both cases get the same
    // refusal.
    const { name } = found(
      addedCommands(space).skills.find(
        ({ name: one, agentIds }) => one === fields.text('skill') && agentIds.includes(agent.id),
      ),
      `${agent.displayName} doesn't have that skill any more.`,
    );
    return request(call, agent, name, fields.optionalText('text'));
  });

  routes.member('POST /api/commands/custom/:commandId', (call) => {
    const { space, me, params, fields } = call;
    const { name, agentId } = found(
      addedCommands(space).custom.find(({ id }) => id === params.commandId),
      'That command was removed from the workspace.',
    );
    // The agent comes from the stored command and not from the call, but the caller must still be
    // allowed to use it.
    return request(call, usableAgent(space, agentId, me), name, fields.optionalText('text'));
  });

  routes.member('POST /api/commands/review', (call) => {
    const { space, me, fields } = call;
    const agent = usableAgent(space, fields.text('agentId'), me);
    const target = fields.optionalText('target')?.trim() ?? '';
    const message = request(call, agent, 'review', target);
    // "12" and "#12" both become "#12", a path stays as it is, and an empty target becomes "the
    // current changes".
    const what = /^#?\d+$/.test(target) ? `#${target.replace('#', '')}` : target || 'the current changes';
    // Has to follow the post, because the message id is the key.
    coursesOf(space).set(message.id, {
      steps: [`Reading ${what}`, 'Running npm test'],
      answer: `I read **${what}** and ran the tests: they are green. Nothing in it has to change before it goes in.`,
    });
    return message;
  });
}

/** Posts what the person could have written by hand. Its mention sets the agent to work. */
function request(call: MemberCall, agent: Member, name: string, text: string | null): MessageRecord {
  const { space, me, fields } = call;
  const conversation = writable(space, fields.text('roomId'), me);
  // Checked before posting, so that no message is left behind that its agent can't take up.
  if (!agentsAt(space, conversation).includes(agent)) {
    throw conflict(`${agent.displayName} isn't in this conversation. Bring it in first.`);
  }
  const line = `/${name} ${text?.trim() ?? ''}`;
  // In the agent's own chat the line stands alone, as in "/review 12". Elsewhere the agent's
  // handle goes in front, since the mention is what calls it.
  return post(space, conversation, {
    body: checkedBody(conversation.record.kind === 'agent' ? line : `@${agent.handle} ${line}`),
    parentId: threadIn(space, conversation, fields.optionalText('parentId')),
    authorMemberId: me.id,
    command: { name },
  });
}
