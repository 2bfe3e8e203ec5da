/*
 * Runs `useTaskList` under the real to-do provider, with a fake `api` whose calls stay open until
 * a test answers them by number. Fake timers and emitted events let a test choose the order in
 * which changes, pauses and late answers arrive. Two tests call `createLatest` directly, to check
 * how the rows of an answer are merged with the tasks held on the phone.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createBus } from '#/core/bus';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Todo, WorkItem } from '#/core/records/work';
import { emitWorkspaceEvent } from '#/core/workspace/buses';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { person } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { initialState } from '#/core/workspace/state';
import { row, todo } from './fixtures';
import type { Scope } from './rules/scope';
import { createLatest, useTaskList } from './taskList';
import { TodosProvider, useTodosValue } from './todos';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A list whose calls wait for the test to answer them. */
async function open(todos: Todo[] = []) {
  // Calls are numbered in the order they are made. `tasks` and `updateTodo` share the numbers,
  // while the load of all to-dos is answered at once and takes none.
  const calls: { asked: string; answer: (value: unknown) => void; refuse: (error: Error) => void }[] = [];
  const call = (...asked: unknown[]) =>
    new Promise((answer, refuse) => calls.push({ asked: JSON.stringify(asked), answer, refuse }));
  const me = person('ana');
  const place = {
    api: { todos: async () => todos, tasks: call, updateTodo: call },
    me,
    connection: 'online',
    state: { ...initialState({ id: 'w1', name: 'Atlas' }, me), ready: true },
  } as unknown as WorkspaceContext;
  const source = { current: () => place, subscribe: createBus().subscribe };
  const hook = renderHook(
    ({ scope, q }: { scope: Scope; q: string }) => ({
      list: useTaskList(scope, { q }),
      todos: useTodosValue((all) => all),
    }),
    {
      initialProps: { scope: 'team', q: '' } as { scope: Scope; q: string },
      wrapper: ({ children }: { children: ReactNode }) => (
        <WorkspaceSourceContext value={source}>
          <TodosProvider>{children}</TodosProvider>
        </WorkspaceSourceContext>
      ),
    },
  );
  // Lets the load of the to-dos and the effects of the first render settle before the test goes
  // on.
  await act(async () => {});
  return {
    show: (scope: Scope, q = '') => act(async () => hook.rerender({ scope, q })),
    asked: () => calls.map(({ asked }) => asked),
    // A number that was never asked for does nothing here, so a missing call shows only in a later
    // expectation.
    answer: (index: number, value: unknown) => act(async () => calls[index]?.answer(value)),
    refuse: (index: number) => act(async () => calls[index]?.refuse(new Error('No.'))),
    // Read anew at each call, because a render replaces `result.current`.
    list: () => hook.result.current.list,
    todos: () => hook.result.current.todos,
    titles: () => hook.result.current.list.items?.map(({ task }) => task.title),
  };
}

const push = (event: WorkspaceEvent) => act(async () => emitWorkspaceEvent(event));
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
/**
 * Equal content in new objects, as a server's answer would have it. A row that is still the same
 * object afterwards must have been reused.
 */
const copy = (items: WorkItem[]): WorkItem[] => JSON.parse(JSON.stringify(items));

test('a burst of changes shows at once and loads once, which leaves all other rows as they were', async () => {
  const { asked, answer, list, titles } = await open();
  const rows = [row('a'), row('b')];
  await answer(0, rows);
  const [, second] = list().items ?? [];
  const changed = todo('a', { title: 'new', updatedAt: '2027-03-11T09:00:00.000Z' });
  for (let i = 0; i < 3; i++) await push({ type: 'todo.updated', todo: changed });
  expect(titles()).toEqual(['new', 'b']);
  // The clock stands still during the three pushes, so the pause of 500 ms runs from there: no
  // load at 499, exactly one at 500.
  await pass(499);
  expect(asked()).toHaveLength(1);
  await pass(1);
  expect(asked()).toHaveLength(2);
  await answer(1, copy([{ ...row('a'), task: changed }, row('b')]));
  expect(list().items?.[1]).toBe(second);
});

test('a load that began before undoes neither a change on its way nor a removal', async () => {
  const { answer, list, todos, titles } = await open([todo('a'), todo('b')]);
  await answer(0, [row('a'), row('b')]);
  // This load is call 1. The update below is call 2 and stays unanswered, so the new title is
  // known only on the phone.
  act(() => void list().reload());
  act(() => void todos().update('a', { title: 'new' }));
  await push({ type: 'todo.removed', todoId: 'b' });
  expect(titles()).toEqual(['new']);
  // The answer still has the old title and `b`, as both were before. The held change must win over
  // the first, the removal over the second.
  await answer(1, copy([row('a'), row('b')]));
  expect(titles()).toEqual(['new']);
});

test('rows follow their tasks, also when those stand elsewhere among all to-dos', () => {
  const latest = createLatest();
  // With nothing in `before`, a held task counts as newer even if its time of change equals that
  // of the answer.
  const answer = { rows: [row('a'), row('b'), row('c')], before: mapById<Todo>([]) };
  const [a, b, c] = ['a', 'b', 'c'].map((id) => todo(id, { title: `new ${id}` })) as [Todo, Todo, Todo];
  const titles = (...todos: Todo[]) => latest(answer, mapById(todos)).map(({ task }) => task.title);
  expect(titles(a, b)).toEqual(['new a', 'new b', 'c']);
  // The same `answer` object comes in again, so `update` runs instead of `merge`. `a` is no longer
  // held and falls back to the answer's title, while `c` takes its new one.
  expect(titles(b, c)).toEqual(['a', 'new b', 'new c']);
});

test('an answer knows more of a task than what was held when it was asked for', () => {
  const held = mapById([todo('a', { subtasks: { done: 0, total: 1 } })]);
  const answer = {
    rows: [{ ...row('a'), task: todo('a', { subtasks: { done: 0, total: 4 } }) }],
    before: held,
  };
  const latest = createLatest();
  // The held task is the very object in `before` and the times are equal, so the answer's total of
  // 4 wins over 1.
  expect(latest(answer, held)[0]?.task.subtasks?.total).toBe(4);
  // Now the held task is another object with the same time. It came after the question, so its 5
  // wins over the answer's 4.
  expect(
    latest(answer, mapById([todo('a', { subtasks: { done: 0, total: 5 } })]))[0]?.task.subtasks?.total,
  ).toBe(5);
});

test('another scope shows nothing of the one before, a search keeps the rows until it is answered', async () => {
  const { show, asked, answer, refuse, list, titles } = await open();
  await answer(0, [row('a')]);
  // Only the last text is asked for, trimmed, once the typing has paused for 250 ms.
  for (const q of ['t', 'ti', 'tid ']) await show('team', q);
  await pass(250);
  expect(asked()).toEqual(['["team",{"q":""}]', '["team",{"q":"tid"}]']);
  expect(titles()).toEqual(['a']);
  // The row still belongs to the empty search, which `current` has to tell.
  expect(list().current).toBe(false);
  await refuse(1);
  expect(list()).toMatchObject({ error: 'No.', current: false });
  expect(titles()).toEqual(['a']);

  // Another scope drops the rows and the error at once, unlike another search.
  await show('project:p1');
  expect(list()).toMatchObject({ items: undefined, error: undefined });
  await show('team');
  // Call 2 was made for `project:p1`, which is no longer shown. Its late answer must not appear
  // under `team`, whose own call is 3.
  await answer(2, [row('late')]);
  expect(titles()).toBeUndefined();
  await answer(3, []);
  // An empty array means answered with nothing; `undefined` above means not answered yet.
  expect(list()).toMatchObject({ items: [], current: true });
});
