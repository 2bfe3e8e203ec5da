/*
 * Two routes that tidy what a task's papers hold about code. Each loads the task through
 * `editableTask` for the caller, refuses what is absent, and writes inside `changing`.
 */
import { conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { changing, editableTask, note } from './tasks';

/** What agents left of a task on computers and in repositories. */
export function codeRoutes(routes: Router): void {
  routes
    .needing('task-worktrees')
    .member('DELETE /api/todos/:id/worktrees/:worktreeId', ({ space, me, params }) => {
      const task = editableTask(space, params.id, me.id);
      const worktree = task.papers.worktrees.find(({ id }) => id === params.worktreeId);
      const { canRemove } = found(worktree, 'That working copy is gone.');
      if (!canRemove) throw conflict('It is still being worked in.');
      changing(space, task, () => {
        // The entry stays in the list. Its status is what matters to `branchOf`, which makes a new
        // copy for an agent that has no active one.
        Object.assign(worktree ?? {}, { status: 'removed', canRemove: false });
      });
    });

  routes.needing('github').member('POST /api/todos/:id/github/reconcile', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    const github = found(task.papers.github, 'This task has no issue there.');
    const settled = github.prNumber !== undefined;
    changing(space, task, () => {
      // Without a pull request number nothing is altered, and the caller gets `settled: false`.
      if (!settled) return;
      github.actions = [];
      note(space, task, null, 'git', `Pull request #${github.prNumber} was found`);
    });
    return { settled };
  });
}
