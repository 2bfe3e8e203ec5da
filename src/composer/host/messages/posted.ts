/*
 * Schedules a message, pins one, or exports a conversation as a Markdown file. Each carrier makes
 * its request first and reports only once that has succeeded, with a button where there is
 * something to undo or still to do.
 */
import { plural } from '#/core/text/format';
import { schedule } from '#/core/written/schedule';
import { shareOut } from '#/files/shareOut';
import type { ExportArgs } from '../../slash/readers/messages';
import type { ScheduleArgs } from '../../slash/readers/schedule';
import { describeWhen } from '../../slash/times/describeWhen';
import { messageMeant } from '../messageMeant';
import { refused } from '../outcomes';
import type { Carrier } from '../place';

export const carrySchedule: Carrier<ScheduleArgs> = async ({ at, text }, place) => {
  const { api, roomId, threadRootId } = place;
  const message = { roomId, parentId: threadRootId, body: text, sendAt: at.toISOString() };
  // The id is kept for Undo, and the time shown is the one that comes back from scheduling.
  const { id, sendAt } = await schedule(api, message);
  return place.done(
    `Scheduled for ${describeWhen(new Date(sendAt), new Date())}.`,
    place.button('Undo', () => api.cancelScheduled(id)),
  );
};

export const carryPin: Carrier<unknown> = async (_, place) => {
  // In a thread this is the first message, so `/pin` there pins the root and not the latest reply.
  const message = messageMeant(place);
  if (!message) return refused("There's no message here to pin yet.");
  if (message.pinned) return refused("That one's already pinned.");
  await place.api.pin(message.id);
  return place.done(
    'Pinned.',
    place.button('Undo', () => place.api.unpin(message.id)),
  );
};

/** Without a scope, the thread or conversation on screen. */
export const carryExport: Carrier<ExportArgs> = async ({ scope, since }, place) => {
  const { roomId, threadRootId } = place;
  if (scope === 'thread' && !threadRootId) {
    return refused('Open a thread to export it, or use /export room.');
  }
  // `/export room` typed in a thread sends a `null` thread and so exports the whole room.
  const link = place.commands.exportLink(roomId, {
    threadRootId: scope === 'room' ? null : threadRootId,
    since: since?.toISOString() ?? null,
  });
  // Each export has an id of its own, or the phone would share the copy that it keeps of an earlier one.
  const id = `export-${Date.now()}`;
  // Still a promise: `shareOut` is called without waiting for the link.
  const file = link.then(({ filename, url }) => ({ id, name: filename, url, contentType: 'text/markdown' }));
  const shared = await shareOut(file);
  // Awaits the same promise again, which sends no second request. If nothing was shared, the
  // button offers the same file once more.
  const { filename, messages } = await link;
  return place.done(
    `Exported ${plural(messages, 'message')} as ${filename}.`,
    shared ? undefined : place.button('Save or send', () => shareOut(file)),
  );
};
