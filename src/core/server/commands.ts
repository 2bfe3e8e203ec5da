/*
 * Turns slash commands and polls into server calls, each a fixed method and path with the caller's
 * fields as its body. The helpers of Calls decide what counts as an answer: some calls only need
 * to succeed, others need an id, certain promised fields, or one of the record checks built first.
 * Those checks fill in what may be absent and insist on what callers can't do without. No state is
 * kept between calls, so ids from one answer, such as a run, a chat or a period, are passed back
 * in by the caller.
 */
import type { OwnerGrant } from '#/core/records/agents';
import { asMessage, type Check, listOf, orElse, recordOf, text, withId } from '#/core/records/check';
import type {
  CatchupAnswer,
  CatchupRequest,
  ChatModel,
  CommandCatalog,
  CustomCommand,
  ExportedFile,
  PrivateRequest,
  RelayAnswer,
  RelayCommand,
  SkillCommand,
  StatusReporter,
} from '#/core/records/commands';
import type { Poll, PollDraft, PollOption, PollOptionId } from '#/core/records/polls';
import type { Calls } from './calls';

export type CommandCalls = ReturnType<typeof commandCalls>;

/** Where a command posts: in a conversation, or in one of its threads. */
interface Place {
  roomId: string;
  /**
   * Null posts in the conversation itself.
   */
  parentId: string | null;
}

/**
 * For fields that may be missing without making the whole answer useless: they become an empty
 * string, or with the next one an empty list.
 */
const words = orElse(text, '');
const texts = orElse(listOf(text), []);

/**
 * Each of the three kinds falls back to an empty list by itself, so a server that knows nothing of
 * relays still gives its skills and custom commands.
 */
const asCatalog = recordOf<CommandCatalog>({
  skills: orElse(listOf(recordOf<SkillCommand>({ name: text, description: words, agentIds: texts })), []),
  custom: orElse(
    listOf(recordOf<CustomCommand>({ id: text, name: text, description: words, agentId: words })),
    [],
  ),
  relays: orElse(
    listOf(recordOf<RelayCommand>({ id: text, name: text, description: words, roomIds: texts })),
    [],
  ),
});
const asCaughtUp = recordOf<CatchupAnswer>({ covers: words });
/**
 * Tells two kinds of answer apart by whether `caughtUp` is there at all, whatever its value. One
 * without it must name an agent and a chat, or the check yields undefined and `read` throws. The
 * chat check is defined further down, which works because this function first runs when an answer
 * arrives.
 */
const asCatchup: Check<CatchupAnswer> = (value) => {
  const answer = asCaughtUp(value);
  return answer && 'caughtUp' in answer ? answer : asCatchupChat(value);
};
const asCatchupChat = recordOf<Extract<CatchupAnswer, { chatId: string }>>({
  covers: words,
  agentId: text,
  chatId: text,
});
/**
 * An answer that names no model reads as null, the same value that setChatModel sends for the
 * agent's own.
 */
const asChatModel = recordOf<ChatModel>({ model: orElse(text, null) });
const asAway = recordOf<{ period: { id: string } | null }>({ period: orElse(withId, null) });
const asStandIn = recordOf<{ agentId: string }>({ agentId: text });
/**
 * A poll needs its question and its list of options, while an option without a text is kept with
 * an empty one.
 */
const asPoll = recordOf<Poll>({
  question: text,
  options: listOf(recordOf<PollOption>({ text: words })),
});

/** The calls that only slash commands and polls make. */
export function commandCalls({ send, read, list, record, answer }: Calls) {
  // Ids are encoded so that each stays a single part of the path: "a/b" becomes "a%2Fb". What the
  // next three take as `rest` goes in unchanged, so a caller that puts another id there has to
  // encode it first, as removeGrant does.
  const poll = (messageId: string) => `/api/polls/${encodeURIComponent(messageId)}`;
  const room = (roomId: string, rest: string) => `/api/rooms/${encodeURIComponent(roomId)}/${rest}`;
  const agent = (agentId: string, rest: string) => `/api/agents/${encodeURIComponent(agentId)}/${rest}`;
  const chat = (chatId: string, rest: string) => `/api/agent-chats/${encodeURIComponent(chatId)}/${rest}`;

  return {
    /** The commands that the workspace adds to the built-in ones. */
    catalog: () => read(asCatalog, 'GET', '/api/commands'),

    catchup: (request: CatchupRequest) => read(asCatchup, 'POST', '/api/commands/catchup', request),
    /** The run's private result is the answer. Fails with 409 as a catch-up does. */
    ephemeral: (request: PrivateRequest) =>
      answer<{ agentId: string; runId: string }>(
        ['agentId', 'runId'],
        'POST',
        '/api/commands/ephemeral',
        request,
      ),
    skill: (fields: Place & { skill: string; agentId: string; text: string }) =>
      send('POST', '/api/commands/skill', fields),
    custom: (commandId: string, fields: Place & { text: string }) =>
      send('POST', `/api/commands/custom/${encodeURIComponent(commandId)}`, fields),
    // Unlike the skill and custom commands, which only have to succeed, this one must be answered
    // with a message.
    review: (fields: Place & { agentId: string; target: string }) =>
      read(asMessage, 'POST', '/api/commands/review', fields),
    /** Not every relay answers something. */
    relayCommand: (commandId: string, fields: { roomId: string; threadId: string | null; text: string }) =>
      answer<Partial<RelayAnswer>>(
        [],
        'POST',
        `/api/relay-commands/${encodeURIComponent(commandId)}/run`,
        fields,
      ),

    // Because fields are promised, an empty answer fails here, whereas relayCommand promises none
    // and accepts it.
    exportLink: (roomId: string, fields: { threadRootId: string | null; since: string | null }) =>
      answer<ExportedFile>(['filename', 'url', 'messages'], 'POST', room(roomId, 'export'), fields),

    grants: (agentId: string) => list<OwnerGrant>('GET', agent(agentId, 'grants')),
    // The grant's wording travels as `text`.
    addGrant: (agentId: string, grant: string, expiresAt: string | null) =>
      record<OwnerGrant>('POST', agent(agentId, 'grants'), { text: grant, expiresAt }),
    removeGrant: (agentId: string, grantId: string) =>
      send('DELETE', agent(agentId, `grants/${encodeURIComponent(grantId)}`)),

    // Compacting only has to succeed; the answer isn't looked at further.
    compact: (chatId: string) => send('POST', chat(chatId, 'compact'), {}),
    chatModel: (chatId: string) => read(asChatModel, 'GET', chat(chatId, 'model')),
    /** Null stands for the agent's own model. */
    setChatModel: (chatId: string, model: string | null) =>
      read(asChatModel, 'PUT', chat(chatId, 'model'), { model }),

    /**
     * Opens a period in which the person's stand-in answers, where they have one. Servers without such periods
     * fail with 404.
     */
    away: (until: string, note: string) => read(asAway, 'POST', '/api/away', { until, note }),
    /** Null when the person has none. */
    myStandIn: () =>
      read((value) => (value === null ? null : asStandIn(value)), 'GET', '/api/stand-ins/mine'),
    endStandInPeriod: (agentId: string, periodId: string) =>
      send(
        'POST',
        `/api/stand-ins/${encodeURIComponent(agentId)}/periods/${encodeURIComponent(periodId)}/end`,
        {},
      ),
    statusReporters: () =>
      read(listOf(recordOf<StatusReporter>({ agentId: text })), 'GET', '/api/status-reporters'),

    // Answers the message that holds the poll, not the poll. The other poll calls are addressed by
    // a message's id. The room goes into the path, the thread into the body with the draft.
    createPoll: (roomId: string, draft: PollDraft & { parentId: string | null }) =>
      read(asMessage, 'POST', room(roomId, 'polls'), draft),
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
    // Closing and reopening share one address: closePoll(id) sends `reopen` as false,
    // closePoll(id, true) opens the poll again.
    closePoll: (messageId: string, reopen = false) =>
      read(asPoll, 'POST', `${poll(messageId)}/close`, { reopen }),
  };
}
