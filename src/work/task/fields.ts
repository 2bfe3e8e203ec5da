/*
 * Puts what is set about a task into lines: a name, words for the value, the sheet that changes it
 * and the patch that empties it. The rights come in ready-made as TaskAccess and only decide here
 * whether a line gets its sheet. Small helpers turn ids and dates into words, and speak to the
 * reader as "You" where the id is their own.
 */
import type { Project, Todo, TodoPatch } from '#/core/records/work';
import { firstName } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';
import { dayLabel, daysLong, isOverdue } from '../rules/days';
import { describeRecurrence, formatDue, formatWhen } from '../rules/dueWords';
import { assigneesOf } from '../todoRules';
import type { TaskAccess } from './access';
import type { TaskSheet } from './taskContext';

/** One line of what is set about a task. */
export interface TaskField {
  name: string;
  value: string;
  /** `value` only says that nothing is set. */
  empty?: boolean;
  late?: boolean;
  /** The sheet that changes it; absent when the member may not. */
  sheet?: TaskSheet | false;
  /** The change that empties this field. */
  clear?: TodoPatch | null;
}

export const PRIORITIES = { high: 'High', normal: 'Normal', low: 'Low' };

type Names = Pick<WorkspaceContext, 'me' | 'member'>;

export function taskFields(
  task: Todo,
  { canEdit, owner, assigned, decides }: TaskAccess,
  /** The task's project, if the member is in it. */
  project: Project | undefined,
  names: Names,
  now: Date,
): TaskField[] {
  const { projectId, parentId, startAt, dueAt, priority } = task;
  // Serves the Due line twice: it adds the word "Overdue" to the value and sets the flag that
  // colours it.
  const late = isOverdue(task, now);
  // The right to edit opens Starts, Due and Priority, while Project and Who sees it are for the
  // owner. Somebody assigned can open `people` even where `decides` is false.
  return [
    { name: 'Doing it', value: doersLine(task, names), sheet: (decides || assigned) && 'people' },
    {
      name: 'Project',
      value: project?.name ?? (projectId ? 'A project' : 'No project'),
      // A sub-task stays in the project of its task.
      sheet: owner && !parentId && 'project',
    },
    {
      name: 'Who sees it',
      value: audienceLine(task, owner, project, names),
      sheet: owner && Boolean(projectId) && 'visibility',
    },
    {
      name: 'Starts',
      value: startAt ? dayLabel(startAt, now) : 'No start date',
      empty: !startAt,
      sheet: canEdit && 'start',
      clear: startAt ? { startAt: null } : null,
    },
    {
      name: 'Due',
      value: dueAt ? dueLine(task, late, now) : 'No due date',
      empty: !dueAt,
      late,
      sheet: canEdit && 'due',
      // Without a due date the task can't repeat.
      clear: dueAt ? { dueAt: null, allDay: false, recurrence: null } : null,
    },
    { name: 'Priority', value: PRIORITIES[priority] ?? PRIORITIES.normal, sheet: canEdit && 'priority' },
  ];
}

/** Fields that most tasks do without. */
export function extraFields(
  { remindAt, recurrence, labels }: Todo,
  { canEdit }: TaskAccess,
  now: Date,
): TaskField[] {
  // Only the reminder carries a patch that empties it, so the rows of Repeat and Labels show no
  // cross.
  return [
    {
      name: 'Reminder',
      value: formatWhen(remindAt, now) || 'No reminder',
      empty: !remindAt,
      sheet: canEdit && 'remind',
      clear: remindAt ? { remindAt: null } : null,
    },
    {
      name: 'Repeat',
      value: describeRecurrence(recurrence) || "Doesn't repeat",
      empty: !recurrence,
      sheet: canEdit && 'repeat',
    },
    {
      name: 'Labels',
      value: labels.join(', ') || 'None',
      empty: labels.length === 0,
      sheet: canEdit && 'labels',
    },
  ];
}

function doersLine(task: Todo, names: Names): string {
  const people = assigneesOf(task).map((id) => shortName(id, names));
  const agent = task.agent && `${names.member(task.agent.memberId)?.displayName ?? 'An agent'} (agent)`;
  // Only people are counted, so the owner is named even when an agent has the task: "ana (owner),
  // scout (agent)". Once somebody is assigned, the owner appears only if they are among the
  // assignees.
  if (people.length === 0) people.push(`${shortName(task.ownerId, names)} (owner)`);
  return [...people, agent].filter(Boolean).join(', ');
}

function audienceLine(task: Todo, owner: boolean, project: Project | undefined, names: Names): string {
  if (task.projectId && task.visibility === 'project') {
    return `Everyone in ${project?.name ?? 'its project'}`;
  }
  if (!owner) return `Only ${firstName(names.member(task.ownerId)?.displayName)} and whoever does it`;
  // The owner is already meant by "Only you" and would be named twice. With ana as owner, [ana,
  // ben] reads "Only you and Ben", and an empty list just "Only you".
  const others = assigneesOf(task).filter((id) => id !== task.ownerId);
  return ['Only you', others.map((id) => shortName(id, names)).join(', ')].filter(Boolean).join(' and ');
}

function dueLine(task: Todo, late: boolean, now: Date): string {
  // A length that isn't known counts as one day, and one day isn't mentioned. From 8 to 9 March
  // the line says "2 days".
  const days = daysLong(task) ?? 1;
  return [formatDue(task.dueAt, task.allDay, now), days > 1 && `${days} days`, late && 'Overdue']
    .filter(Boolean)
    .join(' · ');
}

function shortName(id: string, { me, member }: Names): string {
  return id === me.id ? 'You' : firstName(member(id)?.displayName);
}
