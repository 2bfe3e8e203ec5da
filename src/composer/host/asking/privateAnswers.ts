/*
 * Asks an agent for a draft, a summary or a translation that only the person sees. Each carrier
 * picks the message and the words, and askPrivately does the rest: it refuses when there is no
 * message, lets askAgent settle whom to ask, sends the request and returns an outcome that waits
 * for the run.
 */
import type { PrivateRequest } from '#/core/records/commands';
import type { MessageRecord } from '#/core/records/messages';
import type { DraftArgs, TldrArgs, TranslateArgs } from '../../slash/readers/privateAnswers';
import type { SlashPerson } from '../../slash/types';
import type { SlashOutcome } from '../../types';
import { askAgent } from '../agentPick';
import { messageMeant } from '../messageMeant';
import { refused } from '../outcomes';
import type { Carrier, CommandPlace } from '../place';

const PICK_WORDS = {
  title: 'Which agent helps you with this?',
  note: "Only you see what it says. Wickloft remembers your pick (it's also your /catchup agent).",
  nobodyHere: 'No agent is in this conversation. Bring one in first.',
  nobody: 'You have no agent to ask. Set one up, or ask someone to share theirs.',
};

/**
 * One's own messages are passed over, since a reply needs somebody else's.
 */
export const carryDraft: Carrier<DraftArgs> = ({ agent }, place) =>
  askPrivately(place, agent, place.latestMessage({ others: true }), {
    request: { kind: 'draft', thread: Boolean(place.threadRootId) },
    nothing: "There's nothing here to reply to yet.",
    doing: 'is drafting your reply…',
    done: 'draft',
    mode: 'insert',
    insertable: false,
  });

export const carryTldr: Carrier<TldrArgs> = ({ agent }, place) =>
  askPrivately(place, agent, messageMeant(place), {
    request: { kind: 'tldr', thread: false },
    nothing: "There's nothing here to sum up yet.",
    doing: 'is summing it up…',
    done: 'summary',
    mode: 'show',
    insertable: false,
  });

export const carryTranslate: Carrier<TranslateArgs> = ({ language, agent }, place) =>
  askPrivately(place, agent, messageMeant(place, { others: true }), {
    request: { kind: 'translate', thread: Boolean(place.threadRootId), language },
    nothing: "There's nothing here to translate yet.",
    doing: `is translating ${place.threadRootId ? 'the thread' : 'it'} into ${language}…`,
    done: `translation (${language})`,
    mode: 'show',
    insertable: true,
  });

/**
 * mode and insertable reach the outcome unchanged, as the rest that askPrivately spreads into it.
 */
interface PrivateAnswer extends Pick<Extract<SlashOutcome, { kind: 'await' }>, 'mode' | 'insertable'> {
  request: Pick<PrivateRequest, 'kind' | 'thread' | 'language'>;
  /** What is said where there is no message to ask about. */
  nothing: string;
  /** These two follow the agent's name. */
  doing: string;
  done: string;
}

async function askPrivately(
  place: CommandPlace,
  named: SlashPerson | undefined,
  message: MessageRecord | undefined,
  { request, nothing, doing, done, ...shown }: PrivateAnswer,
): Promise<SlashOutcome> {
  // Checked before askAgent, so that nobody has to pick an agent when there is nothing to ask
  // about.
  if (!message) return refused(nothing);
  return askAgent(
    place,
    named,
    async (whom) => {
      const { agentId, runId } = await place.commands.ephemeral({
        ...request,
        ...whom,
        roomId: place.roomId,
        messageId: message.id,
      });
      // The name comes from the answer, not from the request, because the request may leave the
      // agent open.
      const name = place.workspace().displayName(agentId);
      // For scout and a draft this gives “scout is drafting your reply…” and then “scout's draft”.
      return { kind: 'await', runId, title: `${name} ${doing}`, done: `${name}'s ${done}`, ...shown };
    },
    PICK_WORDS,
  );
}
