/*
 * Decides which agents a message sets to work and queues a run for each of them. callAgents lets
 * only ordinary messages from people through, asks agentsCalledBy for the agents and passes each
 * one to queueRun. agentsCalledBy starts from the agents that agentsAt finds present, then narrows
 * them by mention, by the room's purpose and by whose thread it is.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { mentionsHandle } from '#/core/text/mentions';
import { canUseAgent } from '#/core/workspace/rules';
import type { Conversation, Space } from '../state/space';
import { finish, queueRun, workOf } from './runs';

/** Sets the agents to work that a person's message calls on. */
export function callAgents(space: Space, conversation: Conversation, message: MessageRecord): void {
  const author = space.members.get(message.authorMemberId ?? '');
  // An unknown author counts as not human, so the message of a deleted member or of an agent
  // starts nothing here.
  if (message.kind !== 'message' || message.observerNote || author?.kind !== 'human') return;
  for (const agent of agentsCalledBy(space, conversation, message)) {
    const run = queueRun(space, {
      agent,
      requestedBy: author.id,
      roomId: conversation.record.id,
      triggerMessageId: message.id,
      threadRootId: message.parentId ?? message.id,
    });
    // The run must exist before it can be declined, so the refusal stays tied to the message that
    // asked.
    if (!canUseAgent(agent, author)) finish(space, run, 'declined', "it isn't shared with you.");
  }
}

/** The agents that hear their name in a conversation. Whoever stands in for a person is called by nobody. */
export function agentsAt(space: Space, { record }: Conversation): Member[] {
  // In an open room the whole space counts as present; elsewhere only the agents on the
  // conversation's own record do.
  const isOpen = record.kind === 'room' && !record.private;
  const ids = record.kind === 'agent' ? [record.agentId] : record.agents.map(({ memberId }) => memberId);
  const members = isOpen
    ? [...space.members.values()]
    : ids.flatMap((id) => space.members.get(id ?? '') ?? []);
  return members.filter(({ agent, hidden }) => agent && agent.job !== 'stand_in' && !hidden);
}

function agentsCalledBy(space: Space, conversation: Conversation, message: MessageRecord): Member[] {
  const { record } = conversation;
  const present = agentsAt(space, conversation);
  if (record.kind === 'agent') return present;
  const mentioned = present.filter(({ handle }) => mentionsHandle(message.body, handle));
  if (mentioned.length > 0) return mentioned;
  if (record.purpose === 'agent_chat' || record.purpose === 'agent_pair') return present.slice(0, 1);
  // This looks at all members, not just the agents present. Naming a person, or an agent that
  // isn't here, addresses the message to somebody, so the answering agent keeps out.
  const callsSomeone = [...space.members.values()].some(({ handle }) => mentionsHandle(message.body, handle));
  if (callsSomeone || !inOwnThread(space, message, record.answerAgentId)) return [];
  return present.filter(({ id }) => id === record.answerAgentId);
}

/** A room's answering agent takes new questions, and replies in the threads that are its own. */
function inOwnThread(space: Space, { parentId }: MessageRecord, agentId: string | null | undefined): boolean {
  if (!parentId) return true;
  if (space.messages.get(parentId)?.authorMemberId === agentId) return true;
  // A thread under a person's question belongs to the agent too, if that question set off one of
  // its runs.
  return [...workOf(space).runs.values()].some(
    (run) => run.triggerMessageId === parentId && run.agentMemberId === agentId,
  );
}
