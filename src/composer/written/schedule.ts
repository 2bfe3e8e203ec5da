import type { ScheduledMessage } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import type { ScheduledFields } from '#/core/server/api/messages';
import { isRefusal } from '#/core/workspace/retry';

/** The last try of each workspace's client that got no answer. */
const unanswered = new WeakMap<Api, ScheduledFields>();

/** Has a message sent later, once: a try whose answer got lost may have worked, and is found or replaced. */
export async function schedule(api: Api, fields: ScheduledFields): Promise<ScheduledMessage> {
  const tried = unanswered.get(api);
  if (tried && isSameText(tried, fields)) {
    const waiting = await api.scheduled(fields.roomId);
    const made = waiting.find((message) => isSameText(message, tried) && isSameTime(message, tried));
    if (made && !isSameTime(made, fields)) await api.cancelScheduled(made.id);
    unanswered.delete(api);
    if (made && isSameTime(made, fields)) return made;
  }
  try {
    return await api.scheduleMessage(fields);
  } catch (error) {
    if (!isRefusal(error)) unanswered.set(api, fields);
    throw error;
  }
}

function isSameText(a: ScheduledFields, b: ScheduledFields): boolean {
  return a.roomId === b.roomId && (a.parentId ?? null) === (b.parentId ?? null) && a.body === b.body;
}

function isSameTime(a: Pick<ScheduledFields, 'sendAt'>, b: Pick<ScheduledFields, 'sendAt'>): boolean {
  return Date.parse(a.sendAt) === Date.parse(b.sendAt);
}
