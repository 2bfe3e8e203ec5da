import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { todo } from '../fixtures';
import { useDraft } from './drafts';
import { TaskContext } from './taskContext';

const place = {
  account: { server: 'https://atlas.example' },
  me: { id: 'ana' },
  state: { workspace: { id: 'w1' } },
} as unknown as WorkspaceContext;
const source = { current: () => place, subscribe: () => () => {} };
const task = { todo: todo('oars') } as TaskContext;

const open = () =>
  renderHook(() => useDraft('comment'), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <WorkspaceSourceContext value={source}>
        <TaskContext value={task}>{children}</TaskContext>
      </WorkspaceSourceContext>
    ),
  });

test('a comment is there again on coming back, and while it is on its way it is not sent once more', async () => {
  const first = open();
  act(() => first.result.current.change('With which oil? '));
  first.unmount();

  const second = open();
  let accept = () => {};
  const post = jest.fn(() => new Promise<void>((resolve) => (accept = resolve)));
  await act(async () => void second.result.current.send(post));
  second.unmount();

  const { result } = open();
  expect(result.current).toMatchObject({ trimmed: 'With which oil?', busy: true });
  await act(async () => void result.current.send(post));
  expect(post.mock.calls).toEqual([['With which oil?']]);
  await act(async () => accept());
  expect(result.current).toMatchObject({ text: '', busy: false });
});
