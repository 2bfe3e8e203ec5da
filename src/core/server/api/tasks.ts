import { asRun, type Check, listOf, orElse, recordOf, withId } from '#/core/records/check';
import type {
  HandOff,
  NewTodo,
  PlanItem,
  TaskDetail,
  TaskEvent,
  TaskMove,
  Todo,
  TodoPatch,
  WorkItem,
  WorkRow,
} from '#/core/records/work';
import { type Calls, query } from '../calls';
import type { Method } from '../request';

/**
 * `tasks` takes all of it next to a scope. `work` leaves out `q` and adds a project instead.
 */
export interface TaskFilter {
  q?: string | null;
  agentId?: string | null;
  personId?: string | null;
  /** Only what needs the person. */
  attention?: boolean;
}

const asDetail = recordOf<TaskDetail>({
  todo: withId,
  subtasks: orElse(listOf(withId<Todo>), []),
  events: orElse(listOf(withId<TaskEvent>), []),
  runs: orElse(listOf(asRun), []),
});
/**
 * Looks only at the nested task. `tasks` and `work` both rely on it for their rows.
 */
const asItem = recordOf<WorkItem>({ task: withId });

/** To-dos and tasks, their planning and their hand-offs to agents. */
export function taskCalls({ send, read, record, answer }: Calls) {
  const path = (todoId: string, rest = '') => `/api/todos/${encodeURIComponent(todoId)}${rest}`;
  const todo = (method: Method, address: string, body?: unknown) => record<Todo>(method, address, body);
  const detail = (method: Method, address: string, body?: unknown) => read(asDetail, method, address, body);

  return {
    todos: async () =>
      (await read(recordOf<{ todos: Todo[] }>({ todos: listOf(withId<Todo>) }), 'GET', '/api/todos')).todos,
    tasks: async (scope: string, { q, agentId, personId, attention }: TaskFilter = {}) => {
      const filter = query({ scope, q: q?.trim(), agentId, personId, attention });
      const { tasks } = await read(
        recordOf<{ tasks: WorkItem[] }>({ tasks: listOf(asItem) }),
        'GET',
        `/api/todos${filter}`,
      );
      return tasks;
    },
    // Answers a bare list, with no object around it as in `tasks`. The cast changes only the type:
    // at run time a row goes through the same check as a `WorkItem`.
    work: ({
      projectId,
      agentId,
      personId,
      attention,
    }: Omit<TaskFilter, 'q'> & { projectId?: string | null } = {}) =>
      read(
        listOf(asItem as Check<WorkRow>),
        'GET',
        `/api/work${query({ projectId, agentId, personId, attention })}`,
      ),

    createTodo: (fields: Partial<NewTodo> = {}) => todo('POST', '/api/todos', fields),
    todoDetail: (todoId: string) => detail('GET', path(todoId)),
    updateTodo: (todoId: string, changes: TodoPatch) => todo('PATCH', path(todoId), changes),
    removeTodo: (todoId: string) => send('DELETE', path(todoId)),
    todoSeen: (todoId: string) => send('POST', path(todoId, '/seen'), {}),
    // `tomorrowAt` goes along with every preset, so the caller has to work it out even when
    // another preset is chosen.
    snoozeTodo: (todoId: string, preset: string, tomorrowAt: string) =>
      todo('POST', path(todoId, '/snooze'), { preset, tomorrowAt }),
    // Answers the whole detail, not just the new comment.
    commentTodo: (todoId: string, body: string) => detail('POST', path(todoId, '/comments'), { body }),
    moveTask: (todoId: string, move: TaskMove = {}) => todo('POST', path(todoId, '/move'), move),
    /** The answer has no id when the task no longer waits on the person. */
    unblockTask: (todoId: string, reply = '') =>
      answer<Partial<Todo>>([], 'POST', path(todoId, '/unblock'), { answer: reply }),
    // One call settles the suggestion either way, with `keep` saying which.
    decideSuggestion: (todoId: string, keep: boolean) => send('POST', path(todoId, '/suggestion'), { keep }),
    /** Unlike in the calls around it, the id goes into the path as it is. */
    pauseTodo: (todoId: string, paused: boolean) => send('POST', `/api/todos/${todoId}/pause`, { paused }),

    handOff: (todoId: string, fields: HandOff) => detail('POST', path(todoId, '/handoff'), fields),
    sendBack: (todoId: string, feedback: string) => detail('POST', path(todoId, '/send-back'), { feedback }),
    takeBack: (todoId: string) => detail('POST', path(todoId, '/take-back'), {}),

    // Passing an empty list is not the same as passing none: the first says that there are no
    // items, the second says nothing about them.
    approvePlan: (todoId: string, items?: PlanItem[]) =>
      detail('POST', path(todoId, '/plan/approve'), { items }),
    // Works on /plan, while `discardPlanning` works on /planning. The two are separate resources,
    // and one call does not stand in for the other.
    discardPlan: (todoId: string) => detail('DELETE', path(todoId, '/plan')),
    /** `keep` are the indexes of the kept items, left out when no item is dropped. */
    approvePlanning: (todoId: string, agentId: string | null, keep?: number[]) =>
      detail('POST', path(todoId, '/planning/approve'), { agentId, keep }),
    sendBackPlanning: (todoId: string, feedback: string) =>
      detail('POST', path(todoId, '/planning/send-back'), { feedback }),
    // The reply travels as `answer`, as in `unblockTask`, and is an empty string when the caller
    // gives none.
    extendPlanning: (todoId: string, reply = '') =>
      detail('POST', path(todoId, '/planning/extend'), { answer: reply }),
    choosePlanOption: (todoId: string, option: number) =>
      detail('POST', path(todoId, '/planning/choose'), { option }),
    stopPlanning: (todoId: string) => detail('POST', path(todoId, '/planning/stop'), {}),
    discardPlanning: (todoId: string) => detail('DELETE', path(todoId, '/planning')),

    // The direction matters: the to-do in the path is the one that depends, and the body names
    // what it depends on.
    addDependency: (todoId: string, dependsOnId: string) =>
      todo('POST', path(todoId, '/dependencies'), { dependsOnId }),
    removeDependency: (todoId: string, dependencyId: string) =>
      todo('DELETE', path(todoId, `/dependencies/${dependencyId}`)),
    addRelation: (todoId: string, otherId: string) => todo('POST', path(todoId, '/relations'), { otherId }),
    // The other id is encoded here because `path` encodes only the first one: "x/y" ends up as
    // /relations/x%2Fy.
    removeRelation: (todoId: string, otherId: string) =>
      todo('DELETE', path(todoId, `/relations/${encodeURIComponent(otherId)}`)),
    removeWorktree: (todoId: string, worktreeId: string) =>
      send('DELETE', path(todoId, `/worktrees/${worktreeId}`)),
    /** Whether the task's branch or pull request was found on GitHub. */
    reconcileTaskGithub: (todoId: string) =>
      read(recordOf<{ settled?: boolean }>({}), 'POST', path(todoId, '/github/reconcile'), {}),
  };
}
