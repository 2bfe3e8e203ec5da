import type { ConversationRecord } from '#/core/records/conversations';
import type { Todo } from '#/core/records/work';
import { stageOf } from '../rules/stages';
import { assigneesOf, needsYou } from '../todoRules';

/** What a member may do with a task. */
export interface TaskAccess {
  canEdit: boolean;
  owner: boolean;
  assigned: boolean;
  /** May choose who does the task. */
  decides: boolean;
  /** It is blocked, and somebody else waits for the member's answer. */
  answers: boolean;
}

export function taskAccess(task: Todo, memberId: string): TaskAccess {
  const { blocked } = task;
  const canEdit = task.canEdit !== false;
  const owner = task.ownerId === memberId;
  const assigned = assigneesOf(task).includes(memberId);
  return {
    canEdit,
    owner,
    assigned,
    decides: owner || (canEdit && !assigned),
    answers:
      stageOf(task) === 'blocked' && blocked?.onMemberId === memberId && blocked.byMemberId !== memberId,
  };
}

/** What a task asks of the member, in the words of a badge. */
export function askLabel(task: Todo, memberId: string): string | null {
  const { agent, planning } = task;
  if (!needsYou(task, memberId)) return null;
  if (planning?.state === 'escalated') return 'Decide: no agreement';
  if (planning?.state === 'proposed' || agent?.state === 'plan') return 'Plan to approve';
  if (agent?.state === 'review') return 'Review it';
  if (agent?.state === 'failed') return 'It failed';
  return stageOf(task) === 'blocked' ? 'Blocked: needs you' : 'Needs you';
}

/** Why an agent can't report in the thread that a task came from. `conversation` is that thread's, if the member is in it. */
export function threadProblem(
  { source }: Todo,
  conversation: ConversationRecord | undefined,
  agentId: string | undefined,
  agentName: string,
): string | null {
  if (!source) return "It didn't come from a message.";
  if (!conversation) return "You're not in the conversation it came from.";
  if (conversation.kind === 'agent') return 'It came from a private chat.';
  const inside = conversation.agents?.some(({ memberId }) => memberId === agentId);
  return conversation.kind === 'dm' && !inside ? `${agentName} isn't in that direct message.` : null;
}
