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

/** The tasks of a scope, kept current. A row is another one only when what it tells has changed. */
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
  /** The first approvals come with the list. Only those of which there is news may have changed its rows. */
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
      // What the member does here counts too, also while no events come in.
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
  /** What the phone held of the tasks when it asked. */
  before: ReadonlyMap<string, Todo>;
}

/** The rows of a list with each task as the workspace knows it best. One changed task costs one row of thousands. */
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
      // After a load another task may stand there.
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
 * A change shows at once in what is held, and an answer that was on its way before it mustn't undo it. Of what was held
 * already the answer knows more: a task's counts change without its time.
 */
function isNewer(held: Todo, before: Todo | undefined, answered: Todo): boolean {
  return held.updatedAt > answered.updatedAt || (held !== before && held.updatedAt === answered.updatedAt);
}
