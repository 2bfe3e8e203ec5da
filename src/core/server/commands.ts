import { asMessage, listOf, orElse, recordOf, text } from '#/core/records/check';
import type { Poll, PollDraft, PollOption, PollOptionId } from '#/core/records/polls';
import type { Calls } from './calls';

const asPoll = recordOf<Poll>({
  question: text,
  options: listOf(recordOf<PollOption>({ text: orElse(text, '') })),
});

/** The calls that only slash commands and polls make. */
export function commandCalls({ read }: Calls) {
  const poll = (messageId: string) => `/api/polls/${encodeURIComponent(messageId)}`;
  return {
    createPoll: (roomId: string, draft: PollDraft & { parentId: string | null }) =>
      read(asMessage, 'POST', `/api/rooms/${encodeURIComponent(roomId)}/polls`, draft),
    /** All poll answers carry the caller's own choice. */
    poll: (messageId: string) => read(asPoll, 'GET', poll(messageId)),
    /**
     * Where one answer counts, the option is the vote, and null takes it back. Where several do, `selected` says
     * whether this one is picked.
     */
    vote: (messageId: string, option: PollOptionId | null, selected?: boolean) =>
      read(asPoll, 'POST', `${poll(messageId)}/vote`, { option, selected }),
    addPollOption: (messageId: string, answer: string) =>
      read(asPoll, 'POST', `${poll(messageId)}/options`, { text: answer }),
    removePollOption: (messageId: string, optionId: PollOptionId) =>
      read(asPoll, 'DELETE', `${poll(messageId)}/options/${optionId}`),
    closePoll: (messageId: string, reopen = false) =>
      read(asPoll, 'POST', `${poll(messageId)}/close`, { reopen }),
  };
}
