/*
 * Picks the one thing a task wants from a member by asking in a fixed order and stopping at the
 * first that fits; the lists carry the answer as needsYou.
 */
import type { TaskNeed } from '#/core/records/work';
import { isAgentOwner } from '#/core/workspace/rules';
import type { Space } from '../state/space';
import type { Task } from './tasks';

/** What a task asks of a member. */
export function needOf(space: Space, { record }: Task, memberId: string): TaskNeed | null {
  const { status, suggestion, stage, blocked, ownerId, assigneeIds, agent, plan, planning } = record;
  if (status === 'done' || suggestion === 'pending') return null;
  const me = space.members.get(memberId);
  const info = space.members.get(agent?.memberId ?? '')?.agent;
  // This goes by who owns the agent, not the task, so an approval can wait on somebody who is
  // neither owner nor assignee.
  if (agent?.run?.status === 'approval' && me && info && isAgentOwner(info, me)) return 'approve';
  if (stage === 'blocked' && blocked?.onMemberId === memberId) return 'unblock';
  const isMine = ownerId === memberId || assigneeIds.includes(memberId);
  if (isMine && (planning?.state === 'proposed' || planning?.state === 'escalated')) return 'plan';
  if (!agent || !(isMine || agent.handedBy === memberId)) return null;
  if (plan || agent.state === 'plan') return 'plan';
  const { state } = agent;
  return state === 'review' || state === 'blocked' || state === 'failed' ? state : null;
}
