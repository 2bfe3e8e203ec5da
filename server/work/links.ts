/*
 * Ties tasks together in two ways: waiting links, which have a direction and must not form a loop,
 * and relations, which have none. Each route finds the tasks first, then hands linked a closure
 * that changes the sets on both sides, so the tie reads the same from either end. Adding needs a
 * second task that the member can see; removing also copes with one that is no longer there.
 */
import { badRequest } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { changing, editableTask, type Task, tasksIn, touch, viewOf, visibleTask } from './tasks';

/** Tasks that wait on one another, or have to do with one another. */
export function taskLinkRoutes(routes: Router): void {
  routes.member('POST /api/todos/:id/dependencies', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const other = visibleTask(space, fields.text('dependsOnId'), me.id);
    // The question is asked from the other end: if A already waits on B, a call to make B wait on
    // A starts at A, finds B and is refused. A task that names itself is refused here too.
    if (waitsOn(space, other, task)) throw badRequest('Then the two would wait on each other.');
    return linked(space, task, other, me.id, () => {
      task.dependsOn.add(other.record.id);
      other.blocking.add(task.record.id);
    });
  });

  routes.member('DELETE /api/todos/:id/dependencies/:otherId', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    const other = tasksIn(space).get(params.otherId);
    return linked(space, task, other, me.id, () => {
      task.dependsOn.delete(params.otherId);
      other?.blocking.delete(task.record.id);
    });
  });

  routes.member('POST /api/todos/:id/relations', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const other = visibleTask(space, fields.text('otherId'), me.id);
    if (other === task) throw badRequest('That is the same task.');
    return linked(space, task, other, me.id, () => {
      task.related.add(other.record.id);
      other.related.add(task.record.id);
    });
  });

  routes.member('DELETE /api/todos/:id/relations/:otherId', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    const other = tasksIn(space).get(params.otherId);
    return linked(space, task, other, me.id, () => {
      task.related.delete(params.otherId);
      other?.related.delete(task.record.id);
    });
  });
}

/** Whether a task can only be done after another, or is it. */
function waitsOn(space: Space, task: Task, other: Task): boolean {
  if (task === other) return true;
  // The walk keeps no record of where it has been, so it relies on the links being free of loops.
  // Ids that lead to no task are passed over.
  return [...task.dependsOn].some((id) => {
    const next = tasksIn(space).get(id);
    return next !== undefined && waitsOn(space, next, other);
  });
}

/** Changes what ties two tasks, each of which shows the other. */
function linked(space: Space, task: Task, other: Task | undefined, by: string, tie: () => void) {
  changing(space, task, () => {
    tie();
    touch(space, task, by);
    if (other) touch(space, other, by);
  });
  return viewOf(space, task, by);
}
