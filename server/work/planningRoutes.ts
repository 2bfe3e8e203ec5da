/*
 * Lets people decide about a planning, with each route tied to the states it may act on: a
 * proposed plan can be approved or sent back, an escalated one extended or settled by a choice,
 * and a running one stopped. The planning and its note change together inside changing. Sending
 * back and extending set the agents' turns going again through planOn, while approval hands the
 * task to one agent and starts the work.
 */
import { usableAgent } from '../conversations/rooms';
import { badRequest, conflict } from '../http/refusal';
import type { Router } from '../http/router';
import { detailOf } from './detail';
import { handOver, startWork } from './handingOver';
import { openTask } from './handOffRoutes';
import { planningIn, planOn } from './planning';
import { changing, editableTask, note } from './tasks';

/** What people decide about the plans that several agents make together. */
export function planningRoutes(routes: Router): void {
  routes.member('POST /api/todos/:id/planning/approve', ({ space, me, params, fields }) => {
    const task = openTask(editableTask(space, params.id, me.id));
    const planning = planningIn(task, 'proposed');
    const agent = usableAgent(space, fields.text('agentId', 'Pick an agent.'), me);
    const proposed = planning.plan?.steps ?? [];
    // Steps are kept by their index in the proposal, and all of them when the call has no keep. In
    // a plan of three, index 3 points at nothing, which is taken to mean that the plan has
    // changed.
    const keep = fields.has('keep') ? fields.values.keep : [...proposed.keys()];
    if (!Array.isArray(keep) || keep.some((step) => proposed[step] === undefined)) {
      throw conflict('The plan has changed. Look at it again.');
    }
    if (keep.length === 0) throw badRequest('Keep at least one step.');
    // Filtering the plan instead of walking keep holds the plan's order and drops repeats: [2, 0,
    // 2] gives the first and the third step, in that order.
    const steps = proposed.filter((_, i) => keep.includes(i));
    changing(space, task, () => {
      Object.assign(planning, {
        state: 'approved',
        steps: steps.map((title) => ({ title, done: false })),
        approvedBy: me.id,
        chosenAgentId: agent.id,
      });
      note(space, task, me.id, 'plan_approved');
    });
    const instructions = ['The plan:', ...steps.map((step, i) => `${i + 1}. ${step}`)].join('\n');
    // The planning has to be approved before the work starts, since errandFor reads that state to
    // pass over known errands that would ask or plan again.
    handOver(space, task, { agent, by: me, instructions, report: 'chat', finish: 'review' });
    startWork(space, task, me, 'handoff', instructions);
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/planning/send-back', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const planning = planningIn(task, 'proposed');
    const feedback = fields.text('feedback', 'Say what should change.');
    changing(space, task, () => {
      planOn(space, task, planning, feedback);
      note(space, task, me.id, 'plan_sent_back', feedback);
    });
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/planning/extend', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const planning = planningIn(task, 'escalated');
    const answer = fields.optionalText('answer')?.trim() ?? '';
    changing(space, task, () => {
      // Two rounds are added to the limit and the count goes on: round 3 of 3 becomes round 4 of
      // 5. Sending back adds none and starts again at round 1.
      planOn(space, task, planning, answer, 2);
      if (answer) note(space, task, me.id, 'comment', answer);
    });
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/planning/choose', ({ space, me, params, fields }) => {
    const task = editableTask(space, params.id, me.id);
    const planning = planningIn(task, 'escalated');
    const option = planning.stuck?.options[Number(fields.values.option)];
    if (!option) throw badRequest("That choice isn't there any more.");
    changing(space, task, () => {
      // The choice becomes a proposal like any other, which still has to be approved. Clearing
      // stuck takes the other options away.
      Object.assign(planning, {
        state: 'proposed',
        proposedBy: option.backers[0],
        plan: {
          approach: option.means ?? option.title,
          steps: [option.title, 'Look at it with two people who know nothing of it'],
          suggestedAgentId: option.backers[0],
        },
        stuck: undefined,
        endReason: undefined,
      });
      note(space, task, me.id, 'plan_ready', option.title);
    });
    return detailOf(space, task, me.id);
  });

  routes.member('POST /api/todos/:id/planning/stop', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    planningIn(task, 'planning');
    changing(space, task, () => {
      // The turn that is already scheduled isn't cancelled. When it comes, takeTurns sees that the
      // task no longer holds this planning and does nothing.
      task.record.planning = null;
      note(space, task, me.id, 'plan_stopped');
    });
    return detailOf(space, task, me.id);
  });

  routes.member('DELETE /api/todos/:id/planning', ({ space, me, params }) => {
    const task = editableTask(space, params.id, me.id);
    const { planning } = task.record;
    // Two states are allowed here, so planningIn, which checks for one, doesn't fit. A running
    // planning has to be stopped instead, and an approved one stays.
    if (planning?.state !== 'proposed' && planning?.state !== 'escalated') {
      throw conflict('Somebody decided about that planning already.');
    }
    changing(space, task, () => {
      task.record.planning = null;
      note(space, task, me.id, 'plan_discarded');
    });
    return detailOf(space, task, me.id);
  });
}
