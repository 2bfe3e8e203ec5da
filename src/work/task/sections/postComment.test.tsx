/*
 * Takes the comment hook through three tries with the same text, while each post fails with a lost
 * answer. The hook reads its api and its task from two contexts, filled here with just the fields
 * it uses.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import type { TaskDetail } from '#/core/records/work';
import { ApiError } from '#/core/server/request';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { todo } from '../../fixtures';
import { TaskContext } from '../taskContext';
import { usePostComment } from './postComment';

/**
 * The id is the place in the list, so a comment keeps its id from one load to the next and an
 * added one gets a new id.
 */
const saying = (...bodies: string[]) =>
  ({
    events: bodies.map((body, at) => ({ id: `${at}`, kind: 'comment', authorId: 'ana', body })),
  }) as TaskDetail;

test('a comment whose answer got lost is looked for before it is posted again', async () => {
  const commentTodo = jest.fn().mockRejectedValue(new ApiError('Lost.', 0));
  const todoDetail = jest.fn();
  const place = { api: { commentTodo, todoDetail }, me: { id: 'ana' } } as unknown as WorkspaceContext;
  const ops = { detailed: (call: Promise<unknown>) => call };
  const task = { todo: todo('oars'), detail: saying('Done?'), ops } as unknown as TaskContext;
  const { result } = renderHook(usePostComment, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <WorkspaceSourceContext value={{ current: () => place, subscribe: () => () => {} }}>
        <TaskContext value={task}>{children}</TaskContext>
      </WorkspaceSourceContext>
    ),
  });
  const post = () => result.current('Done?');

  await expect(post()).rejects.toThrow('Lost.');
  // The server has only the comment with id 0, which the task already showed, so the text is
  // posted a second time.
  todoDetail.mockResolvedValueOnce(saying('Done?'));
  await expect(post()).rejects.toThrow('Lost.');
  // Id 1 is new and has the same author and text. It is taken for the lost comment, and the third
  // try resolves without a post.
  todoDetail.mockResolvedValueOnce(saying('Done?', 'Done?'));
  await post();
  expect(commentTodo).toHaveBeenCalledTimes(2);
});
