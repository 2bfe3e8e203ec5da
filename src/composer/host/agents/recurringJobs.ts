/*
 * Creates, lists and stops the work that agents do again and again. A job is no record of its own:
 * it is an open to-do with a recurrence, an automatic start and an agent, and both listing and
 * stopping find jobs by filtering the loaded to-dos for these. Stopping takes the recurrence and
 * the automatic start away, so the to-do itself stays but no longer counts as a job.
 */
import type { Recurrence, Todo } from '#/core/records/work';
import { firstPart } from '#/core/text/format';
import type { EveryArgs } from '../../slash/readers/every';
import { describeWhen } from '../../slash/times/describeWhen';
import type { SlashOutcome } from '../../types';
import { createFor } from '../handOver';
import { DONE, refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';
import { recurrenceWords } from '../words';
import { titleAndNotes } from './handingOver';

type Job = Todo & { recurrence: Recurrence; agent: NonNullable<Todo['agent']> };

export const carryEvery: Carrier<EveryArgs> = (args, place) => {
  switch (args.kind) {
    case 'list':
      return listJobs(place);
    case 'stop':
      return findAndStop(args.which, place);
    case 'create':
      return createJob(args, place);
  }
};

async function createJob(
  { agent: named, task, recurrence, first }: Extract<EveryArgs, { kind: 'create' }>,
  place: CommandPlace,
): Promise<SlashOutcome> {
  const agent = place.usableAgent(named);
  const todo = await createFor(
    place,
    { ...titleAndNotes(task), dueAt: first.toISOString(), allDay: false, recurrence, autoStart: true },
    { agentId: agent.id, report: 'chat', finish: 'close', start: 'due' },
  );

  // The time is put into words in the local time zone, although dueAt goes out in UTC. Padding
  // turns 9 and 5 into 09:05.
  const time = [first.getHours(), first.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
  const day = describeWhen(first, new Date(), false);
  return place.done(
    `${agent.displayName} will do it ${recurrenceWords(recurrence)} at ${time}, starting ${day}. It reports in your private chat.`,
    place.openTodo(todo.id),
  );
}

async function listJobs(place: CommandPlace): Promise<SlashOutcome> {
  const jobs = await jobsOf(place);
  if (jobs.length === 0) {
    return refused("No recurring jobs yet. /every monday 9am @scout sum up last week's PRs");
  }
  const { displayName } = place.workspace();
  return {
    kind: 'pick',
    title: 'Your recurring jobs',
    note: 'Open one in To-dos, or stop it with /every stop and its name.',
    options: jobs.map(({ id, title, recurrence, agent }) => ({
      id,
      label: `${displayName(agent.memberId)}: ${title}`,
      detail: recurrenceWords(recurrence),
      agent: true,
    })),
    async choose(id) {
      place.openTodo(id).onPress();
      return DONE;
    },
  };
}

async function findAndStop(which: string, place: CommandPlace): Promise<SlashOutcome> {
  const wanted = which.toLowerCase();
  // A title matches anywhere and in any case, an id only from its start. So “rep” finds “Weekly
  // report”.
  const jobs = (await jobsOf(place)).filter(
    ({ id, title }) => title.toLowerCase().includes(wanted) || id.startsWith(wanted),
  );
  const [job, ...others] = jobs;
  if (!job) return refused(`No recurring job matches “${which}”. /every list shows them.`);
  if (others.length === 0) return stop(job, place);
  return {
    kind: 'pick',
    title: 'Stop which?',
    options: jobs.map(({ id, title, recurrence }) => ({
      id,
      label: title,
      detail: recurrenceWords(recurrence),
    })),
    // The options carry the ids of these same jobs, so the fallback is reached only by an id that
    // was never offered.
    choose: (id) => stop(jobs.find((one) => one.id === id) ?? job, place),
  };
}

async function stop({ id, title, recurrence }: Job, place: CommandPlace): Promise<SlashOutcome> {
  const { update } = place.todos();
  // isJob needs both fields, so Undo has to put both back. The old recurrence lives on only in the
  // button's function, since this update overwrites it with null.
  await update(id, { recurrence: null, autoStart: false });
  return place.done(
    `Stopped “${firstPart(title, 60)}”.`,
    place.button('Undo', () => update(id, { recurrence, autoStart: true })),
  );
}

/** What agents do for the person again and again. */
async function jobsOf(place: CommandPlace): Promise<Job[]> {
  // Until the server has answered, an empty list doesn't mean that there are none.
  if (!place.todos().answered) await place.todos().reload();
  return place.todos().list.filter(isJob);
}

/**
 * A to-do that is no longer open drops out here, even if it still has a recurrence. The guard is
 * also what lets the other functions read recurrence and agent without checking for null.
 */
function isJob(todo: Todo): todo is Job {
  return Boolean(todo.recurrence && todo.autoStart && todo.agent && todo.status === 'open');
}
