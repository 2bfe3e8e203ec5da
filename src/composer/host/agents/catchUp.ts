/*
 * Has an agent catch the person up on a conversation or a thread. What was missed is worked out
 * once, before `askAgent` settles who answers, so a second request after a pick covers the same
 * stretch as the first.
 */
import { readPosition } from '#/core/workspace/messages';
import type { CatchupArgs } from '../../slash/readers/privateAnswers';
import { askAgent } from '../agentPick';
import type { Carrier } from '../place';

const PICK_WORDS = {
  title: 'Which agent catches you up?',
  note: 'It answers in your private chat with it. Wickloft remembers your pick.',
  nobodyHere: 'No agent is in this conversation to catch you up. Bring one in first.',
  nobody: 'You have no agent to catch you up. Set one up, or ask someone to share theirs.',
};

export const carryCatchup: Carrier<CatchupArgs> = ({ agent, since }, place) => {
  const { roomId, threadRootId } = place;
  // Opening the conversation has marked it as read: what was new before that is what was missed.
  const lastRead = threadRootId ? null : (readPosition(place.workspace(), roomId) ?? null);
  // A typed time goes before the read position. In a thread without a typed time, null is sent.
  const missed = { roomId, threadRootId, since: since?.toISOString() ?? lastRead };
  return askAgent(
    place,
    agent,
    async (whom) => {
      const answer = await place.commands.catchup({ ...missed, ...whom });
      // This answer needs no chat, so it is dealt with before `agentId` and `chatId` are read.
      if ('caughtUp' in answer) return place.done(`Nothing new in ${answer.covers}. You're caught up.`);
      const name = place.workspace().displayName(answer.agentId);
      return place.done(
        `${name} is catching you up on ${answer.covers}, in your private chat.`,
        place.openChat(answer.chatId),
      );
    },
    PICK_WORDS,
  );
};
