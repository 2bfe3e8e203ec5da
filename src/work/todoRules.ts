import type { Todo, TodoAgentState, TodoLink } from '#/core/records/work';

/** The states of an agent's work in which it waits for a person. */
const NEEDS_YOU: ReadonlySet<TodoAgentState> = new Set(['review', 'blocked', 'plan', 'failed']);

/** Whether a to-do waits on this member. */
export function needsYou(todo: Todo, memberId: string): boolean {
  const { agent, planning } = todo;
  if (todo.status !== 'open') return false;
  if (isBlockedOn(todo, memberId)) return true;
  if (planning?.state === 'proposed' || planning?.state === 'escalated') {
    if (isMine(todo, memberId)) return true;
  }
  if (!agent || !(NEEDS_YOU.has(agent.state) || todo.plan)) return false;
  return agent.handedBy === memberId || isMine(todo, memberId);
}

/** For a to-do that needs the member: whom it waits with, and what it wants. */
export function needLine(todo: Todo, memberId: string): { who: string | null; says: string } {
  const { agent, blocked, planning } = todo;
  const agentId = agent?.memberId ?? null;
  if (isBlockedOn(todo, memberId)) {
    return { who: blocked?.byMemberId ?? agentId, says: `needs you: ${blocked?.needs ?? "it's blocked"}` };
  }
  const planner = planning?.agentIds[0] ?? null;
  if (planning?.state === 'proposed') {
    return { who: planning.proposedBy ?? planner, says: 'has a plan for you to approve' };
  }
  if (planning?.state === 'escalated') {
    return { who: planner, says: "the planners couldn't agree: you decide" };
  }
  return { who: agentId, says: agentSays(todo) };
}

function agentSays({ agent, plan }: Todo): string {
  if (plan) return 'has a plan for you to approve';
  if (agent?.state === 'review') return 'is ready for your review';
  if (agent?.state === 'blocked') return `is blocked: ${agent.blocker ?? 'needs you'}`;
  return "couldn't finish";
}

function isBlockedOn({ stage, blocked }: Todo, memberId: string): boolean {
  return stage === 'blocked' && blocked?.onMemberId === memberId;
}

/** Who is to do it. */
export function assigneesOf({ assigneeIds, assigneeId }: Todo): string[] {
  if (assigneeIds?.length) return assigneeIds;
  return assigneeId ? [assigneeId] : [];
}

/** Owned or done by the member. */
export function isMine({ ownerId, assigneeId, assigneeIds }: Todo, memberId: string): boolean {
  return ownerId === memberId || assigneeId === memberId || Boolean(assigneeIds?.includes(memberId));
}

export function inYourList(todo: Todo, memberId: string): boolean {
  return isMine(todo, memberId) || isBlockedOn(todo, memberId) || needsYou(todo, memberId);
}

/** Due by the end of the day, or overdue. What an agent only suggests isn't due yet. */
export function dueSoon({ status, dueAt, suggestion }: Todo, now: Date): boolean {
  if (status !== 'open' || !dueAt || suggestion === 'pending') return false;
  return Date.parse(dueAt) <= new Date(now).setHours(23, 59, 59, 999);
}

/** Somebody else's open task that can't go on before the member has done this one. */
export function waitingOnYou(todo: Todo, memberId: string): TodoLink | undefined {
  const { status, assigneeId, ownerId, blocking } = todo;
  if (status !== 'open' || (assigneeId ?? ownerId) !== memberId) return undefined;
  return blocking?.find((link) => link.status === 'open' && link.doerId !== memberId);
}

/** How many open tasks it waits on. */
export function openDependencies({ dependsOn = [] }: Todo): number {
  return dependsOn.filter(({ status }) => status === 'open').length;
}
