/*
 * Builds a finished run for an answer that already stands in a conversation. It finds the
 * question, derives the times from the two messages, adds the cost and stores the run with the
 * others.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Conversation, Space } from '../state/space';
import { spentBy } from '../usage/spent';
import { workOf } from './runs';

/** The run behind an answer that an agent gave in the past. */
export function queuePast(space: Space, conversation: Conversation, reply: MessageRecord): void {
  // The nearest earlier message from a person counts as the question, which relies on the messages
  // being in time order.
  const asked = conversation.messages.findLast(({ authorMemberId, createdAt, id, parentId }) => {
    const sameThread = !reply.parentId || id === reply.parentId || parentId === reply.parentId;
    return (
      sameThread && createdAt < reply.createdAt && space.members.get(authorMemberId ?? '')?.kind === 'human'
    );
  });
  if (!asked) return;
  // A question at 10:00:00 answered at 10:05:00 gives 300,000 ms, cut to 140,000, so the run
  // starts at 10:02:40.
  const durationMs = Math.min(Date.parse(reply.createdAt) - Date.parse(asked.createdAt), 140_000);
  const run: Run = {
    id: `run_${reply.id}`,
    roomId: reply.roomId,
    status: 'succeeded',
    agentMemberId: reply.authorMemberId ?? '',
    requestedBy: asked.authorMemberId,
    gatewayId: space.members.get(reply.authorMemberId ?? '')?.agent?.gatewayId,
    threadRootId: reply.parentId ?? asked.id,
    triggerMessageId: asked.id,
    replyMessageId: reply.id,
    createdAt: asked.createdAt,
    startedAt: new Date(Date.parse(reply.createdAt) - durationMs).toISOString(),
    finishedAt: reply.createdAt,
    durationMs,
    activity: [],
    permissions: [],
  };
  // spentBy needs the run itself, so the cost comes last.
  run.costUsd = spentBy(space, run)?.costUsd;
  workOf(space).runs.set(run.id, run);
}
