import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { createTries, SAME_TRY } from '#/core/workspace/once';

const once = createTries<null>();

/** What the phone has scheduled, by id: the server needn't repeat where a message goes. */
const scheduled = new Map<string, ScheduledFields>();

/** Has a message sent later, and only once: one that an earlier try has left waiting is found. */
export async function schedule(api: Api, fields: ScheduledFields): Promise<ScheduledMessage> {
  const message = await once({
    asked: textOf(fields),
    note: null,
    look: async () => (await api.scheduled(fields.roomId)).find((waiting) => isSame(waiting, fields)),
    // The server may answer no more than the message's id.
    make: async () => ({ ...fields, ...(await api.scheduleMessage(fields)) }),
  });
  scheduled.set(message.id, fields);
  return message;
}

/** "In 20 minutes" is a little later with each press. */
function isSame(waiting: ScheduledMessage, fields: ScheduledFields): boolean {
  const apart = Math.abs(Date.parse(waiting.sendAt) - Date.parse(fields.sendAt));
  const known = scheduled.get(waiting.id) ?? { ...fields, ...waiting };
  return textOf(known) === textOf(fields) && apart < SAME_TRY;
}

/** What it says, and where. */
function textOf({ roomId, parentId = null, body }: ScheduledFields): string {
  return JSON.stringify([roomId, parentId, body]);
}
