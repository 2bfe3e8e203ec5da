/*
 * Turns a handoff or a plan request into a to-do that an agent works on. Both carriers first check
 * that the named agent can read the conversation, then look for the message the work is about,
 * create the to-do through createFor and answer with a way to open it. The report goes to the
 * thread when there is such a message, otherwise to the private chat.
 */
import { seenBy } from '#/content/cards/rules';
import type { Member } from '#/core/records/workspace';
import { firstPart } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import type { HandoffArgs, PlanArgs } from '../../slash/readers/agents';
import type { SlashPerson } from '../../slash/types';
import { createFor } from '../handOver';
import { messageMeant } from '../messageMeant';
import type { Carrier, CommandPlace } from '../place';

const PLAN_FIRST =
  'Plan first: look into it, then propose the steps as sub-tasks with todo_propose_subtasks and stop. ' +
  "Don't change anything until the plan is approved.";

export const carryHandoff: Carrier<HandoffArgs> = async ({ agent: named, note }, place) => {
  const agent = agentReadingAlong(place, named);
  const source = messageMeant(place);
  // The first one that isn't empty wins: the note, then the message as plain text, then the name
  // of the place. So a handoff without note or message still gets a title.
  const title = firstPart(note, 200) || firstPart(plainText(source?.body), 120) || `Pick up ${place.where()}`;
  const todo = await createFor(
    place,
    { title, sourceMessageId: source?.id },
    {
      agentId: agent.id,
      instructions: note || undefined,
      report: source ? 'thread' : 'chat',
      finish: 'review',
    },
  );
  const where = source ? 'in the thread' : 'in your private chat';
  return place.done(
    `Handed to ${agent.displayName} as a to-do. It reports back ${where}.${seenBy(todo)}`,
    place.openTodo(todo.id),
  );
};

export const carryPlan: Carrier<PlanArgs> = async ({ agent: named, task }, place) => {
  const agent = agentReadingAlong(place, named);
  const source = place.root();
  const todo = await createFor(
    place,
    { ...titleAndNotes(task), sourceMessageId: source?.id },
    {
      agentId: agent.id,
      instructions: PLAN_FIRST,
      report: source ? 'thread' : 'chat',
      finish: 'review',
    },
  );
  return place.done(
    `${agent.displayName} is drafting a plan. You approve it in To-dos before anything starts.${seenBy(todo)}`,
    place.openTodo(todo.id),
  );
};

/** What doesn't fit into a title stands whole in the notes. */
export function titleAndNotes(task: string): { title: string; notes?: string } {
  // A task of exactly 200 characters gets no notes, while one of 201 is kept whole there because
  // the title is limited to 200.
  return { title: firstPart(task, 200), notes: task.length > 200 ? task : undefined };
}

/** The agent, or a refusal when it couldn't read what the work is about. */
function agentReadingAlong(place: CommandPlace, named: SlashPerson): Member {
  const agent = place.usableAgent(named);
  if (place.reads(agent.id)) return agent;
  // Both carriers call this before createFor, so a refusal leaves no to-do behind.
  throw new Error(`${agent.displayName} isn't in this conversation. Bring it in first, so it can read it.`);
}
