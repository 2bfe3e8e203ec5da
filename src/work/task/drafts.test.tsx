/*
 * Checks that the text which useReply keeps for one question of an agent isn't shown for another
 * question, and comes back with its own.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { inside } from '#/core/workspace/testing';
import { todo } from '../fixtures';
import { useReply } from './drafts';
import { TaskContext, type TaskContext as TaskValue } from './taskContext';

const Workspace = inside({
  account: { server: 'https://atlas.example' },
  me: { id: 'ana' },
  state: { workspace: { id: 'w1' } },
});
const wrapper = ({ children }: { children: ReactNode }) => (
  <Workspace>
    <TaskContext value={{ todo: todo('pier') } as TaskValue}>{children}</TaskContext>
  </Workspace>
);

test("an answer that was typed for one question of an agent doesn't stand under the next", () => {
  const { result, rerender } = renderHook((question: string) => useReply('feedback', question), {
    wrapper,
    initialProps: 'Which colour?',
  });
  act(() => result.current.change('Green'));
  rerender('How many boats?');
  expect(result.current.text).toBe('');
  // Going back to the first question shows that its answer was kept under that question, and not
  // thrown away when the question changed.
  rerender('Which colour?');
  expect(result.current.text).toBe('Green');
});
