import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import type { Todo, TodoAgent } from '#/core/records/work';
import { ApiError } from '#/core/server/request';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { todo } from '../fixtures';
import { useHandOff } from './handOff';
import { TaskContext } from './taskContext';

test('an agent that got the task without an answer is given it again only with other instructions', async () => {
  const handOff = jest.fn().mockRejectedValue(new ApiError('Lost.', 0));
  // Until this is called each hand-over is refused, so the success at the end shows that the task
  // was taken back first.
  const takeBack = jest.fn(async () => handOff.mockResolvedValue({ todo: task }));
  const place = {
    api: { handOff, takeBack, todoDetail: async () => ({ todo: task }) },
    account: { server: 'https://atlas.example' },
    me: { id: 'ana' },
    state: { workspace: { id: 'w1' } },
  } as unknown as WorkspaceContext;
  let task: Todo = todo('oars');
  const source = { current: () => place, subscribe: () => () => {} };
  const { result } = renderHook(() => useHandOff({ agentId: 'scout', report: 'chat', finish: 'review' }), {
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
  act(() => result.current.form.set({ instructions: 'Sand them first.' }));
  const send = () =>
    result.current.form.send(
      () => result.current.handOff('chat'),
      () => false,
    );
  await act(() => expect(send()).rejects.toThrow('Lost.'));
  expect(result.current.form.fields.instructions).toBe('Sand them first.');

  // The lost call had arrived after all: the agent already has the task from ana. Sending again
  // succeeds without a second hand-over and empties the instructions.
  task = todo('oars', { agent: { memberId: 'scout', handedBy: 'ana' } as TodoAgent });
  await act(send);
  expect(handOff).toHaveBeenCalledTimes(1);
  expect(result.current.form.fields.instructions).toBe('');

  task = todo('oars');
  await act(() => expect(send()).rejects.toThrow('Lost.'));
  // The instructions now differ from those sent last, but the agent's work is up for review, so
  // the task must not be taken back.
  task = todo('oars', { agent: { memberId: 'scout', handedBy: 'ana', state: 'review' } as TodoAgent });
  act(() => result.current.form.set({ instructions: 'Oil them first.' }));
  await act(() => expect(send()).rejects.toThrow('The agent has finished'));
  expect(takeBack).not.toHaveBeenCalled();
  // While the agent is still working, the same new instructions do lead to taking the task back
  // and handing it over again.
  task = todo('oars', { agent: { memberId: 'scout', handedBy: 'ana', state: 'working' } as TodoAgent });
  await act(send);
  expect(takeBack).toHaveBeenCalledTimes(1);
  expect(handOff).toHaveBeenLastCalledWith(
    'oars',
    expect.objectContaining({ instructions: 'Oil them first.' }),
  );
});
