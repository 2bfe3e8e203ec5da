import type { Planning, PlanningProposal } from '#/core/records/work';
import { conflict } from '../http/refusal';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { changing, note, seersOf, type Task, tasksIn } from './tasks';

const TURN_MS = 4000;

/** How long a planning that was under way before anybody came goes on once they are there. */
const SEEN_MS = 60_000;

/** The plannings that move on by themselves, and since when those wait that the server started with. */
const underWay = perSpace(() => new Map<string, number>());

/** Lets the plannings that the server starts with go on, a while after somebody came who can see them. */
export function planOnceSeen(space: Space): void {
  space.world.regularly(() => {
    for (const task of tasksIn(space).values()) {
      if (task.record.planning?.state === 'planning') goOnOnceSeen(space, task, task.record.planning.id);
    }
  });
}

function goOnOnceSeen(space: Space, task: Task, id: string): void {
  const now = space.world.clock.now();
  const since = underWay(space).get(id);
  if (since === undefined) {
    if (space.world.sockets.reaches(space.id, [...seersOf(space, task)])) underWay(space).set(id, now);
  } else if (now - since >= SEEN_MS) {
    underWay(space).set(id, Number.POSITIVE_INFINITY);
    takeTurns(space, task);
  }
}

/** Lets a planning that is in a certain state go on, or refuses when somebody decided before. */
export function planningIn(task: Task, state: Planning['state']): Planning {
  const { planning } = task.record;
  if (planning?.state !== state) throw conflict('Somebody decided about that planning already.');
  return planning;
}

/** Sends the agents into another round, with what a person told them. */
export function planOn(space: Space, task: Task, planning: Planning, told: string, rounds = 0): void {
  Object.assign(planning, {
    state: 'planning',
    round: rounds > 0 ? planning.round + 1 : 1,
    roundsLimit: planning.roundsLimit + rounds,
    turnAgentId: planning.agentIds[0] ?? null,
    deadlineAt: new Date(space.world.clock.now() + 20 * 60_000).toISOString(),
    stuck: undefined,
    endReason: undefined,
  });
  underWay(space).set(planning.id, Number.POSITIVE_INFINITY);
  takeTurns(space, task, told);
}

/** One agent after the other says its part; after the last they agree. */
function takeTurns(space: Space, task: Task, told = ''): void {
  const planning = task.record.planning;
  space.world.later(TURN_MS, () => {
    if (!planning || task.record.planning !== planning || planning.state !== 'planning') return;
    const { agentIds, turnAgentId } = planning;
    const at = Math.max(0, agentIds.indexOf(turnAgentId ?? ''));
    const next = agentIds[at + 1];
    changing(space, task, () => {
      const authorId = agentIds[at] ?? '';
      task.papers.planExchange.push({ id: newId('remark'), authorId, body: remark(at, told) });
      planning.turnAgentId = next ?? null;
      if (!next) propose(space, task, planning, told);
    });
    if (next) takeTurns(space, task, told);
  });
}

function remark(at: number, told: string): string {
  if (at > 0) return 'Agreed. Small steps, and each can be looked at by itself.';
  return told
    ? `With “${told}” in mind I would change the plan a little.`
    : 'I would begin with what people see first.';
}

function propose(space: Space, task: Task, planning: Planning, told: string): void {
  const before = planning.plan;
  const plan: PlanningProposal = before
    ? { ...before, steps: told ? [...before.steps, `Look after this: ${told}`] : before.steps }
    : {
        approach: `“${task.record.title}” in steps that can each be looked at by themselves.${told && ` As you wrote: ${told}`}`,
        steps: [
          'See how it is done today',
          'Make the smallest version that helps',
          'Try it with one ferry line',
        ],
      };
  const [proposedBy = ''] = planning.agentIds;
  Object.assign(planning, { state: 'proposed', plan, proposedBy });
  note(space, task, proposedBy, 'plan_ready');
}
