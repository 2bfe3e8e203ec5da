import { useState } from 'react';
import type { Project } from '#/core/records/work';
import { formatDate } from '#/ui/dateSheet/moments';
import { type Column, moveTo } from '../rules/columns';
import { dueOn } from '../rules/days';
import { addTarget, newTaskInput, type Scope } from '../rules/scope';
import type { TaskStart } from '../rules/sections';
import { useTodoStore } from '../todos';
import { AddTaskSheet } from './addTaskSheet';

/** Where a task is added: in words, and as the fields that it starts with. */
export interface Adding {
  title: string;
  start: TaskStart;
}

export function addingTo(column: Column): Adding {
  return { title: `Add to ${column.name}`, start: moveTo(column) };
}

export function addingOn(day: Date): Adding {
  return { title: `New task on ${formatDate(day, 'longDay')}`, start: dueOn(day) };
}

interface AdderProps {
  scope: Scope;
  /** The project that the team's tasks are narrowed to, or "". */
  filter: string;
  adding: Adding;
  /** Those still in use that the member is in. */
  projects: readonly Project[];
  /** The one that was picked last for a task of the team. */
  picked: string | null;
  onPick: (projectId: string) => void;
  onAdded: () => void;
  onClose: () => void;
}

/** Adds tasks where it was opened, also when the member loses that place meanwhile: the server then refuses them. */
export function Adder({ adding, projects, picked, onPick, onAdded, onClose, ...opened }: AdderProps) {
  const todos = useTodoStore();
  const [{ scope, filter }] = useState(opened);
  const target = addTarget(scope, filter, picked, projects);
  const choice = scope === 'team' && !filter && target;
  const add = async (title: string, projectId: string) => {
    const to = choice ? projects.find(({ id }) => id === projectId)?.id : target;
    // The last project can go while the sheet is open. The sheet has words of its own for an empty error.
    if (to === undefined) throw new Error(choice ? 'That project is gone. Pick another one.' : '');
    await todos.current().create(newTaskInput(title, adding.start, to));
    onAdded();
  };
  return (
    <AddTaskSheet
      place={`${scope}:${filter}`}
      title={adding.title}
      pick={choice ? { projects, value: choice, onChange: onPick } : null}
      onAdd={add}
      onClose={onClose}
    />
  );
}
