/*
 * Lets people steer the work of agents on a task. Each route first checks the task and what was
 * sent, then has `handOver`, `startWork`, `stopWork` or `pause` act on it, and most answer with
 * the task's fresh detail. The agent's `state` on the task's record decides what is allowed: a
 * plan or a review can be sent back, work under way can't. The order of calls matters, since
 * `startWork` reads the agent that `handOver` has put there.
 */
import type { PlanItem } from '#/core/records/work';
import { note as audit } from '../account/audit';
import { usableAgent } from '../conversations/rooms';
import type { Fields } from '../http/fields';
import { badRequest, conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { detailOf } from './detail';
import { handOver, pause, startWork, stopWork } from './handingOver';
import { placeIn } from './placing';
import { changing, editableTask, newTask, note, type Task, tasksIn } from './tasks';

const NOBODY_AT_IT = 'No agent has this task any more.';

/** Tasks in the hands of agents: given, sent back, taken back, and split into parts. */
export function handOffRoutes(routes: Router): void {
  routes.member('POST /api/todos/:id/handoff', ({ space, me, params, fields }) => {
    const task = openTask(editableTask(space, params.id, me.id));
    // An agent that has finished or was stopped has the state `none` and doesn't stand in the way,
    // nor does one that is no longer a member.
    const { agent: current } = task.record;
    // Whoever still has the sheet open from before would stop the other agent unawares.
    if (current && current.state !== 'none' && space.members.has(current.memberId)) {
      throw conflict('Somebody gave it to an agent already.');
    }
    const agent = usableAgent(space, fields.text('agentId', 'Pick an agent.'), me);
    const instructions = fields.optionalText('instructions')?.trim() ?? '';
    const report = fields.has('report') ? fields.oneOf('report', ['thread', 'chat']) : 'chat';
    const finish = fields.has('finish') ? fields.oneOf('finish', ['review', 'close']) : 'review';
    handOver(space, task, { agent, by: me, instructions, report, finish });
    // With `due` the agent stays at `none`, the state in which `startIfDue` looks for recurring
    // work to begin.
    if (fields.optionalText('start') !== 'due') startWork(space, task, me, 'handoff', instructions);
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/send-back', ({ space, me, params, fields }) => {
    const task = openTask(editableTask(space, params.id, me.id));
    const feedback = fields.text('feedback', 'Say what should change.');
    const agent = found(task.record.agent, NOBODY_AT_IT);
    usableAgent(space, agent.memberId, me);
    // These are the states in which the agent waits for a person. In `subtasks` the parts are
    // still being done, so that is refused too.
    if (!['review', 'blocked', 'failed', 'plan'].includes(agent.state))
      throw conflict('It is at work on it already.');
    changing(space, task, () => {
      // The old plan and question go before the new round starts, so nobody can still approve a
      // plan that was sent back.
      Object.assign(task.record, { plan: null, blocked: null });
      note(space, task, me.id, 'send_back', feedback);
    });
    startWork(space, task, me, 'send_back', feedback);
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/take-back', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    found(task.record.agent, NOBODY_AT_IT);
    stopWork(space, task);
    changing(space, task, () => {
      // Otherwise `standAgain` could give the agent its old state back when the task is moved to
      // where it was ticked off.
      task.beforeDone = null;
      // The agent's record remains with the state `none`, so a task that starts by itself would go
      // back to that agent when it next falls due.
      task.record.autoStart = false;
      note(space, task, me.id, 'taken_back');
    });
    return detailOf(space, task, me.id);
  });

  routes.needing('pause').member('POST /api/todos/:id/pause', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const agent = found(task.record.agent, NOBODY_AT_IT);
    const paused = fields.flag('paused');
    pause(space, task, paused);
    audit(space, {
      action: paused ? 'todo.paused' : 'todo.resumed',
      actorId: me.id,
      agentId: agent.memberId,
      projectId: task.record.projectId ?? undefined,
    });
  });

  routes.member('POST /api/todos/:id/plan/approve', ({ space, me, params, fields }) => {
    const task = openTask(editableTask(space, params.id, me.id));
    const { agent, plan } = task.record;
    if (!agent || !plan) throw conflict('Somebody decided about that plan already.');
    // The caller may send a shortened or edited list; without one the agent's own plan holds.
    const items = fields.has('items') ? fields.records('items').map(itemIn) : plan.items;
    if (items.length === 0) throw badRequest('Keep at least one sub-task.');
    // Every agent is checked before a part is made, so one that can't be used refuses the whole
    // approval. Items that name nobody go to the agent that made the plan.
    const doers = items.map(({ agentId }) => usableAgent(space, agentId ?? agent.memberId, me));
    const parts = items.map(({ title, notes = '' }) => {
      const part = newTask(space, { title, notes, ownerId: me.id, parentId: task.record.id });
      placeIn(space, part, task.record);
      return part;
    });
    changing(space, task, () => {
      for (const part of parts) {
        tasksIn(space).set(part.record.id, part);
        note(space, part, me.id, 'created');
      }
      task.record.plan = null;
      // `agentWork` waits for this state: once no part is open any more, it completes the whole
      // with a list of the parts.
      agent.state = 'subtasks';
      note(space, task, me.id, 'plan_approved');
    });
    // The parts start only after all of them are in the list and the whole is at `subtasks`. With
    // `close` each part is ticked off by its agent's result, without a person's review.
    for (const [i, part] of parts.entries()) {
      const doer = doers[i];
      if (!doer) continue;
      handOver(space, part, { agent: doer, by: me, instructions: '', report: 'chat', finish: 'close' });
      startWork(space, part, me, 'handoff');
    }
    return detailOf(space, task, me.id);
  });

  routes.member('DELETE /api/todos/:id/plan', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    if (!task.record.plan) throw conflict('Somebody decided about that plan already.');
    stopWork(space, task);
    changing(space, task, () => note(space, task, me.id, 'plan_discarded'));
    return detailOf(space, task, me.id);
  });
}

/**
 * Hands the task back so that a route can wrap its lookup in this check. Pausing and taking back
 * do without it.
 */
export function openTask(task: Task): Task {
  if (task.record.status === 'done') throw conflict('This task is done. Reopen it first.');
  return task;
}

const itemIn = (fields: Fields): PlanItem => ({
  title: fields.text('title', 'Every sub-task needs a title.'),
  notes: fields.optionalText('notes') ?? '',
  agentId: fields.optionalText('agentId'),
});
