/*
 * Maps the name of a sheet to the component that draws it, and holds the smaller pickers itself.
 * Each picker reads the current value from the task context and writes the new one back through
 * its operations. Most wrap `ops.save` in `ops.act`, so a refusal becomes a toast after the change
 * was already shown. The status sheet is the exception: it gets the promise of the move itself and
 * handles the failure on its own.
 */
import type { ComponentType } from 'react';
import type { Priority, Todo } from '#/core/records/work';
import { compareNames } from '#/core/text/collation';
import { useWorkspaceValue } from '#/core/workspace/context';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { nextWeekday, tomorrowAt } from '#/ui/dateSheet/moments';
import { PickSheet } from '#/ui/pickSheet';
import { PRIORITIES } from './fields';
import { MoreSheet } from './moreActions';
import { DescriptionSheet } from './sheets/descriptionSheet';
import { DueSheet } from './sheets/dueSheet';
import { HandOffSheet } from './sheets/handOffSheet';
import { LabelsSheet } from './sheets/labelsSheet';
import { LinkSheet } from './sheets/linkSheet';
import { PeopleSheet } from './sheets/peopleSheet';
import { RepeatSheet } from './sheets/repeatSheet';
import { StatusSheet } from './statusSheet';
import { type TaskSheet, useTask } from './taskContext';
import type { TaskPlace } from './taskPlace';

interface SheetProps {
  place: TaskPlace;
  onClose: () => void;
}

/**
 * The Record type demands an entry for each TaskSheet, so a new name without a sheet doesn't
 * compile. The pickers can be named here before their place in the file because function
 * declarations are hoisted.
 */
const SHEETS: Readonly<Record<TaskSheet, ComponentType<SheetProps>>> = {
  status: StatusPicker,
  // Same picker, told to skip the list of statuses and start with what the task needs.
  blocked: (props) => <StatusPicker {...props} blocked />,
  people: PeopleSheet,
  project: ProjectPicker,
  visibility: VisibilityPicker,
  priority: PriorityPicker,
  start: StartPicker,
  due: DueSheet,
  remind: ReminderPicker,
  repeat: RepeatSheet,
  labels: LabelsSheet,
  description: DescriptionSheet,
  link: LinkSheet,
  handoff: HandOffSheet,
  more: MoreSheet,
};

/** The one sheet that is open over a task. */
export function OpenTaskSheet({ name, ...props }: SheetProps & { name: TaskSheet }) {
  // The capital letter matters: JSX takes a lowercase name for a built-in element and not for this
  // variable.
  const Open = SHEETS[name];
  return <Open {...props} />;
}

/**
 * The move isn't wrapped in `ops.act`, because that never rejects, and StatusSheet has to hear of
 * a failure to tell it.
 */
function StatusPicker({ place, onClose, blocked }: SheetProps & { blocked?: boolean }) {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  return (
    <StatusSheet
      task={todo}
      columns={place.columns}
      blocked={blocked}
      onClose={onClose}
      onMove={(move) => ops.change(api.moveTask(todo.id, move))}
    />
  );
}

function ProjectPicker({ place, onClose }: SheetProps) {
  const { todo, ops } = useTask();
  const current = todo.projectId ?? '';
  // Projects that aren't active are left out, except the one the task is in, so the current value
  // stays in the list. `filter` makes a new array, so the sort doesn't reorder `place.projects`.
  const open = place.projects
    .filter(({ id, state }) => state === 'active' || id === current)
    .sort((a, b) => compareNames(a.name, b.name));
  // A task can be in a project that the member isn't in. Its name isn't known from `place` then,
  // so the last option stands for it under a general label and keeps the current value selectable.
  return (
    <PickSheet
      title="Project"
      value={current}
      options={[
        { value: '', label: 'No project', detail: 'A personal task' },
        ...open.map(({ id, name }) => ({ value: id, label: name })),
        ...(current && !place.project ? [{ value: current, label: 'Its project' }] : []),
      ]}
      onPick={(projectId) => {
        // Picking the same project again must not save, since the save below would also set the
        // visibility back to 'project'.
        if (projectId === current) return;
        ops.act(() => ops.save(projectId ? { projectId, visibility: 'project' } : { projectId: null }));
      }}
      onClose={onClose}
    />
  );
}

function VisibilityPicker({ place, onClose }: SheetProps) {
  const { todo, ops } = useTask();
  // A task without a stated visibility is shown as private, which saves nothing until the member
  // picks.
  return (
    <PickSheet<NonNullable<Todo['visibility']>>
      title="Who sees it"
      value={todo.visibility ?? 'private'}
      options={[
        { value: 'project', label: `Everyone in ${place.project?.name ?? 'the project'}` },
        { value: 'private', label: 'Only me and whoever does it' },
      ]}
      onPick={(visibility) => ops.act(() => ops.save({ visibility }))}
      onClose={onClose}
    />
  );
}

function PriorityPicker({ onClose }: SheetProps) {
  const { todo, ops } = useTask();
  return (
    <PickSheet<Priority>
      title="Priority"
      value={todo.priority}
      options={[
        { value: 'high', label: PRIORITIES.high },
        { value: 'normal', label: PRIORITIES.normal },
        { value: 'low', label: PRIORITIES.low },
      ]}
      onPick={(priority) => ops.act(() => ops.save({ priority }))}
      onClose={onClose}
    />
  );
}

function StartPicker({ onClose }: SheetProps) {
  const { todo, ops } = useTask();
  return (
    <DateTimeSheet
      past
      withTime={false}
      title="Starts"
      action="Set start"
      initial={todo.startAt ? new Date(todo.startAt) : null}
      presets={(now) => [
        { label: 'Today', at: now },
        { label: 'Tomorrow', at: tomorrowAt(now, 9) },
        { label: 'Next Monday', at: nextWeekday(now, 1, 9) },
      ]}
      onPick={async (at) => {
        // Only the day counts, so the time is cut to midnight on the device. "Tomorrow" comes in
        // at 9:00 and is saved as 0:00. At UTC+2, 5 May is stored as 22:00 UTC on 4 May, and reads
        // as 5 May again when `initial` turns it back into a local date.
        const day = new Date(at.getFullYear(), at.getMonth(), at.getDate());
        // Not awaited, so `onPick` is done before the server answers. That leaves no unhandled
        // failure, as `act` catches it.
        ops.act(() => ops.save({ startAt: day.toISOString() }));
      }}
      onClose={onClose}
    />
  );
}

/**
 * In milliseconds, to add to `getTime()`: 20 * MINUTE is 1,200,000, which is 20 minutes.
 */
const MINUTE = 60_000;

function ReminderPicker({ onClose }: SheetProps) {
  const { todo, ops } = useTask();
  return (
    <DateTimeSheet
      title="Reminder"
      action="Remind me"
      initial={todo.remindAt ? new Date(todo.remindAt) : null}
      presets={(now) => [
        { label: 'In 20 min', at: new Date(now.getTime() + 20 * MINUTE) },
        { label: 'In 1 hour', at: new Date(now.getTime() + 60 * MINUTE) },
        { label: 'Tomorrow morning', at: tomorrowAt(now, 9) },
      ]}
      onPick={async (at) => {
        // Unlike the start, a reminder keeps the exact time that was picked, as the moment itself
        // matters here.
        ops.act(() => ops.save({ remindAt: at.toISOString() }));
      }}
      onClose={onClose}
    />
  );
}
