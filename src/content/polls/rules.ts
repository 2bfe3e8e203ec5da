import {
  MAX_ANSWERS,
  MAX_QUESTION,
  type Poll,
  type PollDraft,
  type PollOption,
  type PollOptionId,
} from '#/core/records/polls';
import { plural } from '#/core/text/format';

/** A poll with what the server may leave out. */
export interface WholePoll extends Poll {
  options: Required<PollOption>[];
  multiple: boolean;
  anonymous: boolean;
  allowAdding: boolean;
  closesAt: string | null;
  voters: number;
}

/** A poll while it is written. The texts stand as they were typed, and empty answers count as rows. */
export interface PollForm extends Omit<PollDraft, 'options' | 'closesAt'> {
  answers: string[];
  closesAt: Date | null;
}

const SOONEST_CLOSING_MS = 60_000;

export function normalizePoll(poll: Poll): WholePoll {
  const options = poll.options.map((option, position) => ({
    ...option,
    id: option.id ?? position,
    votes: option.votes ?? option.voterIds?.length ?? 0,
    voterIds: option.voterIds ?? [],
    addedBy: option.addedBy ?? null,
  }));
  return {
    ...poll,
    options,
    multiple: poll.multiple ?? false,
    anonymous: poll.anonymous ?? false,
    allowAdding: poll.allowAdding ?? false,
    closesAt: poll.closesAt ?? null,
    voters: poll.voters ?? new Set(options.flatMap(({ voterIds }) => voterIds)).size,
  };
}

/**
 * What a member picked. An anonymous poll names no voters, so what the server last told this member counts.
 * Null: not known yet, which is not the same as no vote.
 */
export function mineOf(
  { anonymous, options }: WholePoll,
  memberId: string,
  remembered: readonly PollOptionId[] | undefined,
): readonly PollOptionId[] | null {
  if (anonymous) return remembered ?? null;
  return options.filter(({ voterIds }) => voterIds.includes(memberId)).map(({ id }) => id);
}

/** From 0 to 1. Where people pick several answers, all shares together can be more than 1. */
export function shareOf(poll: WholePoll, votes: number): number {
  const whole = poll.multiple ? poll.voters : votesIn(poll);
  return whole > 0 ? Math.min(1, votes / whole) : 0;
}

function votesIn({ options }: WholePoll): number {
  return options.reduce((sum, { votes }) => sum + votes, 0);
}

export function footerOf(
  poll: WholePoll,
  mine: readonly PollOptionId[] | null,
  closed: boolean,
  closer: string | null,
): string {
  const { multiple, voters, closedBy } = poll;
  const head = multiple ? `${plural(voters, 'person', 'people')} voted` : plural(votesIn(poll), 'vote');
  return `${head} · ${tail()}`;

  function tail(): string {
    if (closed) return closedBy && closer ? `closed by ${closer}` : 'closed on time';
    if (!mine?.length) return multiple ? 'pick any' : 'pick one';
    return multiple ? 'tap an answer again to unpick it' : 'tap your answer again to take your vote back';
  }
}

/** The answers that count: no empty ones, and none that repeats another, whether in capitals or not. */
export function answersOf({ answers }: Pick<PollForm, 'answers'>): string[] {
  const repeated = duplicateRows(answers);
  return answers.map((answer) => answer.trim()).filter((answer, row) => answer && !repeated.has(row));
}

/** The positions of the texts that repeat one above them. */
export function duplicateRows(texts: readonly string[]): Set<number> {
  const words = texts.map((text) => text.trim().toLowerCase());
  return new Set(words.flatMap((word, row) => (word && words.indexOf(word) < row ? [row] : [])));
}

/** Why a poll can't be posted yet, or null. */
export function draftProblem(form: PollForm, now = Date.now()): string | null {
  const question = form.question.trim();
  if (!question) return 'Write the question.';
  if (question.length > MAX_QUESTION) return `The question is over ${MAX_QUESTION} characters.`;
  if (duplicateRows(form.answers).size > 0) return 'Two answers are the same.';
  const { length } = answersOf(form);
  if (length < 2) return 'Add at least two answers.';
  if (length > MAX_ANSWERS) return `A poll has up to ${MAX_ANSWERS} answers.`;
  if (form.closesAt && form.closesAt.getTime() < now + SOONEST_CLOSING_MS) {
    return 'Pick a closing time at least a minute away.';
  }
  return null;
}

export function draftOf({ question, answers, closesAt, ...settings }: PollForm): PollDraft {
  return {
    ...settings,
    question: question.trim(),
    options: answers.map((answer) => answer.trim()).filter(Boolean),
    closesAt: closesAt?.toISOString() ?? null,
  };
}

/** The poll as it would look, with two rows even while nothing is written. */
export function previewPoll(form: PollForm): WholePoll {
  const { options, ...draft } = draftOf(form);
  return normalizePoll({ ...draft, options: (options.length > 0 ? options : ['', '']).map(asOption) });
}

const asOption = (text: string) => ({ text });

/** The list with one item at another place. */
export function moved<T>(list: readonly T[], from: number, to: number): readonly T[] {
  const item = list[from];
  if (from === to || item === undefined) return list;
  const others = list.filter((_, index) => index !== from);
  const place = Math.max(0, Math.min(to, others.length));
  return [...others.slice(0, place), item, ...others.slice(place)];
}
