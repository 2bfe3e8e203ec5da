/*
 * Draws the agents' part of a conversation's member list: the head with its button for bringing
 * one in, and a row for an agent. The row looks up the agent's entry in the conversation, which
 * shapes its second line and helps decide whether this person may remove it. An agent may be
 * listed without such an entry, and then the line tells whether it is online and whose it is.
 */
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceNow, useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Hint, Label } from '#/ui/controls/text';
import { AgentFace, facesOf } from '#/ui/faces';
import { openScreen } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { useSettled } from '#/ui/steady';
import { useToast } from '#/ui/toast';
import { mayRemoveAgent } from '../rules';
import { MemberRow } from './memberRow';
import { dayInSentence } from './wording';

interface AgentsHeadProps {
  conversation: ConversationRecord;
  /** The conversation has agents to list. */
  any: boolean;
  /**
   * Without it no button is drawn, whatever the kind of conversation.
   */
  onBring?: () => void;
}

/** Stands above the agents that work in a conversation: how another one comes in. */
export function AgentsHead({ conversation, any, onBring }: AgentsHeadProps) {
  const { close } = useSheet();
  const room = conversation.kind === 'room';
  const privateRoom = room && Boolean(conversation.private);
  // The sheet is closed first and gets the callback to run, since bringing in an agent happens
  // outside it. In a public room neither place below draws this button.
  const bring = onBring && (
    <Button full variant="secondary" icon="agent" onPress={() => close(onBring)}>
      {room ? 'Add an agent' : 'Bring in an agent'}
    </Button>
  );
  // A direct message has the button above the label, a private room below it. A public room shows
  // the label at most, and only if there are agents.
  return (
    <>
      {!room && bring}
      {(any || privateRoom) && <Label>Agents</Label>}
      {privateRoom && <View style={any && { marginBottom: 8 }}>{bring}</View>}
      {privateRoom && !any && (
        <Hint>No agents yet. An agent works here only once someone in the room adds it.</Hint>
      )}
    </>
  );
}

export function AgentRow({ agent, conversation }: { agent: Member; conversation: ConversationRecord }) {
  const workspaceNow = useWorkspaceNow();
  const faces = useWorkspaceValue(facesOf);
  const today = useToday();
  const sub = useWorkspaceValue((workspace) => agentLine(agent, conversation, workspace, today));
  const removable = useWorkspaceValue(({ me }) => canRemove(agent, conversation, me));
  const { close } = useSheet();
  const toast = useToast();
  const { busy, run } = useBusy();
  // The ids become one string, such as "a1,a2", which compares by content: a new array with the
  // same agents in the same order doesn't count as a move of the rows.
  const still = useSettled(String(conversation.agents?.map(({ memberId }) => memberId)));
  const name = agent.displayName;

  // Rooms and direct messages have separate requests. The toast comes after the awaited update, so
  // a rejected request doesn't announce that the agent left.
  const remove = async () => {
    const { api, upsertConversation } = workspaceNow();
    if (conversation.kind === 'room') {
      await upsertConversation(api.removeAgentFromRoom(conversation.id, agent.id));
      toast.show(`${name} left #${conversation.name}. It can't read it any more.`);
    } else {
      await upsertConversation(api.removeAgentFromDm(conversation.id, agent.id));
      toast.show(`${name} left the conversation`);
    }
  };

  return (
    <MemberRow
      face={<AgentFace workspace={faces} agent={agent} size={34} />}
      name={name}
      sub={sub}
      chevron
      onPress={() => close(() => openScreen(`/agent/${agent.id}`))}
      removes={name}
      onRemove={removable ? () => run(remove) : undefined}
      busy={busy}
      still={still}
    />
  );
}

/**
 * Gives undefined for an agent that was never brought in. A conversation without a list of agents
 * counts as having none.
 */
function entryOf(agent: Member, { agents = [] }: ConversationRecord) {
  return agents.find(({ memberId }) => memberId === agent.id);
}

/** What an agent that was brought in reads, or whether one that can be called would answer. */
function agentLine(
  agent: Member,
  conversation: ConversationRecord,
  { me, displayName, agentOnline }: WorkspaceContext,
  today: Date,
): string {
  const entry = entryOf(agent, conversation);
  if (!entry) {
    // An online agent owned by Ben reads "Ready · Ben's".
    const owner = firstName(displayName(agent.agent?.ownerMemberId));
    return `${agentOnline(agent.id) ? 'Ready' : 'Computer offline'} · ${owner}'s`;
  }
  const reads = entry.visibleFrom
    ? `Reads from ${dayInSentence(entry.visibleFrom, today)}`
    : 'Reads everything here';
  // Without a known adder the line ends after what the agent reads.
  if (!entry.addedBy) return reads;
  return `${reads} · added by ${entry.addedBy === me.id ? 'you' : firstName(displayName(entry.addedBy))}`;
}

/**
 * In a direct message the agent's owner may remove it, and so may whoever added it. In a public
 * room the answer is false before the room's rule is even asked.
 */
function canRemove(agent: Member, conversation: ConversationRecord, me: Member): boolean {
  const entry = entryOf(agent, conversation);
  if (conversation.kind !== 'room') {
    return agent.agent?.ownerMemberId === me.id || entry?.addedBy === me.id;
  }
  return Boolean(conversation.private) && mayRemoveAgent(conversation, entry?.addedBy, me);
}
