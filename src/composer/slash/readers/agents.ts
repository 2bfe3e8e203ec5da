/*
 * Turns what follows a command's name into typed arguments, or into a sentence that tells the
 * person what to type instead. Most readers take the mentioned person out of the words first, pass
 * on a refusal from that step as it is, then check the rest and join it back into text. They only
 * read: nothing is sent or stored, and the time and the people come from `env`.
 */
import { refused, understood } from '../results';
import { momentOf, parseWhen } from '../times/when';
import { isWord, joined, takeAgent, takeMention, tokenize } from '../tokens';
import type { ReadResult, SlashEnv, SlashPerson } from '../types';

export interface HandoffArgs {
  agent: SlashPerson;
  note: string;
}

export function readHandoff(rest: string, env: SlashEnv): ReadResult<HandoffArgs> {
  const read = takeMention(tokenize(rest), env);
  if (!read.ok) return read;
  const { person: agent, rest: words } = read.value;
  if (!agent) return refused('To which agent? /handoff @scout and a note for it');
  // `takeMention` finds people of both kinds, so the kind is checked here. The readers that use
  // `takeAgent` have no such check of their own.
  if (agent.kind !== 'agent')
    return refused(
      `@${agent.handle} isn't an agent. To give it to a person, use /todo text @${agent.handle}.`,
    );
  const note = joined(words);
  // The limit counts the joined text, without the mention; exactly 4000 characters pass. An empty
  // note is fine.
  return note.length > 4000 ? refused('Keep the note under 4,000 characters.') : understood({ agent, note });
}

export interface StatusOfArgs {
  /** Never the one who asks. */
  person: SlashPerson;
  /**
   * Empty when only a person is named.
   */
  project: string;
}

export function readStatusOf(rest: string, env: SlashEnv): ReadResult<StatusOfArgs> {
  const read = takeMention(tokenize(rest), env);
  if (!read.ok) return read;
  const { person, rest: words } = read.value;
  if (!person) return refused('Whose? /status-of @maya dm-api');
  if (person.kind !== 'human')
    return refused(`@${person.handle} is an agent. /status-of asks about a person's work.`);
  // Keeps the promise made on `person`.
  if (person.id === env.meId) return refused("That's you. Ask about someone else's work.");
  return understood({ person, project: joined(words) });
}

/** Without an agent, all agents at work here stop. */
export interface StopArgs {
  agent?: SlashPerson;
}

export function readStop(rest: string, env: SlashEnv): ReadResult<StopArgs> {
  const read = takeMention(tokenize(rest), env);
  if (!read.ok) return read;
  const { person: agent, rest: words } = read.value;
  if (!agent && words.length === 0) return understood({});
  if (!agent || words.length > 0) return refused('Stop which agent? /stop, or /stop @scout');
  return agent.kind === 'agent' ? understood({ agent }) : refused(`@${agent.handle} isn't an agent.`);
}

/** Without a model, the person asks which one is in use. */
export interface ModelArgs {
  model?: string;
}

export function readModel(rest: string): ReadResult<ModelArgs> {
  const model = rest.trim();
  if (!model) return understood({});
  // A letter or digit first, then up to 63 more characters, so 64 at most. Spaces and slashes are
  // refused.
  if (!/^[a-z0-9][\w.:[\]-]{0,63}$/i.test(model))
    return refused("That isn't a model name. Try /model sonnet, /model opus or /model default.");
  // “DEFAULT” becomes “default” so that it can be compared as one fixed word. Other names keep
  // their case.
  return understood({ model: model.toLowerCase() === 'default' ? 'default' : model });
}

export interface AgentTask {
  agent: SlashPerson;
  task: string;
}

export type PlanArgs = AgentTask;
/** `task` names the branch or pull request to review, and may be empty. */
export type ReviewArgs = AgentTask;
/** The task is the fact to remember. */
export type RememberArgs = AgentTask;

interface TaskWords {
  example: string;
  /** Asks for the task when the person has typed none. Without this question it may be empty. */
  missing?: string;
  /**
   * The longest task allowed, in characters.
   */
  most: number;
}

function readTask({ example, missing, most }: TaskWords) {
  return (rest: string, env: SlashEnv): ReadResult<AgentTask> => {
    const read = takeAgent(rest, env, example);
    if (!read.ok) return read;
    const { agent, words } = read.value;
    if (!agent) return refused(`Which agent? ${example}`);
    const task = joined(words);
    if (!task && missing) return refused(`${missing} ${example}`);
    // Puts a comma before the last three digits: 4000 reads “4,000”, while 300 has too few digits
    // and stays as it is.
    if (task.length > most)
      return refused(`Keep it under ${String(most).replace(/(\d)(\d{3})$/, '$1,$2')} characters.`);
    return understood({ agent, task });
  };
}

export const readPlan = readTask({
  example: '/plan @builder add rate limits to the API',
  missing: 'What should it plan?',
  most: 4000,
});

export const readReview = readTask({ example: '/review @builder feature/login', most: 300 });

export const readRemember = readTask({
  example: '/remember @scout Staging deploys happen on Tuesdays',
  missing: 'What should it remember?',
  most: 2000,
});

export interface GrantArgs {
  agent: SlashPerson;
  text: string;
  until?: Date;
}

const GRANT_EXAMPLE = '/grant @ops You may restart staging until Fri';

export function readGrant(rest: string, env: SlashEnv): ReadResult<GrantArgs> {
  const read = takeAgent(rest, env, GRANT_EXAMPLE);
  if (!read.ok) return read;
  const { agent, words } = read.value;
  if (!agent) return refused(`Which agent? ${GRANT_EXAMPLE}`);

  // The first “until” splits the line, and all that follows it has to be a time. “wait until the
  // tests pass” is therefore refused unless the phrase is in quotes.
  const untilAt = words.findIndex((word) => isWord(word, ['until']));
  let until: Date | undefined;
  if (untilAt >= 0) {
    const time = joined(words.slice(untilAt + 1));
    const end = parseWhen(time, env);
    if (!end) return refused(`I couldn't read “${time}” as a time. Try until Fri or until Oct 31.`);
    // A day without a time lasts to its last minute: “until Fri” ends at 23:59, “until 5pm” at
    // 17:00.
    until = momentOf(end, { hours: 23, minutes: 59 });
  }

  const text = joined(untilAt >= 0 ? words.slice(0, untilAt) : words);
  if (!text) return refused(`What may it do? ${GRANT_EXAMPLE}`);
  if (text.length > 500) return refused('Keep it under 500 characters.');
  // An end at this very moment counts as passed. This comes after the checks on the text, so a
  // missing text is asked for first.
  if (until && until <= env.now) return refused("That's already passed.");
  return understood({ agent, text, until });
}
