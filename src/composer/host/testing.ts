/*
 * Opens a place for testing carriers, with a real workspace and real calls over a stubbed `fetch`.
 * `type` takes a line through reading and execution, and `press` follows up on the last toast. The
 * stub looks answers up in `known` and logs requests in `calls`, while the toast stub fills `said`
 * and `button`. Opening the workspace uses the same stub, so the log is emptied before a test gets
 * it.
 */
import { changeMe } from '#/account/changeMe';
import type { CommandCatalog } from '#/core/records/commands';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { createApi } from '#/core/server/api';
import { callsTo } from '#/core/server/calls';
import { commandCalls } from '#/core/server/commands';
import { feedCalls } from '#/core/server/feeds';
import { githubCalls } from '#/core/server/github';
import { agent, message, person, room, workspace } from '#/core/workspace/fixtures';
import { openWorkspace } from '#/core/workspace/workspace';
import { createTodoStore } from '#/work/todoStore';
import { readCommand } from '../slash/commands';
import type { SlashOutcome } from '../types';
import { commandsOf } from './catalog';
import { contextOf, environmentOf } from './context';
import { execute } from './execute';
import { createPlace } from './place';

/** What the server says to a call: JSON, or a status with a reason. */
type Answer = object | null | { refused: number; error: string };

interface Setting {
  conversation?: ConversationRecord;
  /** The first message of the thread that is open. */
  root?: MessageRecord;
  /** The conversation's, or the thread's replies. */
  messages?: MessageRecord[];
  /**
   * Those besides `me`, who is added in any case.
   */
  members?: Member[];
  features?: string[];
  /**
   * Laid over an empty catalog, so a test names only the parts it needs.
   */
  catalog?: Partial<CommandCatalog>;
  onResume?: () => void;
  /** By "PUT /api/rooms/design/notify". Other calls get an empty answer. */
  answers?: Record<string, Answer>;
}

export const me = person('ana', { displayName: 'Ana Lee' });
export const maya = person('maya', { displayName: 'Maya Stone' });
/**
 * Owned by Maya and not by `me`, but shared with everyone.
 */
export const scout = agent('scout', { ownerMemberId: 'maya', shareMode: 'everyone' });

/** A Wednesday, two in the afternoon. Only the date stands still: calls and promises go on. */
export function stopClock() {
  // Months count from zero, so 9 is October. The functions left real are what `press` and pending
  // calls need to move on.
  jest.useFakeTimers({
    now: new Date(2025, 9, 15, 14),
    doNotFake: ['setTimeout', 'clearTimeout', 'setImmediate', 'nextTick', 'queueMicrotask'],
  });
}

/** A conversation in which commands are typed. All of it is real but the server. */
export async function openPlace({
  conversation = room('design', { memberIds: ['ana', 'maya'] }),
  root,
  messages = [message('m1', 1, { roomId: 'design', body: 'Hello' })],
  members = [maya, scout],
  features = [],
  catalog = {},
  onResume,
  answers = {},
}: Setting = {}) {
  const calls: string[] = [];
  const said: string[] = [];
  let button: { label: string; onPress: () => void } | undefined;

  // With a `root`, the conversation holds just that message and `messages` become its replies.
  // `answers` come last, so a test can replace either of these.
  const known: Record<string, Answer> = {
    [`GET /api/rooms/${conversation.id}/messages`]: root ? [root] : messages,
    ...(root && { [`GET /api/messages/${root.id}/thread`]: { root, replies: messages } }),
    ...answers,
  };
  // Answers are looked up by method and path alone, while the log adds the body: "PUT
  // /api/rooms/design/notify" finds the answer, and what was sent follows it in `calls`.
  globalThis.fetch = jest.fn(async (url: string, { method, body }: { method: string; body?: string }) => {
    const call = `${method} ${url.replace('https://atlas.example', '')}`;
    calls.push(body ? `${call} ${body}` : call);
    const answer = known[call];
    // The first check keeps `in` away from null, which is a valid answer and would make it throw.
    const refused = answer && 'refused' in answer ? answer : null;
    return {
      status: refused?.refused ?? 200,
      // A known null is sent as the JSON "null", an unknown call gets an empty body, and both have
      // status 200.
      text: async () => (call in known ? JSON.stringify(answer) : ''),
    };
  }) as unknown as typeof fetch;

  const where = ['https://atlas.example', 'token', workspace.id] as const;
  const api = createApi(...where);
  const user = { id: 'u1', name: 'Ana Lee', email: 'ana@example.com' };
  const { source } = openWorkspace(
    api,
    { server: where[0], token: where[1], userId: user.id, name: user.name, email: user.email },
    {
      user,
      member: me,
      workspace: { ...workspace, capabilities: { files: true, mail: true, transcription: 'off', features } },
      workspaces: [],
    },
  );
  const now = source.current;
  // From here on requests go out, so the stub and its answers must be in place already.
  for (const member of [me, ...members]) now().upsertMember(member);
  await now().upsertConversation(conversation);
  await now().loadConversation(conversation.id);
  if (root) await now().loadThread(root.id);
  // Cleared in place, because the stub goes on pushing to this same array.
  calls.length = 0;

  const server = callsTo(...where);
  const whole = { catchup: { defaultAgentId: null, yourAgentId: null }, skills: [], custom: [], ...catalog };
  const place = createPlace({
    opened: conversation,
    threadRootId: root?.id ?? null,
    workspace: now,
    todos: createTodoStore(api, me.id).current,
    changeMe: (changes) => changeMe(changes, now(), async () => void calls.push('the own record again')),
    catalog: () => whole,
    // Reloading is only logged: the catalog stays as the test gave it.
    reloadCatalog: () => calls.push('the catalog again'),
    commands: commandCalls(server),
    feeds: feedCalls(server),
    github: githubCalls(server),
    onResume,
    toast: {
      show(text, options) {
        said.push(text);
        // A toast without a button clears the earlier one, so `press` can't reach a button that a
        // later toast has replaced.
        button = options?.action;
        return () => {};
      },
      fail: (error) => said.push(`! ${error instanceof Error ? error.message : error}`),
    },
  });
  const commands = commandsOf(whole, now().member);

  return {
    workspace: now,
    /** What the server was asked, with what it was sent. */
    calls,
    /** The toasts, failures with a "!" in front. */
    said,
    /** How later calls are answered. */
    answer: (call: string, answer: Answer) => Object.assign(known, { [call]: answer }),
    async type(line: string): Promise<SlashOutcome> {
      // Worked out anew for each line, so a command sees what earlier ones have changed.
      const context = contextOf(now(), conversation, root?.id ?? null, place.running().length);
      const read = readCommand(commands, line, context, environmentOf(now(), place.conversation()));
      // A line that can't be read throws here, where the host would return an error outcome.
      if (!read?.ok) throw new Error(read?.error ?? 'No command');
      return execute(read.value, place, { attach() {}, clip() {}, search() {}, poll() {} });
    },
    /** Presses the last toast's button and waits until all has been said and done. */
    async press(label: string) {
      if (button?.label !== label) throw new Error(`The toast has ${button?.label ?? 'no button'}.`);
      button.onPress();
      // `onPress` returns nothing to wait for. The stub answers without timers, so letting the
      // queued promise steps run is enough for the work to finish.
      await new Promise(process.nextTick);
      await new Promise(setImmediate);
    },
  };
}
