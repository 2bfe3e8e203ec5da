import { useChangeMe } from '#/account/changeMe';
import { normalizePoll, type WholePoll } from '#/content/polls/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import type { PollDraft } from '#/core/records/polls';
import type { Run } from '#/core/records/runs';
import { commandCalls } from '#/core/server/commands';
import { feedCalls } from '#/core/server/feeds';
import { githubCalls } from '#/core/server/github';
import { useCalls } from '#/core/workspace/calls';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { totalOf } from '#/core/workspace/derived';
import { postOnce } from '#/core/workspace/postOnce';
import { useToast } from '#/ui/toast';
import { useTodoStore } from '#/work/todos';
import { findCommand, readCommand } from '../slash/commands';
import type { SlashHost } from '../types';
import { agentIdsOf, commandsOf, useCatalog } from './catalog';
import { contextOf, environmentOf } from './context';
import { execute } from './execute';
import { refused } from './outcomes';
import { createPlace } from './place';
import { worksAt } from './waiting';

interface HostOptions {
  /** Absent where nothing can be typed, or not yet. */
  conversation: ConversationRecord | undefined;
  /** Null outside threads. */
  threadRootId: string | null;
  /** Opens the list of an agent chat's past conversations, on screens that have one. */
  onResume?: () => void;
}

/** The commands that work in a conversation or thread: its composer offers them, and has them carried out here. */
export function useSlashHost({ conversation, threadRootId, onResume }: HostOptions): SlashHost | undefined {
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();
  const changeMe = useChangeMe();
  const toast = useToast();
  const calls = useCalls();
  const commandApi = commandCalls(calls);
  const { catalog, reload } = useCatalog(commandApi.catalog);

  const agentIds = agentIdsOf(catalog);
  const agents = useWorkspaceValue(({ member }) => agentIds.map(member));
  const commands = commandsOf(catalog, (id) => agents[agentIds.indexOf(id)]);

  const running = runningAt(conversation?.id ?? '', threadRootId);
  const context = useWorkspaceValue(
    (now) => conversation && contextOf(now, conversation, threadRootId, running(now.state.runs)),
  );
  if (!conversation || !context) return undefined;

  const place = createPlace({
    opened: conversation,
    threadRootId,
    workspace,
    todos: todos.current,
    changeMe,
    catalog: () => catalog,
    reloadCatalog: reload,
    commands: commandApi,
    feeds: feedCalls(calls),
    github: githubCalls(calls),
    toast,
    onResume,
  });
  const poll = findCommand(commands, 'poll');

  return {
    commands,
    context,
    async run(text, hooks) {
      const read = readCommand(commands, text, context, environmentOf(workspace(), place.conversation()));
      if (!read) return refused("That isn't a command.");
      if (read.ok) return execute(read.value, place, hooks);
      const unknown = read.error.startsWith("There's no /");
      return { kind: 'error', message: read.error, sendAsText: unknown ? text : undefined };
    },
    polls:
      poll?.places.includes(context.place) && poll.available(context) === true
        ? {
            where: place.where(),
            async post(draft) {
              const now = workspace();
              const posted = postOnce(now, {
                roomId: conversation.id,
                rootId: threadRootId,
                asked: JSON.stringify(draft),
                isIt: ({ poll: other }) => Boolean(other && isSame(normalizePoll(other), draft)),
                post: () => commandApi.createPoll(conversation.id, { ...draft, parentId: threadRootId }),
              });
              await now.showMessage(posted);
            },
          }
        : null,
  };
}

/** Whether the poll is the one to post. An earlier try may have differed in a setting, such as anonymity. */
function isSame(poll: WholePoll, { options, ...choices }: PollDraft): boolean {
  const names = Object.keys(choices) as (keyof typeof choices)[];
  return (
    names.every((name) => poll[name] === choices[name]) &&
    poll.options.map(({ text }) => text).join('\n') === options.join('\n')
  );
}

/** Counts the runs at work in a place. When a run changes, only that one is looked at again. */
function runningAt(roomId: string, threadRootId: string | null) {
  return totalOf<Run>((run) => Number(worksAt(run, { roomId, threadRootId })));
}
