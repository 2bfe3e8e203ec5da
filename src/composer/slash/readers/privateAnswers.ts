/*
 * Reads the catch-up, draft, tldr and translate commands, which may each name an agent. They all
 * start with takeAgent, which gives the agent, if there is one, and the other words, and they pass
 * its refusal on unchanged. The other words are then read as a past time, must be absent, or
 * become the language.
 */
import { refused, understood } from '../results';
import { parseWhen } from '../times/when';
import { isWord, joined, takeAgent } from '../tokens';
import type { ReadResult, SlashEnv, SlashPerson } from '../types';

export interface CatchupArgs {
  agent?: SlashPerson;
  since?: Date;
}

export function readCatchup(rest: string, env: SlashEnv): ReadResult<CatchupArgs> {
  const read = takeAgent(rest, env, 'Name the agent to catch you up, or leave it out.');
  if (!read.ok) return read;
  const { agent, words } = read.value;
  const [first] = words;
  // "since" is optional, so "2h" and "since 2h" are the same. On its own it leaves no time and
  // counts as nothing typed.
  const time = joined(first && isWord(first, ['since']) ? words.slice(1) : words);
  if (!time) return understood({ agent });

  const since = parseWhen(time, { ...env, direction: 'past' })?.at;
  if (!since)
    return refused(
      `I couldn't read “${time}” as a time. Try /catchup since 9am, /catchup 2h or /catchup since Mon.`,
    );
  // The direction only guides the parser, so the result is still compared with the clock. A time
  // equal to now is accepted.
  return since > env.now ? refused("That's in the future.") : understood({ agent, since });
}

export interface DraftArgs {
  agent?: SlashPerson;
}

export type TldrArgs = DraftArgs;

/** For commands that take an agent and nothing else. */
function readAgentOnly(name: 'draft' | 'tldr') {
  const ways = `/${name} or /${name} @scout`;
  return (rest: string, env: SlashEnv): ReadResult<DraftArgs> => {
    const read = takeAgent(rest, env, `/${name}, or /${name} @scout`);
    if (!read.ok) return read;
    const { agent, words } = read.value;
    return words.length > 0 ? refused(`/${name} takes only an agent: ${ways}`) : understood({ agent });
  };
}

export const readDraft = readAgentOnly('draft');
export const readTldr = readAgentOnly('tldr');

export interface TranslateArgs {
  language: string;
  agent?: SlashPerson;
}

export function readTranslate(rest: string, env: SlashEnv): ReadResult<TranslateArgs> {
  const read = takeAgent(rest, env, '/translate french, or /translate french @scout');
  if (!read.ok) return read;
  const { agent, words } = read.value;
  // Repeats are dropped as well, and each word must be followed by a space or the end, so
  // "Indonesian" keeps its "In". "into" alone leaves nothing and gets the question below.
  const language = joined(words).replace(/^(?:(?:into|to|in)(?:\s+|$))+/i, '');
  if (!language) return refused('Into which language? /translate french');
  // Many scripts write their vowels as marks on the letters.
  if (!/^\p{L}[\p{L}\p{M}\s()'-]{0,39}$/u.test(language))
    return refused('Name a language, like french, pt-br or Japanese.');
  return understood({ language, agent });
}
