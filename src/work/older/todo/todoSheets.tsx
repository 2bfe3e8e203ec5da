/*
 * Maps the name of a task sheet to the component that shows it over a to-do. OpenTodoSheet looks
 * the name up and renders the match with the caller's onClose. The due and reminder sheets are
 * defined here, both as a date and time picker with presets that saves the picked moment through
 * the task's ops.
 */
import type { ComponentType } from 'react';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { nextWeekday, tomorrowAt } from '#/ui/dateSheet/moments';
import { dueDefault } from '../../rules/days';
import { type TaskSheet, useTask } from '../../task/taskContext';
import { AssignSheet } from './assignSheet';
import { MoreSheet } from './moreSheet';
import { OlderHandOffSheet } from './olderHandOffSheet';
import { RepeatSheet } from './repeatSheet';
import { WaitSheet } from './waitSheet';

interface SheetProps {
  onClose: () => void;
}

/**
 * Partial, because not every TaskSheet name needs a sheet here. A name without an entry renders
 * nothing.
 */
const SHEETS: Partial<Record<TaskSheet, ComponentType<SheetProps>>> = {
  due: DueSheet,
  remind: ReminderSheet,
  repeat: RepeatSheet,
  people: AssignSheet,
  handoff: OlderHandOffSheet,
  link: WaitSheet,
  more: MoreSheet,
};

/** The one sheet that is open over a to-do. */
export function OpenTodoSheet({ name, onClose }: SheetProps & { name: TaskSheet }) {
  const Open = SHEETS[name];
  return Open ? <Open onClose={onClose} /> : null;
}

function DueSheet({ onClose }: SheetProps) {
  const { todo, ops } = useTask();
  return (
    <DateTimeSheet
      title="Due"
      action="Set due"
      initial={todo.dueAt ? new Date(todo.dueAt) : null}
      presets={(now) => [
        { label: 'Today at 5 pm', at: new Date(dueDefault('today', now)) },
        { label: 'Tomorrow morning', at: tomorrowAt(now, 9) },
        { label: 'Monday morning', at: nextWeekday(now, 1, 9) },
      ]}
      onPick={async (at) => {
        // A picked moment has a time of day, so allDay is switched off in the same save. The save
        // is not awaited, so onPick resolves without waiting for it.
        ops.act(() => ops.save({ dueAt: at.toISOString(), allDay: false }), 'Due date set');
      }}
      onClose={onClose}
    />
  );
}

/**
 * In milliseconds, to match getTime: 60 × 60 × 1000. Opened at 14:20, the first reminder preset is
 * 15:20.
 */
const HOUR = 3_600_000;

function ReminderSheet({ onClose }: SheetProps) {
  const { todo, ops } = useTask();
  return (
    <DateTimeSheet
      title="Remind me"
      action="Remind me"
      initial={todo.remindAt ? new Date(todo.remindAt) : null}
      presets={(now) => [
        { label: 'In an hour', at: new Date(now.getTime() + HOUR) },
        { label: 'Tomorrow morning', at: tomorrowAt(now, 9) },
      ]}
      onPick={async (at) => {
        // Saved as an ISO string in UTC, which the initial value above turns back into a Date.
        ops.act(() => ops.save({ remindAt: at.toISOString() }), 'Reminder set');
      }}
      onClose={onClose}
    />
  );
}
