import { createBus } from '#/core/bus';
import { memoized } from '#/core/memoized';
import type { NewTodo, Todo, TodoPatch } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import type { Source } from '#/core/source';
import { currentDay, followDays } from '#/core/today';
import { listUnderChanges } from '#/core/workspace/answers';
import { onOutdated, onWorkspaceEvent } from '#/core/workspace/buses';
import { groupsOf, totalOf } from '#/core/workspace/derived';
import { createTries, SAME_TRY } from '#/core/workspace/once';
import { drop, mapOf, put } from '#/core/workspace/recordMap';
import { createRetry, isRefusal } from '#/core/workspace/retry';
import { reuse, reuseMap } from '#/core/workspace/reuse';
import { tick } from './tick';
import { dueSoon, inYourList, needsYou } from './todoRules';

type Records = ReadonlyMap<string, Todo>;

/**
 * Every to-do that the client has seen. Lists, records and functions are new only when what they tell has
 * changed, so each can be compared by identity.
 */
export interface Todos {
  /** The server has told what there is: only then may a screen say that there is nothing. */
  answered: boolean;
  /** Sub-tasks and other people's tasks included. */
  todos: Records;
  /** The member's own. */
  list: Todo[];
  /** Those of `list` that are due today or overdue. */
  dueCount: number;
  /** How many of all to-dos need the member, sub-tasks included. */
  needsYouCount: number;
  /** Those that were made from a message. */
  forMessage(this: void, messageId: string): Todo[];

  /**
   * Stores a to-do that another call answers. Given the call itself, it fails as the call does, and an answer
   * that comes late undoes nothing that was heard of the to-do meanwhile.
   */
  upsert(this: void, todo: Todo | Promise<Todo>): Promise<Todo>;
  drop(this: void, id: string): void;
  /** Adds a to-do. If the answer got lost and the person tries again, it is still there only once. */
  create(this: void, fields: NewTodo): Promise<Todo>;
  /** Shows the change at once. If the server refuses it, this change is taken back, and no other. */
  update(this: void, id: string, patch: TodoPatch): Promise<Todo>;
  remove(this: void, id: string): Promise<void>;
  reload(this: void): Promise<void>;
}

/** A change that the server hasn't answered yet. */
interface Edit {
  id: string;
  fields: Partial<Todo>;
}

/** The to-dos that were known when the server was asked, and those that were deleted since. */
interface Question {
  before: Records;
  gone: Set<string>;
}

/** How long adding a to-do again counts as another try once it shows. Later the person wants a second one. */
const UNSEEN = 20_000;

const NONE: Todo[] = [];

export type TodoStore = Source<Todos> & {
  /** Loads the to-dos and keeps them current. Returns what ends that. */
  start(): () => void;
};

export function createTodoStore(api: Api, memberId: string): TodoStore {
  const changes = createBus();
  /** The to-dos as the server told of them. */
  let held: Records = mapOf([]);
  let edits: Edit[] = [];
  /** The to-dos with all unanswered changes. */
  let shown = held;
  let answered = false;

  const underway = new Set<Question>();
  /** For each to-do, the last change that is on its way. */
  const underChange = new Map<string, Promise<Todo>>();
  /** Loads are counted: an answer that comes after the one to a newer load is ignored. */
  let newest = 0;
  let latest = 0;
  /** When a list first told of a to-do that wasn't there before. */
  const cameAt = new Map<string, number>();
  let running = false;
  /**
   * Each try to add a to-do notes the known ones before it: what is new later may be its work. Before the
   * first load none are known, and nothing counts as its work.
   */
  const once = createTries<Records | undefined>();
  const renew = () => void reload().catch(() => {});
  const retry = createRetry(renew);

  function show() {
    let next = held;
    for (const id of new Set(edits.map((edit) => edit.id))) {
      const record = held.get(id);
      const fields = edits.filter((edit) => edit.id === id).map((edit) => edit.fields);
      if (record) next = put(next, id, reuse(shown.get(id), Object.assign({}, record, ...fields)));
    }
    shown = next;
    changes.emit();
  }

  function keep(todo: Todo) {
    held = put(held, todo.id, reuse(held.get(todo.id), todo));
  }

  function lose(id: string) {
    held = drop(held, id);
    for (const { gone } of underway) gone.add(id);
    show();
  }

  function ask(): Question {
    const question = { before: held, gone: new Set<string>() };
    underway.add(question);
    return question;
  }

  /** Stores what a call answers, and ends the edit that showed the change until then. */
  async function take(call: Promise<Todo>, edit?: Edit): Promise<Todo> {
    const question = ask();
    try {
      const todo = await call;
      if (!isOutdated(todo, question)) keep(todo);
      return todo;
    } finally {
      underway.delete(question);
      edits = edits.filter((other) => other !== edit);
      show();
    }
  }

  /**
   * Whether the phone has heard something newer of the to-do since it asked. Two changes made at once may be
   * answered in the wrong order: the later time counts.
   */
  function isOutdated({ id, updatedAt }: Todo, { before, gone }: Question): boolean {
    const now = held.get(id);
    return now ? now !== before.get(id) && now.updatedAt > updatedAt : gone.has(id);
  }

  async function reload(): Promise<void> {
    retry.cancel();
    newest += 1;
    const turn = newest;
    const question = ask();
    try {
      const todos = await api.todos();
      if (turn < latest) return;
      latest = turn;
      const { before, gone } = question;
      const known = todos.filter(({ id }) => !gone.has(id));
      const news = answered ? known.filter(({ id }) => !held.has(id)) : [];
      for (const { id } of news) cameAt.set(id, Date.now());
      held = reuseMap(held, listUnderChanges(known, before, held), ({ id }) => id);
      answered = true;
    } catch (error) {
      if (running && turn === newest && !isRefusal(error)) retry.later();
      throw error;
    } finally {
      underway.delete(question);
      show();
    }
  }

  /** Changes of one to-do go out one after the other: the server could take them in the wrong way round. */
  function inTurn(id: string, send: () => Promise<Todo>): Promise<Todo> {
    const call = underChange.get(id)?.then(send, send) ?? send();
    underChange.set(id, call);
    const settled = () => underChange.get(id) === call && underChange.delete(id);
    call.then(settled, settled);
    return call;
  }

  const operations = {
    upsert(todo: Todo | Promise<Todo>): Promise<Todo> {
      if (todo instanceof Promise) return take(todo);
      keep(todo);
      show();
      return Promise.resolve(todo);
    },
    drop: lose,
    create(fields: NewTodo): Promise<Todo> {
      const madeSince = (known: Records) =>
        [...held.values()].find((todo) => !known.has(todo.id) && isAskedFor(todo, fields, memberId));
      const { dueAt, remindAt, ...others } = fields;
      return once({
        // Times aren't compared here: "in 20 minutes" is a little later with each press.
        asked: JSON.stringify([others, !dueAt, !remindAt]),
        note: answered ? held : undefined,
        async look(first, failedAt) {
          if (!first) return undefined;
          const seen = madeSince(first);
          const since = Math.max(failedAt, cameAt.get(seen?.id ?? '') ?? 0);
          if (seen) return Date.now() - since < UNSEEN ? seen : undefined;
          await reload();
          return madeSince(first);
        },
        make: () => take(api.createTodo(fields)),
      });
    },
    update(id: string, patch: TodoPatch): Promise<Todo> {
      const edit = { id, fields: shownAtOnce(patch) };
      edits = [...edits, edit];
      show();
      const send = () =>
        patch.status ? tick(api, held.get(id) ?? { id }, patch) : api.updateTodo(id, patch);
      return take(inTurn(id, send), edit);
    },
    async remove(id: string): Promise<void> {
      await api.removeTodo(id);
      lose(id);
    },
    reload,
  };

  const own = groupsOf<Todo, Todo[]>(
    (todo) => !todo.parentId && inYourList(todo, memberId) && 'own',
    (todos) => todos,
  );
  const ofMessages = memoized(
    groupsOf<Todo, Todo[]>(
      ({ source }) => source?.messageId,
      (todos) => todos,
    ),
  );
  const needing = totalOf<Todo>((todo) => Number(needsYou(todo, memberId)));
  const due = memoized((list: Todo[], today: Date) => list.filter((todo) => dueSoon(todo, today)).length);
  const lookUp = memoized((index: ReadonlyMap<string, Todo[]>) => ({
    forMessage: (messageId: string) => index.get(messageId) ?? NONE,
  }));

  const build = memoized((todos: Records, isAnswered: boolean, today: Date): Todos => {
    const list = own(todos).get('own') ?? NONE;
    return {
      answered: isAnswered,
      todos,
      list,
      dueCount: due(list, today),
      needsYouCount: needing(todos),
      ...lookUp(ofMessages(todos)),
      ...operations,
    };
  });

  return {
    current: () => build(shown, answered, currentDay()),
    subscribe: changes.subscribe,

    start() {
      running = true;
      const stopListening = onWorkspaceEvent((event) => {
        if (event.type === 'todo.removed') lose(event.todoId);
        if (event.type !== 'todo.updated') return;
        keep(event.todo);
        show();
      });
      const stopCatchingUp = onOutdated(renew);
      const stopFollowing = followDays(changes.emit);
      renew();
      return () => {
        running = false;
        retry.cancel();
        stopListening();
        stopCatchingUp();
        stopFollowing();
      };
    },
  };
}

/** Whether a to-do is what these fields ask for, and not another one of the same name. */
function isAskedFor(todo: Todo, fields: NewTodo, memberId: string): boolean {
  const { title, parentId = null, projectId = null, dueAt = null, roomId, sourceMessageId } = fields;
  // The server may assign a to-do for nobody to the person who makes it.
  const doer = (id: string | null | undefined) => id ?? memberId;
  const dayOf = (time: string | null) => time && new Date(time).toDateString();
  const isAbout = (time: string | null, wanted: string) =>
    Math.abs(Date.parse(time ?? '') - Date.parse(wanted)) < SAME_TRY;
  return (
    todo.title === title &&
    todo.ownerId === memberId &&
    todo.parentId === parentId &&
    // A sub-task is in the project of its task, and for a room's message the server knows the project.
    (todo.projectId === projectId || Boolean(parentId ?? roomId ?? sourceMessageId)) &&
    doer(todo.assigneeId) === doer(fields.assigneeId) &&
    (dueAt && !fields.allDay ? isAbout(todo.dueAt, dueAt) : dayOf(todo.dueAt) === dayOf(dueAt)) &&
    (!fields.remindAt || isAbout(todo.remindAt, fields.remindAt))
  );
}

/** What a patch changes before the server has answered. Where a task moves to, only the server knows. */
function shownAtOnce({ stage: _, statusId: __, blocked: ___, ...patch }: TodoPatch): Partial<Todo> {
  // Fields without a value aren't sent either.
  const fields: Partial<Todo> = Object.fromEntries(
    Object.entries(patch).filter(([, value]) => value !== undefined),
  );
  const { assigneeId, assigneeIds, status } = fields;
  if (assigneeId !== undefined) fields.assigneeIds = assigneeId === null ? [] : [assigneeId];
  if (assigneeIds) Object.assign(fields, { assigneeIds, assigneeId: assigneeIds[0] ?? null });
  if (status === 'done') Object.assign(fields, { stage: 'done', completedAt: new Date().toISOString() });
  if (status === 'open') fields.stage = 'todo';
  return fields;
}
