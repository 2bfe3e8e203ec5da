import type { Approval } from '#/core/records/runs';
import type { TaskNeed, WorkItem } from '#/core/records/work';
import { stageOf } from './stages';

const NEEDS_LABEL: Readonly<Record<TaskNeed, string>> = {
  approve: 'Approve its run',
  unblock: 'Blocked: needs you',
  plan: 'Plan to approve',
  review: 'Review it',
  blocked: 'Blocked: needs you',
  failed: 'It failed',
};

/** Whether a row waits on the member. What the server said of it may have been settled since. */
export function asksYou({ task, needsYou }: WorkItem): boolean {
  if (!needsYou || task.status !== 'open' || task.suggestion === 'pending') return false;
  return needsYou !== 'blocked' || task.agent?.state === 'blocked';
}

export function needLabel({ task, needsYou }: WorkItem): string {
  if (!needsYou) return '';
  if (needsYou === 'plan' && task.planning?.state === 'escalated') return 'Decide: no agreement';
  return NEEDS_LABEL[needsYou] ?? '';
}

/** The number of tasks in progress, without sub-tasks. */
export function movingCount(items: readonly WorkItem[]): number {
  return items.filter(
    ({ task }) =>
      !task.parentId && task.status === 'open' && task.suggestion !== 'pending' && stageOf(task) === 'doing',
  ).length;
}

/** The runs to approve that belong to no listed task. */
export function looseApprovals(
  approvals: readonly Approval[],
  items: readonly WorkItem[] | undefined,
): Approval[] {
  const listed = new Set(items?.map(({ task }) => task.agent?.run?.id));
  return approvals.filter(({ run }) => !listed.has(run.id));
}

/** How many things wait on the member. Without a task list the to-dos' own count stands in for it. */
export function waitingCount(
  items: readonly WorkItem[] | undefined,
  approvals: readonly Approval[],
  needsYouCount: number,
): number {
  return (items ? items.filter(asksYou).length : needsYouCount) + looseApprovals(approvals, items).length;
}

/** "2 need you · 3 due today or overdue" */
export function workSummary(waiting: number, due: number): string {
  return [waiting > 0 && needYou(waiting), due > 0 && `${due} due today or overdue`]
    .filter(Boolean)
    .join(' · ');
}

export function needYou(count: number): string {
  return `${count} ${count === 1 ? 'needs' : 'need'} you`;
}
