/*
 * Builds the strips that accompany a conversation's messages: requests an agent has pending, the
 * reason why an agent won't answer now, and who else is watching. Each exported component works
 * out its content from the workspace and draws nothing when there is nothing to say, so it can be
 * mounted without a check beforehand. OwnerAsks passes its two lists on to Requests, while
 * AgentNote and ObserversLine share the small Note row.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { ApprovalCard, PermissionCard } from '#/activity/decisions/decisionCards';
import { undecidedPermissions } from '#/activity/undecided';
import { orderOf } from '#/content/runs/wish';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Approval, PermissionRequest } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { firstName, joinNames } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { isAgentOwner, otherWatchers } from '#/core/workspace/rules';
import { ScrollView } from '#/platform/scrollView';
import { Icon, type IconName } from '#/ui/icon';
import { Steady } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** What an agent waits for from the person, in places that the person can't see. */
export function OwnerAsks({ agent }: { agent: Member }) {
  // Keeps this agent's undecided permissions whose room is not among the conversations held in the
  // state. Those from a room that is held there are left out here.
  const permissions = useWorkspaceValue(({ state }) =>
    undecidedPermissions(state).filter(
      ({ agentMemberId, roomId }) => agentMemberId === agent.id && !state.conversations.has(roomId),
    ),
  );
  // Unlike the permissions above, approvals are offered only if the viewer owns the agent; anyone
  // else gets an empty list. The agent and the room of an approval are found on its run.
  const approvals = useWorkspaceValue(({ state, me }) =>
    agent.agent && isAgentOwner(agent.agent, me)
      ? state.approvals.filter(
          ({ run }) => run.agentMemberId === agent.id && !state.conversations.has(run.roomId),
        )
      : [],
  );
  if (permissions.length + approvals.length === 0) return null;
  return <Requests permissions={permissions} approvals={approvals} />;
}

/**
 * Permissions come before approvals. The order given to Steady is computed from the same two lists
 * in the same sequence as the cards below, so the two must be changed together. Taps are "handled"
 * so that a card's button reacts at once while the keyboard is open, where the tap would otherwise
 * only close the keyboard.
 */
function Requests({ permissions, approvals }: { permissions: PermissionRequest[]; approvals: Approval[] }) {
  const styles = useStyles();
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.requests}>
      <Steady order={orderOf([permissions, approvals])} style={styles.cards}>
        {permissions.map((request) => (
          <PermissionCard key={request.id} request={request} wide />
        ))}
        {approvals.map((request) => (
          <ApprovalCard key={request.run.id} request={request} wide />
        ))}
      </Steady>
    </ScrollView>
  );
}

/** Says under a private agent chat why nobody would answer now. */
export function AgentNote({ agent }: { agent: Member | undefined }) {
  const note = useWorkspaceValue((workspace) => noteOn(agent, workspace));
  return note && <Note icon={note.icon}>{note.text}</Note>;
}

/**
 * Goes from the most final reason to the most passing one and returns the first that holds:
 * removed, no longer shared, no computer, computer offline. An agent that isn't shared and is
 * offline too therefore gets the sharing text, as waiting for the computer wouldn't help. Null
 * means that none of these stands in the way.
 */
function noteOn(
  agent: Member | undefined,
  { me, canUseAgent, agentGateway, displayName }: WorkspaceContext,
): { icon: IconName; text: string } | null {
  // Covers both a member that is absent and a member without agent data. The code below relies on
  // agent.agent being there.
  if (!agent?.agent) {
    return {
      icon: 'lock',
      text: 'This agent was removed. You can still read this chat, but nobody will answer.',
    };
  }
  const name = agent.displayName;
  const owner = firstName(displayName(agent.agent.ownerMemberId));
  if (!canUseAgent(agent)) {
    return { icon: 'lock', text: `${name} isn't shared with you anymore. Ask ${owner} to share it again.` };
  }
  // The advice depends on who reads it: the owner is told to pick a computer, anyone else to ask
  // the owner by first name.
  if (!agent.agent.gatewayId) {
    const advice = isAgentOwner(agent.agent, me) ? 'Pick one on the desktop' : `Ask ${owner} to set one up`;
    return { icon: 'monitor-off', text: `${name} has no computer yet. ${advice}; messages wait until then.` };
  }
  // A gateway id may be set while agentGateway finds nothing. That counts as offline too, and the
  // text then says "its computer" in place of a name.
  const computer = agentGateway(agent.id);
  if (computer?.online) return null;
  return {
    icon: 'monitor-off',
    text: `${name} is offline. It'll start when ${computer?.name ?? 'its computer'} is back.`,
  };
}

/** Who else watches agents talk. */
export function ObserversLine({ conversation }: { conversation: ConversationRecord }) {
  // flatMap filters and maps in one go: a watcher that the workspace doesn't know yields an empty
  // array and vanishes. The checks below thus count only people who can be named.
  const names = useWorkspaceValue(({ me, member }) =>
    otherWatchers(conversation, me.id).flatMap((id) => {
      const watcher = member(id);
      return watcher ? [firstName(watcher.displayName)] : [];
    }),
  );
  if (names.length === 0) return null;
  const background = conversation.background ? ' · kept in the background' : '';
  // One name gives "Ana is watching", two or more take "are"; a background conversation adds its
  // remark at the end.
  return (
    <Note icon="eye" lines={2}>
      {`${joinNames(names)} ${names.length === 1 ? 'is' : 'are'} watching${background}`}
    </Note>
  );
}

/**
 * Without lines the text may wrap freely, as AgentNote's explanations need; ObserversLine limits
 * it to 2.
 */
function Note({ icon, lines, children }: { icon: IconName; lines?: number; children: ReactNode }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.note}>
      <Icon name={icon} size={15} color={c.textFaint} />
      <Text numberOfLines={lines} style={styles.noteText}>
        {children}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  // However long they are, they leave room for the messages and for what is written.
  requests: { flexGrow: 0, maxHeight: '50%', borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  cards: { gap: 8, paddingVertical: 10, paddingHorizontal: 16 },
  note: { flexDirection: 'row', gap: 8, paddingVertical: 8, paddingHorizontal: 16 },
  noteText: { ...type.small, flex: 1, color: c.textMuted },
}));
