import type { HandOff, NewTodo, Todo } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { heardOf, SAME_TRY } from '#/core/workspace/once';
import type { CommandPlace } from './place';

/** By workspace, the last to-do that may not have reached its agent. */
const unfinished = new WeakMap<Api, { asked: string; todoId: string; until: number }>();

/**
 * Makes a to-do and gives it to an agent. If only the second step fails, the to-do stays with the person, and
 * the next try goes on with it.
 */
export async function createFor(place: CommandPlace, fields: NewTodo, work: HandOff): Promise<Todo> {
  const { api, todos } = place;
  // The due time isn't compared: "in 2 hours" is another moment with each try.
  const { dueAt, ...words } = fields;
  const asked = JSON.stringify([words, work]);
  const tried = await triedBefore(place, asked);
  const todo = tried ?? (await todos().create(fields));
  if (tried && dueAt) await todos().update(tried.id, { dueAt });
  const isHanded = ({ agent }: Todo) => agent?.memberId === work.agentId;
  // The agent may have got the to-do from an earlier try whose answer was lost.
  if (!isHanded(todo)) {
    unfinished.set(api, { asked, todoId: todo.id, until: Date.now() + SAME_TRY });
    await api.handOff(todo.id, work).catch((failure) =>
      heardOf(failure, async () => {
        const now = await asItIs(place, todo.id);
        return now && isHanded(now) ? now : undefined;
      }),
    );
  }
  unfinished.delete(api);
  todos()
    .reload()
    .catch(() => {});
  return todo;
}

async function triedBefore(place: CommandPlace, asked: string): Promise<Todo | undefined> {
  const tried = unfinished.get(place.api);
  if (tried?.asked !== asked || tried.until < Date.now()) return undefined;
  return asItIs(place, tried.todoId);
}

async function asItIs({ todos }: CommandPlace, id: string): Promise<Todo | undefined> {
  await todos().reload();
  return todos().todos.get(id);
}
