import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { createTries, SAME_TRY } from '#/core/workspace/once';

const once = createTries<null>();

/** Has a message sent later, and only once: one that an earlier try has left waiting is found. */
export function schedule(api: Api, fields: ScheduledFields): Promise<ScheduledMessage> {
  return once({
    asked: textOf(fields),
    note: null,
    look: async () => (await api.scheduled(fields.roomId)).find((waiting) => isSame(waiting, fields)),
    // The server may answer no more than the message's id.
    make: async () => ({ ...fields, ...(await api.scheduleMessage(fields)) }),
  });
}

/** "In 20 minutes" is a little later with each press. The server needn't repeat where a message goes. */
function isSame(waiting: ScheduledMessage, fields: ScheduledFields): boolean {
  const apart = Math.abs(Date.parse(waiting.sendAt) - Date.parse(fields.sendAt));
  return textOf({ ...fields, ...waiting }) === textOf(fields) && apart < SAME_TRY;
}

/** What it says, and where. */
function textOf({ roomId, parentId = null, body }: ScheduledFields): string {
  return JSON.stringify([roomId, parentId, body]);
}
