import { useEffect, useRef, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { Todo, WorkItem } from '#/core/records/work';
import type { TaskFilter } from '#/core/server/api/tasks';
import { useTypedText } from '#/core/typedText';
import { onAcceptedEvent, onConnected, onWorkspaceEvent } from '#/core/workspace/buses';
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
  const typed = q.trim();
  const words = useTypedText(typed);
  const { value, current, error, reload, reloadWithin, change } = useLoaded(
    off || (searchOnly && !words) ? null : { q: words, ...filter },
    (asked) => api.tasks(scope, asked),
    { keep: scope },
  );
  const [latest] = useState(createLatest);
  const items = useTodosValue(({ todos }) => value && latest(value, todos));

  useTaskNews(reloadWithin);
  /** The first approvals come with the list. Only those of which there is news may have changed its rows. */
  const newApprovals = useRef(false);
  const store = useTodoStore();
  useEffect(() => {
    const renew = () => reloadWithin(CALM);
    let known = store.current();
    const stops = [
      onConnected(reload),
      onWorkspaceEvent((event) => {
        if (event.type === 'todo.removed') {
          change((rows) => rows.filter(({ task }) => task.id !== event.todoId));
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
  }, [store, change, reload, reloadWithin]);

  useOnChange(
    useWorkspaceValue(({ state }) => state.approvals.map(({ run }) => run.id).join()),
    () => newApprovals.current && reloadWithin(CALM),
  );

  return { items, current: current && words === typed, error, reload };
}

/** The rows of a list with each task as the workspace knows it best. One changed task costs one row of thousands. */
export function createLatest() {
  let answer: readonly WorkItem[] = [];
  let seen: ReadonlyMap<string, Todo> = mapOf([]);
  let rows: WorkItem[] = [];
  let places: ReadonlyMap<string, number> = new Map();

  const merge = (items: readonly WorkItem[], todos: ReadonlyMap<string, Todo>) => {
    const next = items.map((item) => {
      const before = rows[places.get(item.task.id) ?? -1];
      return reuse(before, withNewest(item, todos.get(item.task.id)));
    });
    places = new Map(next.map(({ task }, place) => [task.id, place]));
    return next;
  };
  const update = (todos: ReadonlyMap<string, Todo>) => {
    const next = [...rows];
    eachChange(seen, todos, (_, old, now) => {
      // After a load another task may stand there.
      for (const id of [old?.id ?? '', now?.id ?? '']) {
        const place = places.get(id) ?? -1;
        const item = answer[place];
        if (item) next[place] = reuse(rows[place], withNewest(item, todos.get(id)));
      }
    });
    return next;
  };

  return (items: readonly WorkItem[], todos: ReadonlyMap<string, Todo>): WorkItem[] => {
    if (items !== answer) rows = merge(items, todos);
    else if (todos !== seen) rows = update(todos);
    [answer, seen] = [items, todos];
    return rows;
  };
}

/** A change shows at once in what is held, and the answer that was on its way before it mustn't undo it. */
function withNewest(item: WorkItem, held: Todo | undefined): WorkItem {
  return held && held.updatedAt >= item.task.updatedAt ? { ...item, task: held } : item;
}
