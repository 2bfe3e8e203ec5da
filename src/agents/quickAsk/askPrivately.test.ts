import type { MessageRecord } from '#/core/records/messages';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { message, minute, person, room } from '#/core/workspace/fixtures';
import { askPrivately } from './askPrivately';

/** A chat in which "Any ferry?" was asked before. */
function chat() {
  const there: MessageRecord[] = [message('m1', 1, { authorMemberId: 'ana', body: 'Any ferry?' })];
  const send = jest.fn(async (_: string, body: string) => {
    there.push(message(`m${there.length + 1}`, there.length + 1, { authorMemberId: 'ana', body }));
  });
  const workspace = {
    me: person('ana'),
    agentChat: () => room('chat'),
    state: { latest: new Map([['chat', { createdAt: minute(1) }]]) },
    api: { messages: async () => there },
    send,
  };
  const ask = () => askPrivately(workspace as unknown as WorkspaceContext, 'scout', 'Any ferry?');
  const lose = (arrives: boolean) =>
    send.mockImplementationOnce(async (_, body) => {
      if (arrives) there.push(message('lost', 2, { authorMemberId: 'ana', body }));
      throw new ApiError('No connection.', 0);
    });
  return { ask, lose, asked: () => there.length - 1 };
}

test.each([
  ['that has arrived without an answer', true],
  ['that got lost', false],
])('a second try of a question %s asks it once', async (_, arrives) => {
  const { ask, lose, asked } = chat();
  lose(arrives);
  await expect(ask()).rejects.toThrow('No connection.');
  await ask();
  expect(asked()).toBe(1);
  await ask();
  expect(asked()).toBe(2);
});
