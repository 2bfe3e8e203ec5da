/*
 * Serves the calls that create, read, change, move, unblock and delete tasks. A handler first gets
 * the task through visibleTask or editableTask, which refuse whoever may not go on, then reads its
 * fields, and only then writes inside changing. That function compares who saw the task before and
 * after the write and tells them, so a write outside it would reach nobody's list. Deleted
 * messages come in through onRemoved and mark the tasks that were made from them.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { ProjectStatus, Stage } from '#/core/records/work';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { onRemoved } from '../messages/posting';
import { projectOfRoom } from '../projects/projects';
import type { Space } from '../state/space';
import { fieldsIn, noteDoers, setDone, sourceIn } from './changes';
import { detailOf } from './detail';
import { startWork } from './handingOver';
import { moveTo, namedProject, namedStatus, placeIn } from './placing';
import {
  allPartsOf,
  changing,
  editableTask,
  newTask,
  note,
  type SharedTask,
  STAGE_NAMES,
  seersOf,
  type Task,
  tasksIn,
  touch,
  viewOf,
  visibleTask,
} from './tasks';

export function taskRoutes(routes: Router): void {
  routes.member('POST /api/todos', (call) => {
    const { space, me, fields } = call;
    const parentId = fields.optionalText('parentId');
    // A part can only be added by somebody who may edit the whole, and null stands for a task of
    // its own.
    const whole = parentId === null ? null : editableTask(space, parentId, me.id);
    const { title = fields.text('title', 'Give it a title.'), ...rest } = fieldsIn(space, fields);
    const task = newTask(space, { ...rest, title, ownerId: me.id, parentId, source: sourceIn(call) });
    // The task is placed before targetIn runs, because a status is looked up with the task at
    // hand.
    placeIn(space, task, placeOf(call, task, whole));
    const to = fields.has('stage') || fields.has('statusId') ? targetIn(space, task, fields) : null;
    changing(space, task, () => {
      // This also files the task under its parentId in the index of parts, so the parent must be
      // on the record by now. The task wasn't in the map when changing began, so its seers are all
      // told of it as new.
      tasksIn(space).set(task.record.id, task);
      note(space, task, me.id, 'created');
      noteDoers(space, task, me.id, []);
      if (whole) note(space, whole, me.id, 'subtask', title);
      if (to) moveTo(space, task, me.id, to);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('GET /api/todos/:id', ({ space, me, params }) =>
    detailOf(space, visibleTask(space, params.id, me.id), me.id),
  );

  routes.member('PATCH /api/todos/:id', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const { projectId, visibility } = task.record;
    const to = fields.has('projectId')
      ? namedProject(space, fields.optionalText('projectId'), me.id)
      : projectId;
    const changes = fieldsIn(space, fields);
    // A call that repeats the present project and visibility isn't a move, so an assignee may send
    // both back unchanged. Only a real difference needs the owner.
    const isMoving = to !== projectId || (changes.visibility ?? visibility) !== visibility;
    if (isMoving && task.record.ownerId !== me.id) throw forbidden('Only its owner decides who sees it.');
    // Null means that the call says nothing of the status, while false opens the task again.
    const done = fields.has('status') ? fields.oneOf('status', ['open', 'done']) === 'done' : null;
    changing(space, task, () => {
      // Taken before Object.assign puts the new list in its place, so that noteDoers can compare
      // the two.
      const before = task.record.assigneeIds;
      Object.assign(task.record, changes);
      if (isMoving) placeIn(space, task, { projectId: to, visibility: task.record.visibility });
      touch(space, task, me.id);
      noteDoers(space, task, me.id, before);
      if (done !== null) setDone(space, task, me.id, done);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('DELETE /api/todos/:id', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    // Assignees and maintainers of the project pass editableTask, but that isn't enough here.
    if (task.record.ownerId !== me.id) throw forbidden('Only its owner can delete a task.');
    remove(space, task);
  });

  routes.member('POST /api/todos/:id/seen', ({ space, me, params }) => {
    const task = visibleTask(space, params.id, me.id);
    // Set.delete answers false when the member had already looked, so a second call sends nothing.
    // Being unread is personal, so only the caller's own devices need the push and changing isn't
    // used.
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
    // Whoever sees the task may comment on it. The note calls touch itself, which makes the task
    // unread for the others concerned.
    changing(space, task, () => note(space, task, me.id, 'comment', body));
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/move', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const blocked = fields.record('blocked');
    // What a task needs may change while it stays where it is.
    const isMoving = fields.has('statusId') || fields.has('stage');
    // A call with neither statusId nor stage only states what the task needs, and so blocks it or
    // keeps it blocked.
    const to = isMoving ? targetIn(space, task, fields) : { stage: 'blocked' as const };
    if (to.stage === 'blocked' && !blocked) throw badRequest('What does it need?');
    const needs = blocked?.text('needs', 'What does it need?');
    const onMemberId = blocked?.optionalText('onMemberId') ?? null;
    if (onMemberId) found(space.members.get(onMemberId), 'Whom it waits for has left the workspace.');
    changing(space, task, () => {
      moveTo(space, task, me.id, { ...to, needs });
      // The same question stays the same one, whoever takes back that it was settled.
      const { blocked: now } = task.record;
      // Sending "The key" again for the same member keeps byMemberId and the time. Another need or
      // another member writes a new question in the caller's name.
      if (to.stage === 'blocked' && !(now?.needs === needs && now?.onMemberId === onMemberId)) {
        task.record.blocked = { needs, byMemberId: me.id, onMemberId, at: space.now() };
      }
      // Comes after blocked is written, because touch takes the unread members from those
      // concerned, and the member waited on is one of them only through that field.
      touch(space, task, me.id);
    });
    return viewOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/unblock', ({ space, me, params, fields }) => {
    const answer = fields.optionalText('answer')?.trim();
    // An answer is enough for anybody who sees the task. Without one, or with only spaces, which
    // trim to nothing, the caller must be allowed to edit it.
    const task = (answer ? visibleTask : editableTask)(space, params.id, me.id);
    if (task.record.stage !== 'blocked') throw conflict("It isn't blocked any more.");
    const { agent, blocked } = task.record;
    // Worked out before the change clears blocked. The agent goes on only if it is blocked itself
    // and the question was its own.
    const goesOn = agent?.state === 'blocked' && blocked?.byMemberId === agent.memberId;
    changing(space, task, () => {
      if (answer) note(space, task, me.id, 'comment', answer);
      // A task that was blocked while "doing" goes back to "doing".
      Object.assign(task.record, { stage: task.stageBefore, blocked: null });
      note(space, task, me.id, 'unblocked', STAGE_NAMES[task.stageBefore]);
    });
    if (goesOn) startWork(space, task, me, 'send_back', answer || 'Go on without an answer.');
    // Whoever only helped it on sees no more of it.
    return seersOf(space, task).has(me.id) ? viewOf(space, task, me.id) : {};
  });

  onRemoved(markSource);
}

/** A task outlives the message that it was made from. */
function markSource(space: Space, { id }: MessageRecord): void {
  for (const task of tasksIn(space).values()) {
    const { source } = task.record;
    // A source that is already marked is passed over, so nobody is told of it twice.
    if (source?.messageId !== id || source.deleted) continue;
    changing(space, task, () => {
      // Only the excerpt is emptied; the ids in the source stay. There is no touch, so the task
      // doesn't become unread.
      task.record.source = { ...source, excerpt: '', deleted: true };
    });
  }
}

/** The stage, or the project's own status, that a call names. */
function targetIn(space: Space, task: Task, fields: Fields): { stage: Stage; status?: ProjectStatus } {
  const id = fields.optionalText('statusId');
  const status = id ? namedStatus(space, task, id) : undefined;
  // A named status decides the stage by its kind, and a stage sent along with it is then not read.
  return { stage: status?.kind ?? fields.oneOf('stage', Object.keys(STAGE_NAMES) as Stage[]), status };
}

/** Where a new task goes: with the whole that it is a part of, else where it was asked for. */
function placeOf(
  { space, me, fields }: MemberCall,
  { record }: Task,
  whole: Task | null,
): Pick<SharedTask, 'projectId' | 'visibility'> {
  if (whole) return whole.record;
  if (fields.has('projectId')) {
    return {
      projectId: namedProject(space, fields.optionalText('projectId'), me.id),
      visibility: record.visibility,
    };
  }
  const roomId = fields.optionalText('roomId') ?? record.source?.roomId ?? null;
  // Without a project this visibility opens the task to nobody more, since seersOf asks for both.
  return { projectId: projectOfRoom(space, roomId, me.id), visibility: 'project' };
}

/** Takes a task away, with its parts. */
function remove(space: Space, task: Task): void {
  const tasks = tasksIn(space);
  // The parts are collected first, because each delete also takes a task out of the index that
  // allPartsOf reads.
  const going = [task, ...allPartsOf(space, task.record.id)];
  changing(space, task, () => {
    for (const { record } of going) {
      tasks.delete(record.id);
      // Tasks that stay must not keep an id that leads nowhere. Linked tasks belong to the circle
      // that changing noted beforehand, so their seers get them without the link.
      for (const { dependsOn, blocking, related } of tasks.values()) {
        for (const links of [dependsOn, blocking, related]) links.delete(record.id);
      }
    }
  });
}
