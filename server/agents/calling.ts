import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { mentionsHandle } from '#/core/text/mentions';
import { canUseAgent } from '#/core/workspace/rules';
import type { Conversation, Space } from '../state/space';
import { finish, queueRun, workOf } from './runs';

/** Sets the agents to work that a person's message calls on. */
export function callAgents(space: Space, conversation: Conversation, message: MessageRecord): void {
  const author = space.members.get(message.authorMemberId ?? '');
  if (message.kind !== 'message' || message.observerNote || author?.kind !== 'human') return;
  for (const agent of agentsCalledBy(space, conversation, message)) {
    const run = queueRun(space, {
      agent,
      requestedBy: author.id,
      roomId: conversation.record.id,
      triggerMessageId: message.id,
      threadRootId: message.parentId ?? message.id,
    });
    if (!canUseAgent(agent, author)) finish(space, run, 'declined', "it isn't shared with you.");
  }
}

function agentsCalledBy(space: Space, conversation: Conversation, message: MessageRecord): Member[] {
  const { record } = conversation;
  const agent = (id: string | null | undefined) => {
    const member = space.members.get(id ?? '');
    return member?.kind === 'agent' && !member.hidden ? [member] : [];
  };
  if (record.kind === 'agent') return agent(record.agentId);
  const isOpen = record.kind === 'room' && !record.private;
  const present = isOpen
    ? [...space.members.values()].filter(({ kind, hidden }) => kind === 'agent' && !hidden)
    : record.agents.flatMap(({ memberId }) => agent(memberId));
  const mentioned = present.filter(({ handle }) => mentionsHandle(message.body, handle));
  if (mentioned.length > 0) return mentioned;
  if (record.purpose === 'agent_chat' || record.purpose === 'agent_pair') return present.slice(0, 1);
  const callsSomeone = [...space.members.values()].some(({ handle }) => mentionsHandle(message.body, handle));
  if (callsSomeone || !inOwnThread(space, message, record.answerAgentId)) return [];
  return agent(record.answerAgentId);
}

/** A room's answering agent takes new questions, and replies in the threads that are its own. */
function inOwnThread(space: Space, { parentId }: MessageRecord, agentId: string | null | undefined): boolean {
  if (!parentId) return true;
  if (space.messages.get(parentId)?.authorMemberId === agentId) return true;
  return [...workOf(space).runs.values()].some(
    (run) => run.triggerMessageId === parentId && run.agentMemberId === agentId,
  );
}
