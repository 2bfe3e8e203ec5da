/*
 * Defines the commands that deal with agents. Each entry is data plus a reader, and `builtin`
 * fills in what it leaves out and turns the usage line into a list of arguments. Nothing is
 * carried out here: a reader only turns the typed rest into arguments, which come back under the
 * command's name. `places` says in which kinds of conversation a command is offered, and
 * `available` looks at the current state to say whether it can be used now.
 */
import {
  readGrant,
  readHandoff,
  readModel,
  readPlan,
  readRemember,
  readReview,
  readStatusOf,
  readStop,
} from '../readers/agents';
import { readEvery } from '../readers/every';
import { readNothing, readText } from '../readers/plain';
import { readCatchup, readDraft, readTldr, readTranslate } from '../readers/privateAnswers';
import type { SlashContext, SlashPlace } from '../types';
import { builtin } from './builtin';

/**
 * Has no annotation, so it keeps the literal type 'agents' and fits the `group` of a command.
 */
const group = 'agents';
/**
 * Leaves out the private chats with an agent. For `catchup`, `handoff` and `draft`.
 */
const amongPeople: readonly SlashPlace[] = ['room', 'dm', 'group'];
/**
 * For the commands that act on the chat with an agent itself, such as `new` and `model`.
 */
const agentChats: readonly SlashPlace[] = ['agent'];
/**
 * Shared by `approve` and `decline`, so both come and go together: with no decision waiting,
 * neither is available.
 */
const whileDeciding = ({ decisions }: SlashContext) => decisions > 0;

/** The runtimes that can't shorten a conversation from here. */
const CANT_COMPACT: ReadonlyMap<string, string> = new Map([
  ['codex', 'Codex'],
  ['acp', 'ACP'],
]);

export const AGENT_COMMANDS = [
  builtin({
    name: 'catchup',
    aliases: ['catch-up'],
    group,
    description: 'An agent sums up what you missed here, privately',
    args: '[@agent] [since]',
    examples: ['/catchup', '/catchup @scout', '/catchup since Mon', '/catchup 2h'],
    places: amongPeople,
    read: readCatchup,
  }),
  builtin({
    name: 'handoff',
    aliases: ['hand-off'],
    group,
    description: 'Hand this thread to an agent as a to-do',
    args: '<@agent> [note]',
    examples: ['/handoff @builder fix the failing health check', '/handoff @scout'],
    places: amongPeople,
    read: readHandoff,
  }),
  builtin({
    name: 'status-of',
    group,
    description: "Ask a teammate's status reporter how their work is going",
    args: '<@person> [project]',
    examples: ['/status-of @maya', '/status-of @maya dm-api'],
    read: readStatusOf,
  }),
  builtin({
    name: 'stop',
    group,
    description: 'Stop an agent working here',
    args: '[@agent]',
    // Offered only while at least one agent is running, as there is nothing to stop otherwise.
    available: ({ running }) => running > 0,
    read: readStop,
  }),
  builtin({
    name: 'approve',
    group,
    description: "Approve what's waiting for you here",
    available: whileDeciding,
    read: readNothing('approve'),
  }),
  builtin({
    name: 'decline',
    group,
    description: "Decline what's waiting for you here",
    args: '[reason]',
    available: whileDeciding,
    read: readText,
  }),
  builtin({
    name: 'new',
    group,
    description: 'Start a new conversation with this agent',
    places: agentChats,
    read: readNothing('new'),
  }),
  builtin({
    name: 'resume',
    group,
    description: 'Go back to an earlier conversation with this agent',
    args: '[words]',
    places: agentChats,
    read: readText,
  }),
  builtin({
    name: 'compact',
    group,
    description: "Shorten this conversation's history so it can keep going",
    places: agentChats,
    // Answers with `true` or with a sentence that tells why not, so a caller has to compare with
    // `true`: the sentence is truthy as well.
    available: ({ chatRuntime }) => {
      // A chat whose runtime isn't known finds no entry and may compact. With "codex" the lookup
      // gives "Codex", which then opens the sentence.
      const runtime = CANT_COMPACT.get(chatRuntime ?? '');
      return runtime
        ? `${runtime} agents can't compact from Wickloft yet. Start a new conversation with /new instead.`
        : true;
    },
    read: readNothing('compact'),
  }),
  builtin({
    name: 'clear',
    group,
    description: 'Start this conversation over (same as /new)',
    places: agentChats,
    read: readNothing('clear'),
  }),
  builtin({
    name: 'model',
    group,
    description: 'Which model this private chat uses',
    args: '[name|default]',
    examples: ['/model', '/model opus', '/model default'],
    places: agentChats,
    // Someone who manages the agent gets `true`, anyone else the reason. The default name stands
    // in only when `chatAgentName` is undefined.
    available: ({ managesChatAgent, chatAgentName = 'this agent' }) =>
      managesChatAgent || `Only people who manage ${chatAgentName} can change its model.`,
    read: readModel,
  }),
  builtin({
    name: 'plan',
    group,
    description: 'An agent proposes a plan for you to approve before it starts',
    args: '<@agent> <task>',
    examples: ['/plan @builder add rate limits to the public API'],
    read: readPlan,
  }),
  builtin({
    name: 'draft',
    group,
    description: 'An agent drafts your reply, into this box',
    args: '[@agent]',
    places: amongPeople,
    read: readDraft,
  }),
  builtin({
    name: 'tldr',
    group,
    description: 'Sum up a long message or file, just for you',
    args: '[@agent]',
    read: readTldr,
  }),
  builtin({
    name: 'translate',
    group,
    description: 'Translate a message or this thread, just for you',
    args: '<language> [@agent]',
    examples: ['/translate french', '/translate japanese @scout'],
    read: readTranslate,
  }),
  builtin({
    name: 'review',
    group,
    description: 'An agent reviews a branch or PR and posts its findings',
    args: '<@agent> [branch|PR]',
    examples: ['/review @builder feature/login', '/review @builder #42', '/review @builder'],
    posts: true,
    read: readReview,
  }),
  builtin({
    name: 'remember',
    group,
    description: "Add a fact to an agent's memory",
    args: '<@agent> <fact>',
    examples: ['/remember @scout Staging deploys happen on Tuesdays'],
    read: readRemember,
  }),
  builtin({
    name: 'grant',
    group,
    description: 'Give an agent a standing permission, until a date',
    args: '<@agent> <permission> [until]',
    examples: ['/grant @ops You may restart staging until Fri'],
    read: readGrant,
  }),
  builtin({
    name: 'every',
    group,
    description: 'Have an agent do something on a schedule',
    args: '<schedule> <@agent> <task>',
    examples: [
      "/every monday 9am @scout sum up last week's PRs",
      '/every weekdays at 8:30 @ops check staging',
      '/every list',
      '/every stop sum up',
    ],
    read: readEvery,
  }),
];
