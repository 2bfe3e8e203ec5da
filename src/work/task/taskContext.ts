import { createContext, use } from 'react';
import type { TaskDetail, Todo, TodoPatch } from '#/core/records/work';
import type { TaskAccess } from './access';

/** What the screen of a task gives its sections and sheets. */
export interface TaskContext {
  /** As the workspace knows it best: a change shows here before the server has answered. */
  todo: Todo;
  /** Everything around the task; absent until it has loaded. */
  detail: TaskDetail | undefined;
  access: TaskAccess;
  ops: TaskOps;
}

/** The sheets that a task opens, one at a time. */
export type TaskSheet =
  | 'status'
  | 'blocked'
  | 'people'
  | 'project'
  | 'visibility'
  | 'priority'
  | 'start'
  | 'due'
  | 'remind'
  | 'repeat'
  | 'labels'
  | 'description'
  | 'link'
  | 'handoff'
  | 'more';

/** The same functions for as long as the screen is open. */
export interface TaskOps {
  /** Does something and says how it went: `done`, or why it failed. Never fails itself. */
  act(this: void, work: () => Promise<unknown>, done?: string): Promise<void>;
  /** Changes the task. The change shows at once, and is taken back if the server refuses it. */
  save(this: void, patch: TodoPatch): Promise<void>;
  /** Changes the task by a call that answers the changed task. Nothing shows before that. */
  change(this: void, call: Promise<Todo>): Promise<void>;
  /** Takes a call that answers the task with everything around it, and shows the answer. Fails as the call does. */
  detailed(this: void, call: Promise<TaskDetail>): Promise<TaskDetail>;
  /** Loads everything around the task again. Never fails. */
  refresh(this: void): Promise<void>;
  /** Answers what blocks the task. Fails as the call does. */
  unblock(this: void, answer: string): Promise<void>;
  open(this: void, sheet: TaskSheet): void;
  /** Goes back, unless the member has already left the task. */
  leave(this: void): void;
  /** Puts a text on the clipboard and says so. */
  copy(this: void, text: string): Promise<void>;
}

export const TaskContext = createContext<TaskContext | null>(null);

export function useTask(): TaskContext {
  const task = use(TaskContext);
  if (!task) throw new Error('useTask outside the screen of a task.');
  return task;
}
