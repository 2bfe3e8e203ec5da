import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { createTries } from '#/core/workspace/once';

/** Each try notes its time. */
const once = createTries<string>();

/** Has a message sent later, once: one that an earlier try has left waiting is found, or replaced. */
export function schedule(api: Api, fields: ScheduledFields): Promise<ScheduledMessage> {
  const { roomId, sendAt } = fields;
  return once({
    asked: textOf(fields),
    note: sendAt,
    look: async (times) => {
      const waiting = (await api.scheduled(roomId)).filter((message) => textOf(message) === textOf(fields));
      const made = waiting.find((message) => times.some((time) => isSameTime(message.sendAt, time)));
      if (!made || isSameTime(made.sendAt, sendAt)) return made;
      await api.cancelScheduled(made.id);
      return undefined;
    },
    make: () => api.scheduleMessage(fields),
  });
}

/** What it says, and where. */
function textOf({ roomId, parentId = null, body }: ScheduledFields): string {
  return JSON.stringify([roomId, parentId, body]);
}

function isSameTime(a: string, b: string): boolean {
  return Date.parse(a) === Date.parse(b);
}
