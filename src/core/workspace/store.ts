import { createBus } from '#/core/bus';
import type { User } from '#/core/records/workspace';
import type { Account } from '#/core/session/accounts';
import { reduce } from './reducer';
import type { ConnectionState } from './socket';
import type { Asked, WorkspaceAction, WorkspaceState } from './state';

/** What the workspace's context is made of. */
export interface Parts {
  state: WorkspaceState;
  connection: ConnectionState;
  retryIn: number | null;
  /** The public rooms that the person isn't in. */
  openRooms: { id: string; name: string }[];
  account: Account;
  user: User;
}

export type WorkspaceStore = ReturnType<typeof createStore>;

export function createStore(first: Parts) {
  let parts = first;
  const bus = createBus<WorkspaceAction[]>();
  const underway = new Set<WorkspaceAction[]>();
  const answered = new Map<string, number>();
  let questions = 0;
  let connections = 0;

  function change(changes: Partial<Parts>, actions: WorkspaceAction[] = []) {
    const names = Object.keys(changes) as (keyof Parts)[];
    if (names.every((name) => changes[name] === parts[name])) return;
    if (changes.connection === 'online') connections++;
    parts = { ...parts, ...changes };
    bus.emit(actions);
  }

  /** The connection that tells of events, by number; null while there is none. */
  const connection = () => (parts.connection === 'online' ? connections : null);

  return {
    parts: () => parts,
    state: () => parts.state,
    change: (changes: Partial<Omit<Parts, 'state'>>) => change(changes),

    dispatch(...actions: WorkspaceAction[]) {
      for (const log of underway) log.push(...actions);
      change({ state: actions.reduce(reduce, parts.state) }, actions);
    },

    /** Tells of every change, with the actions that made it. */
    subscribe: bus.subscribe,

    /**
     * Asks the server, and hands its answer to `take` with what happened meanwhile, which the server may not
     * have known. If a later call with the same `question` was answered first, this answer is old news and is
     * dropped; with null, every answer counts.
     */
    async ask<T>(
      question: string | null,
      call: () => Promise<T>,
      take: (answer: T, asked: Asked) => void,
    ): Promise<T> {
      const turn = ++questions;
      const before = parts.state;
      const at = Date.now();
      const over = connection();
      const since: WorkspaceAction[] = [];
      underway.add(since);
      let answer: T;
      try {
        answer = await call();
      } finally {
        underway.delete(since);
      }
      const overtaken = question !== null && turn < (answered.get(question) ?? 0);
      if (overtaken) return answer;
      if (question !== null) answered.set(question, turn);
      take(answer, { at, before, since, followed: over !== null && over === connection() });
      return answer;
    },
  };
}
