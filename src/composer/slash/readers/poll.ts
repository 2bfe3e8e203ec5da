import { refused, understood } from '../results';
import { joined, tokenize } from '../tokens';
import type { ReadResult } from '../types';

/** Both may be empty: the person fills them in on the poll's sheet. */
export interface PollArgs {
  question: string;
  options: string[];
}

export function readPoll(rest: string): ReadResult<PollArgs> {
  const { question, options: typed } = splitPoll(rest);
  if (question.length > 300) return refused('Keep the question under 300 characters.');
  const plain = typed.map((option) => option.toLowerCase());
  const options = typed.filter((_, index) => plain.indexOf(plain[index] ?? '') === index);
  if (options.length > 10) return refused('A poll starts with up to 10 answers.');
  if (options.some((option) => option.length > 100)) {
    return refused('Keep each answer under 100 characters.');
  }
  return understood({ question, options });
}

/**
 * Quotes mark the question and the answers. Without them, the question ends at its "?", and commas or "|"
 * separate the answers.
 */
function splitPoll(rest: string): PollArgs {
  const tokens = tokenize(rest);
  const [quoted, ...more] = tokens.flatMap((token) => (token.quoted && token.text ? [token.text] : []));
  if (quoted && more.length) return { question: quoted, options: more };
  if (quoted) {
    const answers = joined(tokens.filter((token) => !token.quoted));
    return { question: quoted, options: split(answers, /[|,]/.test(answers) ? /[|,]/ : /\s/) };
  }
  const end = rest.indexOf('?') + 1 || rest.length;
  return { question: rest.slice(0, end).trim(), options: split(rest.slice(end), /[|,]/) };
}

function split(text: string, mark: RegExp): string[] {
  return text
    .split(mark)
    .map((part) => part.trim())
    .filter(Boolean);
}
