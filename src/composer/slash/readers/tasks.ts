import { refused, understood } from '../results';
import { whenAtEnd, whenAtStart } from '../times/phrase';
import { momentOf, type ParsedWhen } from '../times/when';
import { MORNING } from '../times/words';
import { isMention, isWord, joined, mentioned, type SlashToken, takeMention, tokenize } from '../tokens';
import type { ReadResult, SlashEnv, SlashPerson } from '../types';

export interface TodoArgs {
  /** At most 500 characters. If it is empty, the thread's first message gives the title. */
  title: string;
  /** Missing when it is for the user. */
  assignee?: SlashPerson;
  /**
   * Keeps hasTime beside the date, which tells a bare day from a set hour.
   */
  due?: ParsedWhen;
}

export function readTodo(rest: string, env: SlashEnv): ReadResult<TodoArgs> {
  const taken = takeMention(tokenize(rest), env);
  if (!taken.ok) return taken;
  const { person, rest: words } = taken.value;
  // One mention has been taken out by now, so one that is left is a second, refused even if it
  // names no one.
  if (words.some(isMention)) return refused('A to-do goes to one person or agent: mention just one.');
  const found = whenAtEnd(words, env, ['by', 'due', 'on', 'at', 'before', 'for']);
  const title = joined(found?.rest ?? words);
  if (title.length > 500) return refused("That's long for a to-do: keep it under 500 characters.");
  // Mentioning yourself is the same as mentioning no one.
  const assignee = person?.id === env.meId ? undefined : person;
  return understood({ title, assignee, due: found?.when });
}

export interface RemindArgs {
  who: 'me' | SlashPerson;
  at: Date;
  what: string;
}

export function readRemind(rest: string, env: SlashEnv): ReadResult<RemindArgs> {
  const [first, ...words] = tokenize(rest);
  if (!first) return refused('Who and when? /remind me tomorrow 9am to send the invoice');
  const who = readWho(first, env);
  if (!who.ok) return who;
  const start = whenAtStart(words, env);
  // A time at the start counts only when a subject follows it. "me tomorrow" fails that, is found
  // again from the end with nothing left over, and gets the question about the subject.
  const found = start && subject(start.rest) ? start : whenAtEnd(words, env, ['at', 'on', 'by', 'in']);
  if (!found) {
    return refused('When? Try tomorrow 9am, Fri, in 2h or Oct 25: /remind me Fri to send the invoice');
  }
  const what = subject(found.rest);
  if (!what) return refused('Remind about what? /remind me tomorrow 9am to send the invoice');
  const at = momentOf(found.when, MORNING);
  if (at <= env.now) return refused('That time has passed. Pick a time ahead.');
  return understood({ who: who.value, at, what });
}

function readWho(token: SlashToken, env: SlashEnv): ReadResult<RemindArgs['who']> {
  if (isWord(token, ['me'])) return understood('me');
  if (!isMention(token)) return refused('Start with me or @someone: /remind me Fri to send the invoice');
  const person = mentioned(token, env);
  return person.ok && person.value.id === env.meId ? understood('me') : person;
}

/** "to send the slides" is about "send the slides". */
function subject(tokens: SlashToken[]): string {
  // Drops the whole run of linking words in front, so "about - lunch at noon" gives "lunch at
  // noon"; later ones stay.
  const first = tokens.findIndex((token) => !isWord(token, ['to', 'that', 'about', '-', '–']));
  return first < 0 ? '' : joined(tokens.slice(first));
}
