import type { Priority, Todo, WorkItem } from '#/core/records/work';
import { assigneesOf } from '../todoRules';
import { asksYou } from './needs';

export interface Filter {
  /** What the member does. */
  mine: boolean;
  /** What the member has given to others. */
  byMe: boolean;
  /** What agents have a part in. */
  agents: boolean;
  priority: Priority | 'all';
}

export const NO_FILTER: Filter = { mine: false, byMe: false, agents: false, priority: 'all' };

export function passes(task: Todo, { mine, byMe, agents, priority }: Filter, memberId: string): boolean {
  const assignees = assigneesOf(task);
  if (mine && !assignees.includes(memberId)) return false;
  if (byMe && !(task.ownerId === memberId && assignees.some((id) => id !== memberId))) return false;
  if (agents && !task.agent && !task.planning) return false;
  return priority === 'all' || task.priority === priority;
}

/** Leaves out sub-tasks whose task is listed too. */
export function topLevel(items: readonly WorkItem[]): WorkItem[] {
  const ids = new Set(items.map(({ task }) => task.id));
  return items.filter(({ task }) => !task.parentId || !ids.has(task.parentId));
}

/** Leaves out the same sub-tasks, except for those that wait on the member. */
export function listed(items: readonly WorkItem[]): WorkItem[] {
  const ids = new Set(items.map(({ task }) => task.id));
  return items.filter((item) => !item.task.parentId || !ids.has(item.task.parentId) || asksYou(item));
}
