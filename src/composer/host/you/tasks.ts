/*
 * Carries out the two slash commands that make a to-do. Each takes arguments that are already
 * read, refuses what it can't carry out before any request is made, creates the to-do at the
 * place, and ends with a sentence for the person and a way to open what was made.
 */
import { seenBy } from '#/content/cards/rules';
import { firstPart } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { RemindArgs, TodoArgs } from '../../slash/readers/tasks';
import { describeWhen } from '../../slash/times/describeWhen';
import { createFor } from '../handOver';
import { refused } from '../outcomes';
import type { Carrier } from '../place';
import { dueFields } from '../words';

/** In a thread the to-do belongs to the thread's first message. */
export const carryTodo: Carrier<TodoArgs> = async ({ title: typed, assignee, due }, place) => {
  const { threadRootId, roomId } = place;
  const title = typed || firstPart(plainText(place.root()?.body), 200);
  if (!title) return refused('Write the to-do: /todo Send the invoice Fri');

  // A null thread id becomes undefined, so that the JSON body has no `sourceMessageId` at all.
  const fields = { title, sourceMessageId: threadRootId ?? undefined, roomId, ...dueFields(due) };
  const byAgent = assignee?.kind === 'agent';
  const report = threadRootId ? 'thread' : 'chat';
  const todo = byAgent
    ? await createFor(place, fields, { agentId: assignee.id, report, finish: 'review' })
    : await place.todos().create({ ...fields, assigneeId: assignee?.id });

  const who = assignee ? ` ${byAgent ? 'and handed to' : 'for'} ${assignee.name}` : '';
  const when = due ? `, due ${describeWhen(due.at, new Date(), due.hasTime)}` : '';
  return place.done(`Added “${firstPart(title, 60)}”${who}${when}.${seenBy(todo)}`, place.openTodo(todo.id));
};

export const carryRemind: Carrier<RemindArgs> = async ({ who, at, what }, place) => {
  // For "me" no `assigneeId` is sent.
  const other = who === 'me' ? undefined : who;
  if (other?.kind === 'agent') {
    return refused(`Agents don't get reminders. To give ${other.name} work, use /todo … @${other.handle}.`);
  }
  const todo = await place.todos().create({ title: what, remindAt: at.toISOString(), assigneeId: other?.id });
  const whom = other ? `${other.name} gets a reminder` : "I'll remind you";
  return place.done(
    `${whom} ${describeWhen(at, new Date())}: “${firstPart(what, 60)}”.`,
    place.openTodo(todo.id),
  );
};
