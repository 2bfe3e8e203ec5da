import type { MessageRecord } from '#/core/records/messages';
import type { Stage, TaskDetail } from '#/core/records/work';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { onRemoved } from '../messages/posting';
import type { Space } from '../state/space';
import { fieldsIn, noteDoers, setDone, sourceIn } from './changes';
import {
  allPartsOf,
  changing,
  editableTask,
  newTask,
  note,
  partsOf,
  STAGE_NAMES,
  type Task,
  tasksIn,
  tasksOf,
  touch,
  viewOf,
  visibleTask,
} from './tasks';

const NO_PROJECT = "That project doesn't exist, or you're not in it.";

export function taskRoutes(routes: Router): void {
  routes.member('GET /api/todos', ({ space, me }) => ({
    todos: tasksOf(space, me.id).map((task) => viewOf(space, task, me.id)),
  }));

  routes.member('POST /api/todos', (call) => {
    const { space, me, fields } = call;
    const parentId = fields.optionalText('parentId');
    const whole = parentId === null ? null : editableTask(space, parentId, me.id);
    if (fields.optionalText('projectId')) found(null, NO_PROJECT);
    const { title = fields.text('title', 'Give it a title.'), ...rest } = fieldsIn(space, fields);
    const task = newTask(space, { ...rest, title, ownerId: me.id, parentId, source: sourceIn(call) });
    changing(space, task, () => {
      tasksIn(space).set(task.record.id, task);
      note(space, task, me.id, 'created');
      noteDoers(space, task, me.id, []);
      if (whole) note(space, whole, me.id, 'subtask', title);
      if (fields.has('stage')) moveTo(space, task, me.id, fields.oneOf('stage', stages()));
    });
    return viewOf(space, task, me.id);
  });

  routes.member('GET /api/todos/:id', ({ space, me, params }) =>
    detailOf(space, visibleTask(space, params.id, me.id), me.id),
  );

  routes.member('PATCH /api/todos/:id', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    if (fields.optionalText('projectId')) found(null, NO_PROJECT);
    const changes = fieldsIn(space, fields);
    const done = fields.has('status') ? fields.oneOf('status', ['open', 'done']) === 'done' : null;
    changing(space, task, () => {
      const before = task.record.assigneeIds;
      Object.assign(task.record, changes);
      touch(space, task, me.id);
      noteDoers(space, task, me.id, before);
      if (done !== null) setDone(space, task, me.id, done);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('DELETE /api/todos/:id', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    if (task.record.ownerId !== me.id) throw forbidden('Only its owner can delete a task.');
    remove(space, task);
  });

  routes.member('POST /api/todos/:id/seen', ({ space, me, params }) => {
    const task = visibleTask(space, params.id, me.id);
    if (!task.unseenBy.delete(me.id)) return;
    space.push({ type: 'todo.updated', todo: viewOf(space, task, me.id) }, [me.id]);
  });

  routes.member('POST /api/todos/:id/snooze', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    fields.oneOf('preset', ['tomorrow']);
    const remindAt = fields.time('tomorrowAt');
    if (!remindAt) throw badRequest('When is tomorrow?');
    changing(space, task, () => {
      task.record.remindAt = remindAt;
      touch(space, task, me.id);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/suggestion', ({ space, me, params, fields }) => {
    const task = visibleTask(space, params.id, me.id);
    if (task.record.ownerId !== me.id) throw forbidden('Its owner decides whether to keep it.');
    if (!fields.flag('keep')) return remove(space, task);
    changing(space, task, () => {
      task.record.suggestion = 'kept';
      touch(space, task, me.id);
    });
  });

  routes.member('POST /api/todos/:id/comments', ({ space, me, params, fields }) => {
    const task = visibleTask(space, params.id, me.id);
    const body = fields.text('body', 'Write something first.');
    changing(space, task, () => note(space, task, me.id, 'comment', body));
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/move', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    if (fields.optionalText('statusId')) found(null, "That status isn't there any more.");
    const blocked = fields.record('blocked');
    const stage = fields.has('stage') ? fields.oneOf('stage', stages()) : 'blocked';
    if (stage === 'blocked' && !blocked) throw badRequest('What does it need?');
    const needs = blocked?.text('needs', 'What does it need?');
    const onMemberId = blocked?.optionalText('onMemberId') ?? null;
    if (onMemberId) found(space.members.get(onMemberId), 'Whom it waits for has left the workspace.');
    changing(space, task, () => {
      moveTo(space, task, me.id, stage, needs);
      if (stage === 'blocked')
        task.record.blocked = { needs, byMemberId: me.id, onMemberId, at: space.now() };
      touch(space, task, me.id);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/unblock', ({ space, me, params, fields }) => {
    const answer = fields.optionalText('answer')?.trim();
    const task = (answer ? visibleTask : editableTask)(space, params.id, me.id);
    if (task.record.stage !== 'blocked') throw conflict("It isn't blocked any more.");
    changing(space, task, () => {
      if (answer) note(space, task, me.id, 'comment', answer);
      Object.assign(task.record, { stage: task.stageBefore, blocked: null });
      note(space, task, me.id, 'unblocked', STAGE_NAMES[task.stageBefore]);
    });
    // Whoever only helped it on sees no more of it.
    return tasksOf(space, me.id).includes(task) ? viewOf(space, task, me.id) : {};
  });

  onRemoved(markSource);
}

/** A task outlives the message that it was made from. */
function markSource(space: Space, { id }: MessageRecord): void {
  for (const task of tasksIn(space).values()) {
    const { source } = task.record;
    if (source?.messageId !== id || source.deleted) continue;
    changing(space, task, () => {
      task.record.source = { ...source, excerpt: '', deleted: true };
    });
  }
}

const stages = () => Object.keys(STAGE_NAMES) as Stage[];

function moveTo(space: Space, task: Task, by: string, stage: Stage, needs = ''): void {
  const before = task.record.stage;
  if (stage === before) return;
  if (stage === 'done' || before === 'done') setDone(space, task, by, stage === 'done');
  if (stage === 'done' || stage === task.record.stage) return;
  if (stage === 'blocked') task.stageBefore = task.record.stage;
  Object.assign(task.record, { stage, blocked: null });
  note(
    space,
    task,
    by,
    stage === 'blocked' ? 'blocked' : 'moved',
    stage === 'blocked' ? needs : STAGE_NAMES[stage],
  );
}

/** Takes a task away, with its parts. */
function remove(space: Space, task: Task): void {
  const tasks = tasksIn(space);
  const going = [task, ...allPartsOf(space, task.record.id)];
  changing(space, task, () => {
    for (const { record } of going) {
      tasks.delete(record.id);
      for (const { dependsOn, related } of tasks.values()) {
        dependsOn.delete(record.id);
        related.delete(record.id);
      }
    }
  });
}

function detailOf(space: Space, task: Task, memberId: string): TaskDetail {
  const subtasks = partsOf(space, task.record.id).map((part) => viewOf(space, part, memberId));
  return { todo: viewOf(space, task, memberId), subtasks, events: task.events, runs: [] };
}
