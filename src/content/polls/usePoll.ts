/*
 * Turns the poll in a message into what the person sees and can do. The poll shown is the one in
 * the message or the newer one a call returned, and the picks come from its voters or, in an
 * anonymous poll, from the remembered votes. Each action goes through `run`, which makes the call,
 * remembers the picks and keeps the returned poll.
 */
import { useSyncExternalStore } from 'react';
import { useLoaded } from '#/core/loaded';
import type { MessageRecord } from '#/core/records/messages';
import type { Poll } from '#/core/records/polls';
import { commandCalls } from '#/core/server/commands';
import { useHasCome } from '#/core/today';
import { useCalls } from '#/core/workspace/calls';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { heldOf, useHeld, useOnePress } from '../blocks/held';
import { nextTurn, onOwnVotes, ownVote, rememberVote } from './ownVotes';
import type { PollActions, PollWork } from './pollView';
import { mineOf, normalizePoll } from './rules';

/** `poll` is what the server answered to a call, `to` the poll in the message when the call was made. */
interface Answered {
  to: Poll;
  poll: Poll;
}

/** A message's poll as the person sees it, and what they can do in it. */
export function usePoll(message: MessageRecord, sent: Poll) {
  const calls = commandCalls(useCalls());
  const toast = useToast();
  const { meId, server } = useWorkspaceValue(({ me, account }) => ({ meId: me.id, server: account.server }));
  // Names the server and the member too, so that two accounts don't share what is remembered for a
  // message.
  const key = `${server}|${meId}|${message.id}`;

  // The row may go and come back while a call is on its way.
  const held = heldOf(message);
  const [answered, setAnswered] = useHeld<Answered | null>(held, 'poll answered', null);
  const [typed, setTyped] = useHeld<string | null>(held, 'poll answer', null);
  const { busy, run: press } = useOnePress<PollWork>(held, 'poll busy');

  // A call's answer counts only while the message holds the same poll object as when the call was
  // made. Once a newer one arrives, `sent` is another object and takes over, with nothing to
  // clear.
  const poll = normalizePoll(answered?.to === sent ? answered.poll : sent);
  const closed = useHasCome(poll.closesAt) || Boolean(poll.closedAt);
  const remembered = useSyncExternalStore(onOwnVotes, () => ownVote(key));
  const mine = mineOf(poll, meId, remembered);

  useLoaded(poll.anonymous ? { key, votes: poll.options.map(({ votes }) => votes) } : null, async () => {
    // Taken before the await, so the turn stands for when the call was made, not for when its
    // answer came.
    const turn = nextTurn();
    rememberVote(key, (await calls.poll(message.id)).mine, turn);
  });

  const run = (work: PollWork, call: () => Promise<Poll>) =>
    press(work, async () => {
      // A failure goes to the toast; with no answer, the poll and the picks stay as they were and
      // the result is false.
      const answer = await call().catch(toast.fail);
      if (answer) {
        rememberVote(key, answer.mine);
        setAnswered(() => ({ to: sent, poll: answer }));
      }
      return Boolean(answer);
    });

  const actions: PollActions = {
    // Where several answers are allowed, a press switches that one on or off. Otherwise it
    // replaces the vote, and pressing the chosen answer sends null to take it back. Picks that
    // aren't known yet count as not chosen.
    vote(answer) {
      const chosen = mine?.includes(answer) ?? false;
      run({ answer }, () =>
        poll.multiple
          ? calls.vote(message.id, answer, !chosen)
          : calls.vote(message.id, chosen ? null : answer),
      );
    },
    remove: (answer) => void run({ answer }, () => calls.removePollOption(message.id, answer)),
    close: () => void run('close', () => calls.closePoll(message.id, closed)),
    adding: {
      typed,
      onType: setTyped,
      onAdd: async (text) => Boolean(await run('add', () => calls.addPollOption(message.id, text))),
    },
  };

  return { poll, mine, closed, busy, actions };
}
