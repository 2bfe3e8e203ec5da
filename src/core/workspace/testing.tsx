/*
 * Gives tests a workspace without a server. One helper wraps screens in a context whose contents
 * the test replaces step by step, another wraps hooks in a fixed partial one, and a third hands
 * out promises that stay open until the test settles them by name. Changes and answers run inside
 * an async `act`, so a test awaits them before it looks at the screen.
 */
import { act, render } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createBus } from '../bus';
import type { WorkspaceContext } from './context';
import { WorkspaceSourceContext } from './context';
import { person } from './fixtures';
import { initialState } from './state';

/** A loaded workspace for tests, which change what the app knows of it. */
export function createPlace(features: string[], more: Partial<WorkspaceContext> = {}) {
  const me = person('ana');
  const bus = createBus();
  // `more` replaces whole entries: a `state` given there stands instead of the ready one above,
  // without being merged into it.
  let now = {
    account: { server: 'https://atlas.example', userId: 'ana', token: 't' },
    capabilities: { features },
    connection: 'connecting',
    me,
    state: { ...initialState({ id: 'w1', name: 'Atlas' }, me), ready: true },
    ...more,
  } as WorkspaceContext;
  return {
    change: (changes: Partial<WorkspaceContext>) =>
      act(async () => {
        // Swapped before the bus emits, since a listener reads `current()` and must find the new
        // object by then.
        now = { ...now, ...changes };
        bus.emit();
      }),
    state: () => now.state,
    show: (children: ReactNode) =>
      render(
        <WorkspaceSourceContext value={{ current: () => now, subscribe: bus.subscribe }}>
          {children}
        </WorkspaceSourceContext>,
      ),
  };
}

/** Lets hooks run in a workspace that has only these parts. */
export function inside(workspace: object) {
  // Made once, outside the component, so that each render passes the same context value.
  const source = { current: () => workspace as WorkspaceContext, subscribe: () => () => {} };
  return ({ children }: { children: ReactNode }) => (
    <WorkspaceSourceContext value={source}>{children}</WorkspaceSourceContext>
  );
}

/** Server calls that wait until the test answers them. */
export function createCalls() {
  const calls: { name: string; settle: (how: 'resolve' | 'reject', value: unknown) => void }[] = [];
  const call = (name: string) => () =>
    new Promise<unknown>((resolve, reject) => {
      calls.push({ name, settle: (how, value) => ({ resolve, reject })[how](value) });
    });
  const settle = (name: string, how: 'resolve' | 'reject', value: unknown) =>
    act(async () => {
      // Finds the oldest open call of that name: two calls of one name are answered in the order
      // they were made.
      const index = calls.findIndex((one) => one.name === name);
      calls.splice(index, 1)[0]?.settle(how, value);
    });
  return {
    api: <Name extends string>(...names: Name[]) =>
      Object.fromEntries(names.map((name) => [name, call(name)])) as Record<Name, () => Promise<never>>,
    /** The calls without an answer, oldest first. */
    open: () => calls.map(({ name }) => name),
    answer: (name: string, value: unknown) => settle(name, 'resolve', value),
    refuse: (name: string, error: Error) => settle(name, 'reject', error),
  };
}
