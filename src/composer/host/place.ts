import type { OwnChanges } from '#/account/changeMe';
import type { CommandCatalog } from '#/core/records/commands';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import type { CommandCalls } from '#/core/server/commands';
import type { feedCalls } from '#/core/server/feeds';
import type { githubCalls } from '#/core/server/github';
import type { WorkspaceContext } from '#/core/workspace/context';
import { openConversation, openTask } from '#/ui/navigation';
import type { useToast } from '#/ui/toast';
import type { Todos } from '#/work/todoStore';
import type { BuiltinArgs, BuiltinName } from '../slash/builtinArgs';
import type { SlashPerson } from '../slash/types';
import type { SlashHooks, SlashOutcome } from '../types';
import { DONE } from './outcomes';
import { decisionsAt, worksAt } from './waiting';

/**
 * Carries out one command with what was read from its line. What it throws is shown as the reason why it didn't
 * work, and so is what a later choice or confirmation throws.
 */
export type Carrier<Args> = (
  args: Args,
  place: CommandPlace,
  hooks: SlashHooks,
) => Promise<SlashOutcome> | SlashOutcome;

/** The carriers of some built-in commands, by their names. */
export type Carriers<Name extends BuiltinName> = { [Each in Name]: Carrier<BuiltinArgs[Each]> };

export type CommandPlace = ReturnType<typeof createPlace>;

/** What may change while a command runs is a function here, which tells how things are now. */
export interface PlaceParts {
  /** The conversation as its screen showed it. */
  opened: ConversationRecord;
  /** Null outside threads. */
  threadRootId: string | null;
  workspace: () => WorkspaceContext;
  todos: () => Todos;
  changeMe: (changes: OwnChanges) => Promise<void>;
  catalog: () => CommandCatalog;
  /** Called when the server has remembered an agent that the person picked. */
  reloadCatalog: () => void;
  commands: CommandCalls;
  feeds: ReturnType<typeof feedCalls>;
  github: ReturnType<typeof githubCalls>;
  toast: ReturnType<typeof useToast>;
  /** Opens the list of an agent chat's past conversations, on screens that have one. */
  onResume?: () => void;
}

/** The place where commands are typed, with all that carrying them out needs. */
export function createPlace(parts: PlaceParts) {
  const { opened, threadRootId, workspace, toast } = parts;
  const spot = { roomId: opened.id, threadRootId };

  const conversation = (): ConversationRecord => workspace().state.conversations.get(opened.id) ?? opened;
  const label = () => {
    const now = conversation();
    return now.kind === 'room' ? `#${now.name ?? ''}` : workspace().conversationTitle(now);
  };
  const root = () => (threadRootId ? workspace().findMessage(threadRootId) : undefined);
  const member = ({ id }: SlashPerson) => workspace().member(id);

  /** In rooms agents can read along. In direct messages they must have been brought in. */
  const reads = (agentId: string) => {
    const { kind, agents = [] } = conversation();
    return kind !== 'dm' || agents.some(({ memberId }) => memberId === agentId);
  };

  return {
    ...parts,
    /** The general calls to the server. */
    api: workspace().api,
    roomId: opened.id,

    conversation,
    /** "#design", or whom the conversation is with. */
    label,
    /** Where a message goes: "this thread", "#design". */
    where: () => (threadRootId ? 'this thread' : label()),
    /** The thread's first message, once it is loaded. */
    root,
    /**
     * The newest message here, or with `others` the newest that isn't the person's own. In a thread without
     * such a reply it is the first message.
     */
    latestMessage({ others = false } = {}): MessageRecord | undefined {
      const { state, me } = workspace();
      const fits = ({ authorMemberId }: MessageRecord) => !others || authorMemberId !== me.id;
      const newest = (messages: MessageRecord[] = []) =>
        messages.filter((message) => message.kind === 'message' && !message.deleted && fits(message)).at(-1);
      if (!threadRootId) return newest(state.messages.get(opened.id));
      const first = root();
      return newest(state.replies.get(threadRootId)) ?? (first && fits(first) ? first : undefined);
    },
    /** The runs under way here, or about to be. */
    running: () => [...workspace().state.runs.values()].filter((run) => worksAt(run, spot)),
    /** What waits here for a decision. */
    decisions: () => decisionsAt(workspace().state, spot),

    /** The agent, or a refusal when the person may not ask it for anything. */
    usableAgent(person: SlashPerson): Member {
      const agent = member(person);
      if (agent && workspace().canUseAgent(agent)) return agent;
      throw new Error(`${person.name} isn't shared with you.`);
    },
    /** The agent, or a refusal when the person doesn't manage it. */
    managedAgent(person: SlashPerson): Member {
      const agent = member(person);
      if (!agent) throw new Error(`${person.name} isn't in this workspace.`);
      if (workspace().canManageAgent(agent)) return agent;
      throw new Error(`Only people who manage ${agent.displayName} can do that.`);
    },
    /** Whether the agent can read what is written here. */
    reads,
    /** The agents that can be asked for something here, as choices. */
    agentsToPick() {
      const { agents, canUseAgent } = workspace();
      return agents
        .filter((agent) => !agent.agent?.job && canUseAgent(agent) && reads(agent.id))
        .map(({ id, displayName, handle }) => ({
          id,
          label: displayName,
          detail: `@${handle}`,
          agent: true,
        }));
    },

    /** Says that the command has worked, perhaps with one of the buttons below. */
    done(text: string, action?: { label: string; onPress: () => void }): SlashOutcome {
      toast.show(text, { action });
      return DONE;
    },
    /** A toast's button that asks the server for something: "Undo", "Retry". It says when that didn't work. */
    button: (label: string, work: () => Promise<unknown>) => ({
      label,
      onPress: () => void work().catch((error) => toast.fail(error)),
    }),
    openTodo: (id: string) => ({ label: 'Open', onPress: () => openTask(id) }),
    openChat: (id: string) => ({ label: 'Open chat', onPress: () => openConversation(id) }),
  };
}
