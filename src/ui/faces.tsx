/*
 * Draws the pictures that stand for people, agents, relays and conversations. ConversationFace
 * picks among them by the kind and purpose of a conversation, and what no earlier test claims is
 * drawn as one person or two. Agents' faces ask the workspace for their present state, while
 * people's faces need only the member. Inner measures follow from the one size that is passed
 * down.
 */
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { isAgentRoom } from '#/core/workspace/rules';
import { Avatar } from './controls/avatar';
import { RoomGlyph, StatusDot } from './controls/marks';
import { AgentPairGlyph } from './glyphs';
import { Icon, type IconName } from './icon';
import { useTheme } from './theme';
import { palette } from './tokens';

const RELAY_ICONS = new Map<string, IconName>([
  ['github', 'git-branch'],
  ['linear', 'kanban'],
  ['sentry', 'bug'],
  ['pagerduty', 'bell'],
  ['vercel', 'vercel'],
  ['jira', 'ticket'],
  ['stripe', 'stripe'],
  ['bitbucket', 'git-pull-request'],
]);

export function relayIcon(kind: string | null | undefined): IconName {
  // An absent kind ends at 'bot', just like one that the table doesn't know. Kinds have to match
  // in lower case.
  return RELAY_ICONS.get(kind ?? '') ?? 'bot';
}

export function RelayFace({ kind, size = 40 }: { kind: string | null | undefined; size?: number }) {
  // At the usual size of 40 the corners get a radius of 11 and the icon is 20 wide.
  const { c } = useTheme();
  return (
    <View
      style={{
        width: size,
        height: size,
        borderRadius: Math.round(size * 0.28),
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: c.surfaceSunken,
      }}
    >
      <Icon name={relayIcon(kind)} size={Math.round(size / 2)} color={c.textMuted} />
    </View>
  );
}

/** What faces read of the workspace, so that what else changes there draws none again. */
export function facesOf({ agentOnline, agentRunning, member, me }: WorkspaceContext) {
  // Each call makes a new object, so a comparison has to look at the four fields. The functions
  // are taken off the context and must work without it as `this`.
  return { agentOnline, agentRunning, member, me };
}

interface AgentFaceProps {
  workspace: Pick<WorkspaceContext, 'agentOnline' | 'agentRunning'>;
  agent: Member;
  size?: number;
}

export function AgentFace({ workspace, agent, size = 40 }: AgentFaceProps) {
  const online = workspace.agentOnline(agent.id);
  // Anything but undefined counts as a run. The dot below appears only for an agent that is
  // online, but the avatar hears of the work in either case.
  const working = workspace.agentRunning(agent.id) !== undefined;
  return (
    <View style={{ width: size, height: size }}>
      <Avatar kind="agent" name={agent.displayName} size={size} offline={!online} working={working} />
      {online && <StatusDot status={working ? 'agent' : 'on'} size={size >= 40 ? 12 : 9} />}
    </View>
  );
}

export function PersonFace({ member, size = 40 }: { member: Member | null | undefined; size?: number }) {
  // An empty name gets the question mark too, which `??` would let through.
  return (
    <Avatar name={member?.displayName || '?'} handle={member?.handle} photo={member?.photoUrl} size={size} />
  );
}

interface ConversationFaceProps {
  workspace: Pick<WorkspaceContext, 'agentOnline' | 'agentRunning' | 'member' | 'me'>;
  conversation: ConversationRecord;
  size?: number;
}

export function ConversationFace({ workspace, conversation, size = 40 }: ConversationFaceProps) {
  // The first test that holds decides, so the special conversations are asked for before the plain
  // kinds.
  if (isAgentRoom(conversation)) {
    return <AgentPairGlyph size={size} ink={palette.signal400} back={palette.ink300} tile={palette.ink900} />;
  }
  if (conversation.purpose === 'relay_dm') return <RelayFace kind={conversation.relay?.kind} size={size} />;
  if (conversation.kind === 'room') return <RoomGlyph size={size} locked={conversation.private} />;
  if (conversation.kind === 'agent') {
    const agent = workspace.member(conversation.agentId);
    if (agent) return <AgentFace workspace={workspace} agent={agent} size={size} />;
    return <Avatar kind="agent" name="Removed agent" offline size={size} />;
  }
  const { me, member } = workspace;
  // A person who has left the team keeps a place here, as in the title.
  const [first, second] = conversation.memberIds.filter((id) => id !== me.id);
  // The test is on the id, not on the member, so somebody who is no longer found still gets a face
  // with a question mark. Third and later people are not drawn.
  if (second) return <PairFace first={member(first)} second={member(second)} size={size} />;
  // With nobody else in the conversation, the person's own face is shown.
  return <PersonFace member={first ? member(first) : me} size={size} />;
}

interface PairFaceProps {
  first: Member | undefined;
  second: Member | undefined;
  size: number;
}

function PairFace({ first, second, size }: PairFaceProps) {
  const { c } = useTheme();
  // At size 40 the first face is 27 wide. The second is 25 and with its border of 2.5 on each side
  // takes 30, so the two overlap. The border has the colour of the room's surface, which makes it
  // look like a gap.
  const face = Math.round(size * 0.68);
  return (
    <View style={{ width: size, height: size }}>
      <PersonFace member={first} size={face} />
      <View
        style={{
          position: 'absolute',
          right: 0,
          bottom: 0,
          borderWidth: 2.5,
          borderColor: c.surfaceRoom,
          borderRadius: 9,
          backgroundColor: c.surfaceRoom,
        }}
      >
        <PersonFace member={second} size={face - 2} />
      </View>
    </View>
  );
}
