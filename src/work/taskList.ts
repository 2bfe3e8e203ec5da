import { useEffect, useRef, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { Todo, WorkItem } from '#/core/records/work';
import type { TaskFilter } from '#/core/server/api/tasks';
import { useTypedText } from '#/core/typedText';
import { onAcceptedEvent, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { eachChange, mapOf } from '#/core/workspace/recordMap';
import { reuse } from '#/core/workspace/reuse';
import type { Scope } from './rules/scope';
import { CALM, useTaskNews } from './taskNews';
import { useTodoStore, useTodosValue } from './todos';

export interface TaskList {
  /** Absent until the first answer for this scope. */
  items: WorkItem[] | undefined;
  /** Whether `items` answer the search and the filter as they are now. */
  current: boolean;
  /** Why the last load failed. */
  error: string | undefined;
  /** Loads now. Never fails. */
  reload(this: void): Promise<void>;
}

interface TaskListOptions extends Omit<TaskFilter, 'q'> {
  /** What is typed into the search. It is asked for after a pause. */
  q?: string;
  /** Loads nothing. */
  off?: boolean;
  /** Loads nothing until something is searched for. */
  searchOnly?: boolean;
}

/** The tasks of a scope, kept current. A row stays the same object until something that it tells changes. */
export function useTaskList(
  scope: Scope,
  { q = '', off = false, searchOnly = false, ...filter }: TaskListOptions = {},
): TaskList {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  const typed = q.trim();
  const words = useTypedText(typed);
  const { value, current, error, reload, reloadAfter, change } = useLoaded(
    off || (searchOnly && !words) ? null : { q: words, ...filter },
    async (asked) => {
      const before = store.current().todos;
      return { rows: await api.tasks(scope, asked), before };
    },
    { keep: scope },
  );
  const [latest] = useState(createLatest);
  const items = useTodosValue(({ todos }) => value && latest(value, todos));

  useTaskNews(reloadAfter);
  /** The list comes with the approvals of that moment: only news of them is a reason to load it again. */
  const newApprovals = useRef(false);
  useEffect(() => {
    const renew = () => reloadAfter(CALM);
    let known = store.current();
    const stops = [
      onWorkspaceEvent((event) => {
        if (event.type === 'todo.removed') {
          change(({ rows, before }) => ({
            rows: rows.filter(({ task }) => task.id !== event.todoId),
            before,
          }));
        }
        if (event.type === 'approvals.changed') newApprovals.current = true;
      }),
      onAcceptedEvent((event) => {
        if (event.type === 'project.changed') renew();
      }),
      // The list also loads again after the member's own changes, even while no events come in.
      store.subscribe(() => {
        const before = known;
        known = store.current();
        if (before.answered && before.todos !== known.todos) renew();
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [store, change, reloadAfter]);

  useOnChange(
    useWorkspaceValue(({ state }) => state.approvals.map(({ run }) => run.id).join()),
    () => newApprovals.current && reloadAfter(CALM),
  );

  return { items, current: current && words === typed, error, reload };
}

interface Answer {
  rows: readonly WorkItem[];
  /** The tasks as the phone knew them when it asked. */
  before: ReadonlyMap<string, Todo>;
}

/**
 * The rows of a list, each with the newest that is known of its task. If one task changes, only its row is
 * made anew.
 */
export function createLatest() {
  let answer: Answer = { rows: [], before: mapOf([]) };
  let seen: ReadonlyMap<string, Todo> = mapOf([]);
  let rows: WorkItem[] = [];
  let places: ReadonlyMap<string, number> = new Map();

  const newest = (item: WorkItem, todos: ReadonlyMap<string, Todo>): WorkItem => {
    const { id } = item.task;
    const held = todos.get(id);
    return held && isNewer(held, answer.before.get(id), item.task) ? { ...item, task: held } : item;
  };
  const merge = (todos: ReadonlyMap<string, Todo>) => {
    const next = answer.rows.map((item) => reuse(rows[places.get(item.task.id) ?? -1], newest(item, todos)));
    places = new Map(next.map(({ task }, place) => [task.id, place]));
    return next;
  };
  const update = (todos: ReadonlyMap<string, Todo>) => {
    const next = [...rows];
    eachChange(seen, todos, (_, old, now) => {
      // After a load the store may hold another task in the same place: then `old` and `now` are two tasks.
      for (const id of [old?.id ?? '', now?.id ?? '']) {
        const place = places.get(id) ?? -1;
        const item = answer.rows[place];
        if (item) next[place] = reuse(rows[place], newest(item, todos));
      }
    });
    return next;
  };

  return (latest: Answer, todos: ReadonlyMap<string, Todo>): WorkItem[] => {
    if (latest !== answer) {
      answer = latest;
      rows = merge(todos);
    } else if (todos !== seen) {
      rows = update(todos);
    }
    seen = todos;
    return rows;
  };
}

/**
 * Whether the phone knows a newer state of the task than the server's answer. If both have the same time of
 * change, the phone's is newer only if it came after the question: a task's counts change without that time.
 */
function isNewer(held: Todo, before: Todo | undefined, answered: Todo): boolean {
  return held.updatedAt > answered.updatedAt || (held !== before && held.updatedAt === answered.updatedAt);
}
