import type { Stage, Todo } from '#/core/records/work';

/** In the order of the board. */
export const STAGES: readonly Stage[] = ['todo', 'doing', 'blocked', 'review', 'done'];

export const STAGE_NAMES: Readonly<Record<Stage, string>> = {
  todo: 'To do',
  doing: 'In progress',
  blocked: 'Blocked',
  review: 'In review',
  done: 'Done',
};

/** Where a task stands. If the server doesn't say so, its agent's work tells. */
export function stageOf({ stage, status, agent }: Todo): Stage {
  if (stage) return stage;
  if (status === 'done') return 'done';
  switch (agent?.state) {
    case 'review':
    case 'blocked':
      return agent.state;
    case 'working':
    case 'plan':
    case 'subtasks':
    case 'failed':
      return 'doing';
    default:
      return 'todo';
  }
}
