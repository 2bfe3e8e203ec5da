/*
 * Turns the words after /every into a request to list schedules, stop one or create one. For a new
 * schedule the first mention divides the line: the tokens before it are read as the recurrence and
 * those after it become the task. Checks run in order and the first that fails gives the refusal,
 * so a bad agent is reported before a bad schedule.
 */
import { refused, understood } from '../results';
import { type ParsedRecurrence, parseRecurrence } from '../times/recurrence';
import { isMention, joined, mentioned, tokenize } from '../tokens';
import type { ReadResult, SlashEnv, SlashPerson } from '../types';

export type EveryArgs =
  | { kind: 'list' }
  | { kind: 'stop'; which: string }
  | ({ kind: 'create'; agent: SlashPerson; task: string } & ParsedRecurrence);

const EXAMPLE = "/every monday 9am @scout sum up last week's PRs";

export function readEvery(rest: string, env: SlashEnv): ReadResult<EveryArgs> {
  const line = rest.trim();
  if (!line || line.toLowerCase() === 'list') return understood({ kind: 'list' });
  // A bare "stop" has nothing to capture, so it falls through and ends at the question about the
  // agent.
  const which = /^(?:stop|cancel|end)\s+(.+)$/is.exec(line)?.[1];
  if (which) return understood({ kind: 'stop', which });

  const tokens = tokenize(line);
  const at = tokens.findIndex(isMention);
  // With no mention, findIndex gives -1 and tokens[-1] is undefined, so the check below covers
  // that case too.
  const mention = tokens[at];
  if (!mention) return refused(`Which agent? ${EXAMPLE}`);
  const named = mentioned(mention, env);
  if (!named.ok) return named;
  const agent = named.value;
  if (agent.kind !== 'agent')
    return refused(`@${agent.handle} isn't an agent. /every runs an agent on a schedule.`);

  const schedule = joined(tokens.slice(0, at));
  const times = parseRecurrence(schedule, env.now);
  if (!times)
    return refused(
      `I couldn't read “${schedule || '…'}” as a schedule. Try day, weekdays, monday 9am, mon, wed, fri at 8:30, or month.`,
    );
  const task = joined(tokens.slice(at + 1));
  if (!task) return refused(`What should it do each time? ${EXAMPLE}`);
  if (task.length > 500) return refused('Keep the task under 500 characters.');
  return understood({ kind: 'create', agent, task, ...times });
}
