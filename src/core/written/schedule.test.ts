import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { ApiError } from '#/core/server/request';
import { schedule } from './schedule';

const at = (hour: number) => `2027-01-0${hour}T09:00:00.000Z`;
const standup = (sendAt: string): ScheduledFields => ({ roomId: 'r', body: 'Standup!', sendAt });

/** Does what it is asked for. The first answer gets lost. */
function createServer() {
  let waiting: ScheduledMessage[] = [];
  let made = 0;
  const api = {
    scheduled: async () => waiting,
    cancelScheduled: async (id: string) => {
      waiting = waiting.filter((message) => message.id !== id);
    },
    scheduleMessage: async (fields: ScheduledFields) => {
      made += 1;
      const message = { ...fields, id: `s${made}`, parentId: null };
      waiting = [...waiting, message];
      if (made === 1) throw new ApiError("Can't reach it.", 0);
      return message;
    },
  } as unknown as Api;
  return { api, times: () => waiting.map(({ sendAt }) => sendAt) };
}

test.each([
  ['the same time', at(1), [at(1)]],
  ['another time', at(2), [at(2)]],
])(
  'a text that was scheduled unheard and is scheduled again for %s waits once',
  async (_, again, expected) => {
    const { api, times } = createServer();
    await expect(schedule(api, standup(at(1)))).rejects.toThrow();
    expect(await schedule(api, standup(again))).toMatchObject({ sendAt: again });
    expect(times()).toEqual(expected);
    // That try is settled: whoever schedules it once more means another message.
    await schedule(api, standup(again));
    expect(times()).toEqual([...expected, again]);
  },
);
