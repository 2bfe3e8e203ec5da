import { refused, understood } from './results';
import type { ReadResult, SlashEnv, SlashPerson } from './types';

/** A word of a typed line, or a phrase in double quotes. */
export interface SlashToken {
  text: string;
  quoted: boolean;
}

const TOKEN = /"([^"]*)"?|“([^”]*)”?|\S+/g;
const MENTION = /^@([a-z0-9_-]+)[.,;:!?]*$/i;

/** Quote marks count only where a word begins. A phrase that nobody closed runs to the end of the line. */
export function tokenize(text: string): SlashToken[] {
  return Array.from(text.matchAll(TOKEN), ([word, straight, curly]) => {
    const phrase = straight ?? curly;
    return phrase === undefined ? { text: word, quoted: false } : { text: phrase.trim(), quoted: true };
  });
}

/** The words as one text. */
export function joined(tokens: readonly SlashToken[]): string {
  return tokens
    .map(({ text }) => text)
    .join(' ')
    .trim();
}

/** True for "@maya" and "@maya,", whether or not anybody is called that. */
export function isMention({ text, quoted }: SlashToken): boolean {
  return !quoted && MENTION.test(text);
}

/** True for this word outside quotes, in any letter case. */
export function isWord({ text, quoted }: SlashToken, words: readonly string[]): boolean {
  return !quoted && words.includes(text.toLowerCase());
}

/** Whom a mention names. */
export function mentioned({ text }: SlashToken, { members }: SlashEnv): ReadResult<SlashPerson> {
  const handle = MENTION.exec(text)?.[1]?.toLowerCase();
  const person = members.find((member) => member.handle.toLowerCase() === handle);
  return person ? understood(person) : refused(`No one here is called ${text.replace(/[.,;:!?]+$/, '')}.`);
}

/** The person of the first mention, and the other words. */
export function takeMention(
  tokens: readonly SlashToken[],
  env: SlashEnv,
): ReadResult<{ person?: SlashPerson; rest: SlashToken[] }> {
  const mention = tokens.find(isMention);
  if (!mention) return understood({ rest: [...tokens] });
  const read = mentioned(mention, env);
  return read.ok
    ? understood({ person: read.value, rest: tokens.filter((token) => token !== mention) })
    : read;
}

/** The agent that a line names, and its other words. `advice` follows when it names a person instead. */
export function takeAgent(
  rest: string,
  env: SlashEnv,
  advice: string,
): ReadResult<{ agent?: SlashPerson; words: SlashToken[] }> {
  const read = takeMention(tokenize(rest), env);
  if (!read.ok) return read;
  const { person, rest: words } = read.value;
  if (person && person.kind !== 'agent') return refused(`@${person.handle} isn't an agent. ${advice}`);
  return understood({ agent: person, words });
}
