import type { Answers } from '#/composer/types';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { groupsOf } from '#/core/workspace/derived';
import { threadIsAgents } from './rules';

/** The agent that answers in a room when nobody is mentioned; in a thread only where it takes part. */
export function useAnswers(
  conversation: ConversationRecord | undefined,
  threadRoot?: MessageRecord,
): Answers | undefined {
  return useWorkspaceValue((workspace) => answering(workspace, conversation, threadRoot));
}

export function answering(
  { member, canUseAgent, state }: Pick<WorkspaceContext, 'member' | 'canUseAgent' | 'state'>,
  conversation: ConversationRecord | undefined,
  threadRoot?: MessageRecord,
): Answers | undefined {
  const agent = conversation?.kind === 'room' ? member(conversation.answerAgentId) : undefined;
  if (!agent || agent.hidden) return;
  if (threadRoot && !threadIsAgents(threadRoot, agent.id, startedBy(state.runs).get(threadRoot.id))) return;
  return {
    name: agent.displayName,
    handle: agent.handle,
    ...(canUseAgent(agent) ? {} : { note: "isn't shared with you" }),
  };
}

/** The runs by the message that started them: there are too many to go through them all with every key. */
const startedBy = groupsOf<Run, readonly Run[]>(
  ({ triggerMessageId }) => triggerMessageId,
  (runs) => runs,
);
