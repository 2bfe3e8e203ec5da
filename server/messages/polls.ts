/*
 * Runs polls that live in messages. The message carries the question, the answers and their
 * counts, while who picked what is kept apart for each space, under the message's id. Routes
 * change one or the other and end in tell, which counts anew from those votes and sends the result
 * around. A poll needs its entry among the votes before it can be read or voted in; asking for one
 * and seeding one both make it.
 */
import type { MessageRecord } from '#/core/records/messages';
import {
  MAX_ANSWER,
  MAX_ANSWERS,
  MAX_QUESTION,
  MAX_WITH_ADDED,
  type Poll,
  type PollDraft,
} from '#/core/records/polls';
import { writable } from '../conversations/conversations';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { changed, post, threadIn } from './posting';
import { readableMessage } from './routes';

/** Who picked what: also in anonymous polls, whose messages don't tell it. */
type Votes = Map<string, string[]>;

const pollsIn = perSpace((space) => {
  const polls = new Map<string, Votes>();
  // Drops the votes of messages that are gone and writes closedAt on polls whose time is over.
  // Deleting from a Map while going through its keys is allowed and skips none of the others.
  space.world.regularly(() => {
    for (const id of polls.keys()) {
      const message = space.messages.get(id);
      if (!message) polls.delete(id);
      else if (message.poll && !message.poll.closedAt && isOver(space, message.poll)) {
        message.poll = { ...message.poll, closedAt: space.now() };
        changed(space, message);
      }
    }
  });
  return polls;
});

export function pollRoutes(routes: Router): void {
  routes.member('POST /api/rooms/:roomId/polls', ({ space, me, params, fields }) => {
    const conversation = writable(space, params.roomId, me);
    const parentId = threadIn(space, conversation, fields.optionalText('parentId'));
    const question = fields.text('question', 'Write the question.');
    if (question.length > MAX_QUESTION) throw badRequest(`The question is over ${MAX_QUESTION} characters.`);
    const options: string[] = [];
    // Each answer is checked against those taken before it, so "Yes" and " yes " collide. Anything
    // but a list counts as no answers and fails the check for two.
    for (const text of Array.isArray(fields.values.options) ? fields.values.options : []) {
      options.push(newAnswer(String(text), options));
    }
    if (options.length < 2) throw badRequest('Add at least two answers.');
    if (options.length > MAX_ANSWERS) throw badRequest(`A poll has up to ${MAX_ANSWERS} answers.`);
    const closesAt = fields.time('closesAt');
    // The present moment is refused too, since isOver would count it as over.
    if (closesAt && closesAt <= space.now()) throw badRequest('Pick a closing time that is still ahead.');
    const poll = newPoll({
      question,
      options,
      multiple: fields.flag('multiple'),
      anonymous: fields.flag('anonymous'),
      allowAdding: fields.flag('allowAdding'),
      closesAt,
    });
    const message = post(space, conversation, { body: question, parentId, authorMemberId: me.id, poll });
    // votesOf refuses a poll without an entry, so even one that nobody voted in needs its empty
    // map.
    pollsIn(space).set(message.id, new Map());
    return message;
  });

  routes.member('GET /api/polls/:messageId', (call) => {
    const { message, poll } = pollOf(call);
    return { ...poll, mine: votesOf(call.space, message).get(call.me.id) ?? [] };
  });

  routes.member('POST /api/polls/:messageId/vote', (call) => {
    const { message, poll } = openPoll(call);
    const votes = votesOf(call.space, message);
    const option = call.fields.optionalText('option');
    if (option !== null && !poll.options.some(({ id }) => id === option)) {
      throw conflict('That answer was taken out.');
    }
    // In a poll with one choice nothing is carried over, so a new pick replaces the old one. With
    // several, a member who has a and b and sends a with selected off keeps b. No option at all
    // clears the whole choice, and a missing selected means picked.
    const before = poll.multiple && option !== null ? (votes.get(call.me.id) ?? []) : [];
    const others = before.filter((id) => id !== option);
    const picked = !call.fields.has('selected') || call.fields.flag('selected');
    votes.set(call.me.id, option !== null && picked ? [...others, option] : others);
    return tell(call, message, poll);
  });

  routes.member('POST /api/polls/:messageId/options', (call) => {
    const { message, poll } = openPoll(call);
    if (!poll.allowAdding) throw forbidden('This poll takes no more answers.');
    if (poll.options.length >= MAX_WITH_ADDED)
      throw conflict(`A poll has up to ${MAX_WITH_ADDED} answers in all.`);
    const texts = poll.options.map(({ text }) => text);
    const text = newAnswer(call.fields.text('text', 'Write the answer.'), texts);
    const added = { id: newId('answer'), text, addedBy: call.me.id };
    return tell(call, message, { ...poll, options: [...poll.options, added] });
  });

  routes.member('DELETE /api/polls/:messageId/options/:optionId', (call) => {
    const { message, poll } = openPoll(call);
    refuseOthers(call, message);
    const option = found(
      poll.options.find(({ id }) => id === call.params.optionId),
      'That answer was taken out already.',
    );
    // The count is that of the last tell, which follows each vote. As only answers without votes
    // go, no member's choice is left naming one that is gone.
    if (option.votes) throw conflict('Somebody voted for that answer meanwhile.');
    if (poll.options.length <= 2) throw conflict('A poll keeps at least two answers.');
    return tell(call, message, { ...poll, options: poll.options.filter((one) => one !== option) });
  });

  routes.member('POST /api/polls/:messageId/close', (call) => {
    // Not openPoll, which would refuse the closed poll that is to be opened again.
    const { message, poll } = pollOf(call);
    refuseOthers(call, message);
    const { space, me, fields } = call;
    if (!fields.flag('reopen')) {
      return tell(call, message, { ...poll, closedAt: space.now(), closedBy: me.id });
    }
    // At a time that is over it would close again at once.
    const closesAt = isOver(space, poll) ? null : poll.closesAt;
    return tell(call, message, { ...poll, closedAt: null, closedBy: null, closesAt });
  });
}

export function newPoll({ options, ...draft }: PollDraft): Poll {
  // Each is told from the others of its own poll, also by a demo that begins anew.
  return { ...draft, options: options.map((text, i) => ({ id: `answer_${i + 1}`, text })), voters: 0 };
}

/** Writes down who picked which answers, each by its place, as the seed does. */
export function countVotes(space: Space, message: MessageRecord, picks: Record<string, number[]>): void {
  const poll = found(message.poll, 'That is no poll.');
  // Places start at 0 and ids at 1: the picks [0, 2] become answer_1 and answer_3.
  const votes = Object.entries(picks).map(
    ([memberId, places]) => [memberId, places.map((place) => String(poll.options[place]?.id))] as const,
  );
  pollsIn(space).set(message.id, new Map(votes));
  message.poll = counted(poll, votesOf(space, message));
}

/**
 * Returns the map itself, so a vote set on it is kept.
 */
function votesOf(space: Space, { id }: MessageRecord): Votes {
  return found(pollsIn(space).get(id), 'That poll was deleted.');
}

function pollOf(call: MemberCall<'messageId'>): { message: MessageRecord; poll: Poll } {
  const { message } = readableMessage(call, call.params.messageId);
  return { message, poll: found(message.poll, 'That poll was deleted.') };
}

/**
 * For acts that need a running poll. The time is checked beside closedAt, because a poll can be
 * over before the regular pass has written that down.
 */
function openPoll(call: MemberCall<'messageId'>) {
  const { message, poll } = pollOf(call);
  writable(call.space, message.roomId, call.me);
  if (poll.closedAt || isOver(call.space, poll)) throw conflict('This poll is closed.');
  return { message, poll };
}

/**
 * A poll without a closing time is never over by itself.
 */
function isOver(space: Space, { closesAt }: Poll): boolean {
  return Boolean(closesAt && closesAt <= space.now());
}

function refuseOthers({ me }: MemberCall, message: MessageRecord): void {
  if (message.authorMemberId !== me.id) throw forbidden('Only who asked can do that.');
}

/**
 * Trims before it measures and compares, and ignores case when it looks for the same answer. The
 * text comes back trimmed but with its own capitals.
 */
function newAnswer(text: string, others: string[]): string {
  const answer = text.trim();
  if (!answer) throw badRequest('Write the answer.');
  if (answer.length > MAX_ANSWER) throw badRequest(`An answer has up to ${MAX_ANSWER} characters.`);
  if (others.some((other) => other.toLowerCase() === answer.toLowerCase())) {
    throw conflict('That answer is there already.');
  }
  return answer;
}

/** Counts the votes anew, tells everybody, and answers the caller with their own choice. */
function tell({ space, me }: MemberCall, message: MessageRecord, poll: Poll): Poll {
  const votes = votesOf(space, message);
  // The new counts must be in the message before it is sent around. The caller's own choice is
  // added only to the answer, so the others don't get it.
  message.poll = counted(poll, votes);
  changed(space, message);
  return { ...message.poll, mine: votes.get(me.id) ?? [] };
}

/**
 * Starts from the votes each time and never from earlier counts. If m1 picked a and b, m2 picked a
 * and m3 took everything back, a has 2 votes, b has 1 and there are 2 voters.
 */
function counted(poll: Poll, votes: Votes): Poll {
  const options = poll.options.map((option) => {
    const voterIds = [...votes].flatMap(([memberId, picked]) =>
      picked.includes(String(option.id)) ? [memberId] : [],
    );
    // An anonymous poll still gets its numbers, but the ids are left out here, before the poll
    // reaches the message that everyone is sent.
    return { ...option, votes: voterIds.length, voterIds: poll.anonymous ? [] : voterIds };
  });
  const voters = [...votes.values()].filter(({ length }) => length > 0).length;
  return { ...poll, options, voters };
}
