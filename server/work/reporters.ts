/*
 * Prepares the answers of status-reporter agents from their owners' tasks. When a run of such an
 * agent begins, the listener composes the whole report and stores it under the id of the message
 * that triggered the run. A route lists these agents for the member who calls. The report takes
 * the owner's tasks and keeps those that the asker sees too, so two askers may read different
 * reports on one owner.
 */
import type { StatusReporter } from '#/core/records/commands';
import type { Run } from '#/core/records/runs';
import type { Stage } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { canUseAgent } from '#/core/workspace/rules';
import { coursesOf, onBegin, questionOf } from '../agents/runs';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { seersOf, tasksOf } from './tasks';

const WEEK_MS = 7 * 24 * 3600_000;

/** Agents that tell teammates how their owner's work is going. */
export function reporterRoutes(routes: Router): void {
  onBegin((space, agent, run) => {
    if (agent.agent?.job === 'status_reporter') prepare(space, agent, run);
    return false;
  });

  routes.member('GET /api/status-reporters', ({ space, me }): StatusReporter[] =>
    [...space.members.values()].flatMap((member) =>
      member.agent?.job === 'status_reporter'
        ? [{ agentId: member.id, enabled: !member.agent.pausedAt, youMayAsk: canUseAgent(member, me) }]
        : [],
    ),
  );
}

function prepare(space: Space, { agent }: Member, run: Run): void {
  const owner = space.members.get(agent?.ownerMemberId ?? '');
  if (!owner || !run.triggerMessageId) return;
  // "How is Norvik going?" gives "Norvik". Another wording gives undefined and leaves reportOn to
  // its default.
  const project = /^How is (.+) going\?$/.exec(questionOf(space, run))?.[1];
  coursesOf(space).set(run.triggerMessageId, {
    steps: ['Reading the tasks'],
    answer: reportOn(space, owner, run.requestedBy ?? '', project),
  });
}

const PARTS: [stage: Stage, heading: string][] = [
  ['doing', 'At it now'],
  ['review', 'To be looked at'],
  ['blocked', 'Waiting'],
  ['done', 'Done this week'],
];

/** Only of tasks that whoever asks can see as well. */
function reportOn(space: Space, owner: Member, askerId: string, project = ''): string {
  const weekAgo = new Date(space.world.clock.now() - WEEK_MS).toISOString();
  // tasksOf also returns tasks that the owner only gave to an agent or is waited on for, so the
  // doers are checked again. A task without assignees counts as done by its own owner.
  const tasks = tasksOf(space, owner.id).filter((task) => {
    const { assigneeIds, ownerId, completedAt, title, ref = '' } = task.record;
    const doers = assigneeIds.length > 0 ? assigneeIds : [ownerId];
    return (
      doers.includes(owner.id) &&
      seersOf(space, task).has(askerId) &&
      (!completedAt || completedAt > weekAgo) &&
      `${title} ${ref}`.toLowerCase().includes(project.toLowerCase())
    );
  });
  const parts = PARTS.flatMap(([stage, heading]) => {
    const listed = tasks.filter(({ record }) => record.stage === stage).slice(0, 4);
    return listed.length > 0
      ? [[`**${heading}**`, '', ...listed.map(({ record }) => `- ${record.title}`)].join('\n')]
      : [];
  });
  const [first] = owner.displayName.split(' ');
  return (
    parts.join('\n\n') || `${first} has nothing under way${project && ` about ${project}`} that you can see.`
  );
}
