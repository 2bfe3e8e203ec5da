/*
 * Checks that trying again doesn't repeat a question that has already arrived. The fake workspace
 * keeps one array of messages, which state and api both read and which send adds to.
 */
import type { MessageRecord } from '#/core/records/messages';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { message, person, room } from '#/core/workspace/fixtures';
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
    // A getter with a fresh copy, so that each read has the messages that are there by then.
    get state() {
      return { latest: new Map(), messages: new Map([['chat', [...there]]]), replies: new Map() };
    },
    api: { messages: async () => there },
    send,
  };
  const ask = () => askPrivately(workspace as unknown as WorkspaceContext, 'scout', 'Any ferry?');
  // Affects the next send only. That send fails either way; the flag says whether the message got
  // there before the connection broke.
  const lose = (arrives: boolean) =>
    send.mockImplementationOnce(async (_, body) => {
      if (arrives) there.push(message('lost', there.length + 1, { authorMemberId: 'ana', body }));
      throw new ApiError('No connection.', 0);
    });
  // Leaves out the older "Any ferry?", which must not be taken for the new one.
  return { ask, lose, asked: () => there.length - 1 };
}

test('a question that has arrived without an answer is asked, and one that got lost is not', async () => {
  const { ask, lose, asked } = chat();
  lose(true);
  await ask();
  expect(asked()).toBe(1);
  lose(false);
  await expect(ask()).rejects.toThrow('No connection.');
  await ask();
  expect(asked()).toBe(2);
});
