/*
 * Keeps the messages that members saved for later and ties each to a to-do when a reminder is
 * wanted. Entries live in a map for each space, by member and message, and hold only times and the
 * id of the to-do; the message and the time of the reminder are looked up when an item is sent.
 * Setting, moving and dropping a reminder go through one function, which keeps that id and the
 * to-do in step. The handlers that change something tell the member's phones at the end.
 */
import type { SavedItem } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import { shorten } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { placeLabel } from '../agents/runs';
import { isAt } from '../conversations/conversations';
import { badRequest, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { NO_MESSAGE, onRemoved } from '../messages/posting';
import { readableMessage } from '../messages/routes';
import { perSpace, type Space } from '../state/space';
import { sourceOf } from '../work/changes';
import { changing, newTask, note, tasksIn, touch } from '../work/tasks';
import { tellOwner } from './changes';

interface Saved {
  savedAt: string;
  /**
   * Null while it is open. A done entry stays and moves to the list asked for with done=1.
   */
  doneAt: string | null;
  /** The to-do that reminds of it. */
  taskId: string | null;
}

/** By member, then by message. */
const savedIn = perSpace(() => new Map<string, Map<string, Saved>>());

/**
 * Gives the live map, stored on first use, so callers add and delete in it directly.
 */
export function savedBy(space: Space, memberId: string): Map<string, Saved> {
  const saved = savedIn(space).get(memberId) ?? new Map<string, Saved>();
  savedIn(space).set(memberId, saved);
  return saved;
}

/** Saves a message for a member as if they had done so in the past. */
export function keepSaved(
  space: Space,
  memberId: string,
  messageId: string,
  {
    savedAt,
    doneAt = null,
    remindAt = null,
  }: { savedAt: string; doneAt?: string | null; remindAt?: string | null },
): void {
  const message = found(space.messages.get(messageId), NO_MESSAGE);
  const saved = { savedAt, doneAt, taskId: null };
  // The map and remind share this one object, so the id of the to-do that remind writes is kept as
  // well.
  savedBy(space, memberId).set(messageId, saved);
  if (remindAt) remind(space, memberId, message, saved, remindAt);
}

export function savedRoutes(routes: Router): void {
  onRemoved((space, { id }) => {
    // Anyone may have saved the message, so it goes from the map of each member.
    for (const saved of savedIn(space).values()) saved.delete(id);
  });

  routes.member('GET /api/inbox/saved', ({ space, me, query }) => {
    const done = query.get('done') === '1';
    const items = [...savedBy(space, me.id)].flatMap(([messageId, saved]) => {
      const message = space.messages.get(messageId);
      // Left out when the message is gone, when the member isn't in its room any more, or when it
      // belongs to the other of the two lists.
      const shown = message && isAt(space, message.roomId, me) && Boolean(saved.doneAt) === done;
      return shown ? [itemOf(space, message, saved)] : [];
    });
    return { items: items.sort((a, b) => b.savedAt.localeCompare(a.savedAt)) };
  });

  routes.member('GET /api/inbox/saved/ids', ({ space, me }) => ({
    ids: [...savedBy(space, me.id)].flatMap(([messageId, { doneAt }]) => (doneAt ? [] : [messageId])),
  }));

  routes.member('PUT /api/inbox/saved/:messageId', (call) => {
    const { space, me, params } = call;
    const { message } = readableMessage(call, params.messageId);
    const before = savedBy(space, me.id).get(message.id);
    // Saving an open entry again keeps its time and its to-do; a done one starts afresh with a new
    // savedAt.
    const saved = before && !before.doneAt ? before : { savedAt: space.now(), doneAt: null, taskId: null };
    // Read before anything is stored, so a refused time doesn't leave the message saved.
    const remindAt = aheadOf(call);
    savedBy(space, me.id).set(message.id, saved);
    // Without a time, a reminder that was set earlier stays; dropping it takes a PATCH.
    if (remindAt) remind(space, me.id, message, saved, remindAt);
    tellOwner(call, message.roomId);
    return itemOf(space, message, saved);
  });

  routes.member('PATCH /api/inbox/saved/:messageId', (call) => {
    const { space, me, params, fields } = call;
    const { message } = readableMessage(call, params.messageId);
    const saved = found(savedBy(space, me.id).get(message.id), "That message isn't saved any more.");
    // A remindAt of null is present and drops the reminder, while a missing one leaves it as it
    // is.
    if (fields.has('remindAt')) remind(space, me.id, message, saved, aheadOf(call));
    if (fields.has('done')) {
      saved.doneAt = fields.flag('done') ? space.now() : null;
      // Runs after the time was handled, so a call with both a new time and done ends without a
      // reminder. Setting done to false doesn't bring one back.
      if (saved.doneAt) remind(space, me.id, message, saved, null);
    }
    tellOwner(call, message.roomId);
    return itemOf(space, message, saved);
  });

  routes.member('DELETE /api/inbox/saved/:messageId', (call) => {
    const { space, me, params } = call;
    const saved = savedBy(space, me.id).get(params.messageId);
    const message = space.messages.get(params.messageId);
    // Nothing to do is no failure, so the call can be repeated.
    if (!saved || !message) return;
    // The entry holds the link to its to-do, which would otherwise stay behind with nothing here
    // to remove it.
    remind(space, me.id, message, saved, null);
    savedBy(space, me.id).delete(message.id);
    tellOwner(call, message.roomId);
  });
}

function aheadOf({ space, fields }: MemberCall<never>): string | null {
  const remindAt = fields.time('remindAt');
  // Compares text: the field arrives as ISO 8601 in UTC, which sorts by time as long as now() has
  // the same form. A time equal to now is refused too.
  if (remindAt && remindAt <= space.now()) throw badRequest('Pick a time that is still ahead.');
  return remindAt;
}

/** Has a to-do remind of a message, at another time than before, or not at all. */
function remind(
  space: Space,
  memberId: string,
  message: MessageRecord,
  saved: Saved,
  remindAt: string | null,
): void {
  // Missing when there was no reminder yet, or when the to-do has been deleted since; a new time
  // then makes a new one.
  const before = tasksIn(space).get(saved.taskId ?? '');
  if (!remindAt) {
    saved.taskId = null;
    if (before) changing(space, before, () => tasksIn(space).delete(before.record.id));
    return;
  }
  // Line breaks and runs of spaces become one space, and a message that leaves no text gets a
  // fixed title. Only a new to-do takes the title; an existing one just moves to the new time.
  const title = shorten(plainText(message.body).replace(/\s+/g, ' ').trim(), 120) || 'A saved message';
  const task = before ?? newTask(space, { title, ownerId: memberId, source: sourceOf(message) });
  saved.taskId = task.record.id;
  changing(space, task, () => {
    tasksIn(space).set(task.record.id, task);
    task.record.remindAt = remindAt;
    if (before) touch(space, task, memberId);
    else note(space, task, memberId, 'created');
  });
}

function itemOf(space: Space, message: MessageRecord, { savedAt, doneAt, taskId }: Saved): SavedItem {
  const { remindAt = null, status } = tasksIn(space).get(taskId ?? '')?.record ?? {};
  // The entry may still point to a to-do that is finished or whose time has passed; neither is
  // shown as a reminder.
  const isAhead = remindAt !== null && status === 'open' && remindAt > space.now();
  return {
    message,
    where: placeLabel(space, space.conversations.get(message.roomId)),
    savedAt,
    doneAt,
    ...(isAhead && { reminder: { remindAt } }),
  };
}
