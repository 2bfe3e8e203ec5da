import type { Todo, WorkItem } from '#/core/records/work';
import { firstName, lowerFirst } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';
import type { IconName } from '#/ui/icon';
import { agentStatus } from '../rules/agentStatus';
import { dateLabel, isOverdue } from '../rules/days';
import { describeRecurrence } from '../rules/dueWords';
import { asksYou } from '../rules/needs';
import { stageOf } from '../rules/stages';
import { assigneesOf, openDependencies } from '../todoRules';

/** One of the small facts under the title of a task. */
export interface Chip {
  /** Which fact it is. When the row shows another task, the same fact of that one takes over its drawing. */
  key: string;
  text: string;
  icon?: IconName;
  tone?: 'agent' | 'danger' | 'faint';
  /** The text names a project. */
  project?: boolean;
}

/** What a row reads of the workspace: plain words, so that a row is drawn again only when one of them changes. */
export interface Around {
  people: string;
  agent: string;
  suggester: string;
  room: string;
}

export function aroundTask(task: Todo, { member, me, state }: WorkspaceContext): Around {
  const agent = member(task.agent?.memberId)?.displayName;
  const status = agentStatus(task, member);
  const source = state.conversations.get(task.source?.roomId ?? '');
  return {
    people: peopleOf(task, me.id, (id) => firstName(member(id)?.displayName)),
    agent: agent && status ? `${agent} · ${lowerFirst(status.label)}` : '',
    suggester: member(task.suggestedBy)?.displayName ?? 'an agent',
    room: source?.kind === 'room' ? `#${source.name}` : 'A message',
  };
}

/** The others who have to do with it, from the member's point of view. */
function peopleOf(task: Todo, memberId: string, nameOf: (id: string) => string): string {
  const { ownerId } = task;
  const assignees = assigneesOf(task);
  const others = assignees.filter((id) => id !== memberId);
  const names = (ids: string[]) => ids.map(nameOf).join(', ');
  if (assignees.includes(memberId) && ownerId !== memberId) {
    const also = names(others.filter((id) => id !== ownerId));
    return `from ${nameOf(ownerId)}${also && `, with ${also}`}`;
  }
  if (others.length > 0) return names(others);
  return assignees.length === 0 && ownerId !== memberId ? nameOf(ownerId) : '';
}

export function chipsOf(item: WorkItem, around: Around, inProject: string | null, now: Date): Chip[] {
  const { task, projectName } = item;
  const { ref, projectId, visibility, blocked, recurrence, priority, source, subtasks, labels, suggestion } =
    task;
  const waitsOn = openDependencies(task);
  const date = dateLabel(task, now);
  const planning = planningWords(item);
  const chips: (Chip | false | null | undefined | 0 | '')[] = [
    ref && { key: 'ref', text: ref, tone: 'faint' },
    projectName && projectId !== inProject && { key: 'project', text: projectName, project: true },
    projectId && visibility === 'private' && { key: 'private', text: 'Private', icon: 'lock' },
    around.people && { key: 'people', text: around.people },
    around.agent && { key: 'agent', text: around.agent, icon: 'agent', tone: 'agent' },
    planning && { key: 'planning', text: planning, icon: 'agent', tone: 'agent' },
    stageOf(task) === 'blocked' &&
      blocked?.needs && { key: 'needs', text: `Needs: ${blocked.needs}`, tone: 'danger' },
    waitsOn && { key: 'waitsOn', text: `Waits on ${waitsOn}`, icon: 'link' },
    date && { key: 'date', text: date, icon: 'clock', tone: isOverdue(task, now) ? 'danger' : undefined },
    recurrence && { key: 'repeat', text: describeRecurrence(recurrence), icon: 'repeat' },
    priority === 'high' && { key: 'priority', text: 'High', icon: 'flag', tone: 'danger' },
    source && { key: 'source', text: around.room, icon: 'message-square' },
    subtasks && { key: 'subtasks', text: `${subtasks.done} of ${subtasks.total} sub-tasks`, icon: 'list' },
    ...labels.map((label, index): Chip => ({ key: `label${index}`, text: label, icon: 'tag' })),
    suggestion === 'pending' && {
      key: 'suggested',
      text: `Suggested by ${around.suggester}`,
      icon: 'agent',
      tone: 'agent',
    },
  ];
  return chips.filter((chip) => !!chip);
}

function planningWords(item: WorkItem): string {
  const { planning } = item.task;
  if (planning?.state === 'planning') return `Planning, round ${planning.round} of ${planning.roundsLimit}`;
  // A plan that waits on the member has a badge in front that says so.
  if (asksYou(item)) return '';
  if (planning?.state === 'proposed') return 'Plan to approve';
  return planning?.state === 'escalated' ? "Planners couldn't agree" : '';
}
