import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import type { Todo, TodoAgent } from '#/core/records/work';
import { ApiError } from '#/core/server/request';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { todo } from '../fixtures';
import { useHandOff } from './handOff';
import { TaskContext } from './taskContext';

test('an agent that got the task without an answer is not given it again', async () => {
  const handOff = jest.fn().mockRejectedValue(new ApiError('Lost.', 0));
  const place = {
    api: { handOff, todoDetail: async () => ({ todo: task }) },
    account: { server: 'https://atlas.example' },
    me: { id: 'ana' },
    state: { workspace: { id: 'w1' } },
  } as unknown as WorkspaceContext;
  let task: Todo = todo('oars');
  const source = { current: () => place, subscribe: () => () => {} };
  const { result } = renderHook(useHandOff, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <WorkspaceSourceContext value={source}>
        <TaskContext
          value={
            {
              todo: todo('oars'),
              ops: { detailed: (call: Promise<unknown>) => call },
            } as unknown as TaskContext
          }
        >
          {children}
        </TaskContext>
      </WorkspaceSourceContext>
    ),
  });
  act(() => result.current.instructions.change('Sand them first.'));
  const send = () => result.current.handOff({ agentId: 'scout' });
  await expect(send()).rejects.toThrow('Lost.');
  expect(result.current.instructions.text).toBe('Sand them first.');

  task = todo('oars', { agent: { memberId: 'scout', handedBy: 'ana' } as TodoAgent });
  await act(send);
  expect(handOff).toHaveBeenCalledTimes(1);
  expect(result.current.instructions.text).toBe('');
});
