/*
 * Seeds six polls, each as a message whose votes are counted straight afterwards. seedPolls
 * describes each one in a short form with bare handles and option places, and ask turns that form
 * into full member ids, a poll record and a message. The order in ask matters: the poll is built
 * and adjusted first, then inserted, and only then are votes counted, because counting works on
 * the inserted message.
 */
import type { PollDraft } from '#/core/records/polls';
import { countVotes, newPoll } from '../../messages/polls';
import type { Space } from '../../state/space';
import { insert, momentOf } from '../talkScript';

/**
 * Settings of the draft are optional here and get their defaults in ask; the fields below are the
 * ones added or made required.
 */
interface Asked extends Partial<PollDraft> {
  /**
   * Without a prefix: "fish" becomes the message id msg_poll-fish, so it must be unique among the
   * polls.
   */
  id: string;
  /**
   * Used twice, as the poll's question and as the body of the message.
   */
  question: string;
  /**
   * Their order matters, since votes refer to answers by place, starting at 0. Inserting an answer
   * in the middle shifts the meaning of the votes after it.
   */
  options: string[];
  /**
   * A bare handle; ask puts member_ in front, as it does for votes, closedBy and lastBy.
   */
  by: string;
  /** Who picked which answers, by their place. */
  votes: Record<string, number[]>;
  /**
   * When set, the poll is inserted as already closed by this person. It is independent of
   * closesAt, which is a deadline.
   */
  closedBy?: string;
  /** Who added the last answer. */
  lastBy?: string;
}

/** What the team decides, or has decided, by a show of hands. */
export function seedPolls(space: Space): void {
  // Takes negative numbers too, which give a deadline that has already passed.
  const inDays = (days: number) => {
    const day = new Date(space.world.clock.now());
    // Builds 17:00 in local time from calendar parts, so it stays 17:00 across a clock change.
    // Days beyond the end of a month roll over: the 31st of January plus 2 becomes the 2nd of
    // February.
    return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, 17).toISOString();
  };

  // Six votes: place 0 gets three, place 1 one and place 2 two.
  ask(space, 'room_random', [1, '12:20'], {
    id: 'roberto',
    by: 'hugo',
    question: 'What does Roberto listen to while Inês is away?',
    options: ['Jazz, as ordered', 'Slower jazz', 'The harbour radio'],
    votes: { ben: [1], emi: [0], farid: [2], greta: [0], kemi: [0], mira: [2] },
  });
  // The deadline lies two days ahead, so this poll is still open. The votes are listed by handle
  // here even though the poll is anonymous.
  ask(space, 'room_random', [1, '16:05'], {
    id: 'fish',
    by: 'mira',
    question: 'The harbour master of Saltholm asks how the smoked fish was. Be honest.',
    options: ['Wonderful', 'Strong', 'I worked from home that day'],
    anonymous: true,
    closesAt: inDays(2),
    votes: { ben: [0], cleo: [2], farid: [0], greta: [1], hugo: [1], jonas: [1], kemi: [2], luca: [1] },
  });
  // lastBy marks "Friday, with pizza", the answer at place 4, as added by farid, who also votes
  // for it. Several places per person are fine because multiple is set.
  ask(space, 'room_engineering', [1, '11:30'], {
    id: 'night-phone',
    by: 'jonas',
    question: 'Which nights can you take the phone until everybody is on 3.0?',
    options: ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday, with pizza'],
    multiple: true,
    allowAdding: true,
    lastBy: 'farid',
    votes: { ben: [0, 2], emi: [0, 1, 2, 3], farid: [4], hugo: [4, 1], jonas: [2, 3] },
  });
  // Closed by a person and without a deadline, in contrast to the dogs poll, which has a deadline
  // and no closedBy.
  ask(space, 'room_design', [1, '11:15'], {
    id: 'late',
    by: 'ana',
    question: 'A boat is late by one minute. Do we say so?',
    options: ['Yes, a minute is a minute', 'From three minutes on', 'Only if somebody runs'],
    closedBy: 'ana',
    votes: { cleo: [1], emi: [0], hugo: [1], kemi: [1], ana: [1] },
  });
  // inDays(-1) puts the deadline at 17:00 yesterday, after the poll was asked and before now.
  ask(space, 'room_support', [3, '11:10'], {
    id: 'dogs',
    by: 'greta',
    question: 'Which questions should the app answer before anybody writes to us?',
    options: ['Can I take my dog?', 'Why is the boat late?', 'Where is my refund?'],
    multiple: true,
    closesAt: inDays(-1),
    votes: { ana: [1, 2], ben: [2], cleo: [0, 1], kemi: [0], mira: [0, 1] },
  });
  // Neither closed nor given a deadline, so closesAt falls back to null in ask.
  ask(space, 'dm_testers', [2, '11:20'], {
    id: 'last-boat',
    by: 'ana',
    question: 'When do we try 3.0 on the last boat?',
    options: ['Thursday', 'Friday', 'On a night with fog'],
    allowAdding: true,
    votes: { ana: [2], kemi: [2] },
  });
}

function ask(space: Space, roomId: string, at: [workdaysAgo: number, time: string], asked: Asked): void {
  // Takes out what ask handles itself; what remains in settings is the optional part of the draft.
  const { id, by, votes, closedBy, lastBy, question, options, ...settings } = asked;
  // Defaults apply only to undefined, so a setting left out becomes false, or null for the
  // deadline, and newPoll gets every value spelled out.
  const { multiple = false, anonymous = false, allowAdding = false, closesAt = null } = settings;
  const poll = newPoll({ question, options, multiple, anonymous, allowAdding, closesAt });
  // Undefined when there are no options, hence the check on the next line.
  const last = poll.options.at(-1);
  // Changes the option inside the fresh poll, so it has to happen before the poll is inserted or
  // spread into a closed copy.
  if (last && lastBy) last.addedBy = `member_${lastBy}`;
  const createdAt = momentOf(space.world.clock.now(), ...at);
  // The result is kept because countVotes needs the inserted message.
  const message = insert(space, roomId, {
    id: `msg_poll-${id}`,
    createdAt,
    authorMemberId: `member_${by}`,
    body: question,
    poll: closedBy ? { ...poll, closedAt: createdAt, closedBy: `member_${closedBy}` } : poll,
  });
  // Turns { farid: [4] } into the pair member_farid and [4]. The "as const" keeps each pair a
  // tuple; without it the type would be an array of mixed strings and lists, which
  // Object.fromEntries cannot type well.
  const picks = Object.entries(votes).map(([handle, places]) => [`member_${handle}`, places] as const);
  countVotes(space, message, Object.fromEntries(picks));
}
