/*
 * Checks how `schedule` behaves when the server has stored a message but its answer was lost. The
 * fake server fails once in both calls, so a first try rejects although its message waits, and a
 * later try can find it in the list.
 */
import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { ApiError } from '#/core/server/request';
import { schedule } from './schedule';

/**
 * Takes day and time within one month: '01T09:00' becomes 2027-01-01T09:00:00.000Z.
 */
const at = (time: string) => `2027-01-${time}:00.000Z`;
const standup = (sendAt: string): ScheduledFields => ({ roomId: 'r', body: 'Standup!', sendAt });

/**
 * A server that schedules messages, and doesn't repeat where they go. Its first answer gets lost, and so does the
 * first look at its list.
 */
function createServer() {
  const waiting: ScheduledMessage[] = [];
  let looks = 0;
  const lost = new ApiError("Can't reach it.", 0);
  const api = {
    scheduled: async () => {
      looks += 1;
      if (looks === 1) throw lost;
      return waiting;
    },
    scheduleMessage: async (fields: ScheduledFields) => {
      // Room and thread are left out, so the list alone can't tell where a text goes.
      const message = { id: `s${waiting.length}`, body: fields.body, sendAt: fields.sendAt };
      waiting.push(message);
      // Thrown after the push: the caller sees a failure, yet the message waits.
      if (waiting.length === 1) throw lost;
      return message;
    },
  } as unknown as Api;
  return { api, times: () => waiting.map(({ sendAt }) => sendAt) };
}

// Two minutes apart still counts as the same message, and the time stored first stays; a day apart
// makes a second one.
test.each([
  ['once for the same time', at('01T09:00'), [at('01T09:00')]],
  ['once "in 20 minutes", a moment later', at('01T09:02'), [at('01T09:00')]],
  ['twice for two days', at('02T09:00'), [at('01T09:00'), at('02T09:00')]],
])('a text that was scheduled unheard and is scheduled again waits %s', async (_, again, expected) => {
  const { api, times } = createServer();
  await expect(schedule(api, standup(at('01T09:00')))).rejects.toThrow();
  expect(await schedule(api, standup(again))).toMatchObject({ sendAt: expected.at(-1) });
  expect(times()).toEqual(expected);
  // That try is settled: whoever schedules it once more means another message.
  await schedule(api, standup(again));
  // In the second case 09:00 and 09:02 now both wait.
  expect(times()).toEqual([...expected, again]);
});

test('what waits in a room doesn’t pass for the same text in a thread, which never reached the server', async () => {
  const { api } = createServer();
  const inRoom = standup(at('01T09:00'));
  await expect(schedule(api, inRoom)).rejects.toThrow();
  await schedule(api, inRoom);
  // From here nothing more gets stored, while the list still holds the room's 'Standup!'. Taking
  // that for the thread's message would resolve instead of reject.
  jest.spyOn(api, 'scheduleMessage').mockRejectedValue(new ApiError("Can't reach it.", 0));
  await expect(schedule(api, { ...inRoom, parentId: 'thread' })).rejects.toThrow();
});
