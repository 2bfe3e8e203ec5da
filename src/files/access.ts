import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';

type Workspace = Pick<
  WorkspaceContext,
  'state' | 'me' | 'people' | 'agents' | 'member' | 'dmOthers' | 'conversationTitle'
>;

/** What a row says of who can open a file. */
export interface AccessBadge {
  /** "workspace": a public room; "private": a chat with an agent; "conversation": everywhere else. */
  scope: 'workspace' | 'private' | 'conversation';
  short: string;
}

export interface FileAccess extends AccessBadge {
  /** Who can open it, as a short sentence. */
  label: string;
  /** The place, worded to follow "in ". */
  where: string;
  people: Member[];
  /** Those that can read it. */
  agents: Member[];
  agentsLine: string;
  /** Absent when this person doesn't have it. */
  conversation?: ConversationRecord;
}

/** Who can open a file follows from where it was shared, and when. */
export function fileAccess(workspace: Workspace, conversationId: string, createdAt: string): FileAccess {
  const conversation = conversationOf(workspace, conversationId);
  const access = { ...accessBadge(workspace, conversationId), conversation };
  const line = (readable = '') => `${readable} Agents never browse Files on their own.`.trim();
  if (!conversation) {
    return {
      ...access,
      label: 'Only the people in it',
      where: 'a conversation',
      people: [],
      agents: [],
      agentsLine: line(),
    };
  }

  const { me, member } = workspace;
  const readers = () => agentsSince(workspace, conversation, createdAt);
  const onlyAsked = (agents: Member[], place: string) =>
    agents.length > 0
      ? line(
          `${agents.map(({ displayName }) => displayName).join(', ')} can read it, only when asked in ${place}.`,
        )
      : line('No agent can read it.');

  if (conversation.kind === 'room') {
    const people = conversation.memberIds.flatMap((id) => member(id) ?? []);
    if (conversation.private) {
      const agents = readers();
      return {
        ...access,
        label: `Only the people in ${access.short}`,
        where: `${access.short}, a private room`,
        people,
        agents,
        agentsLine: onlyAsked(agents, 'this room'),
      };
    }
    const inRoom = new Set(conversation.memberIds);
    const everyone = workspace.people.every(({ id }) => inRoom.has(id));
    return {
      ...access,
      label: `Everyone in ${everyone ? workspace.state.workspace.name : access.short}`,
      where: access.short,
      people,
      agents: workspace.agents,
      agentsLine: line('Agents can read it when someone asks them to, in any room or chat.'),
    };
  }

  if (conversation.kind === 'agent') {
    const agent = member(conversation.agentId);
    const name = agent?.displayName ?? 'the agent';
    return {
      ...access,
      label: 'Only you',
      where: `Your chat with ${name}`,
      people: [me],
      agents: agent ? [agent] : [],
      agentsLine: line(`${name} can read it, only when you ask in your chat.`),
    };
  }

  const others = othersIn(workspace, conversation);
  const agents = readers();
  return {
    ...access,
    label: others.length > 0 ? `Only you and ${others.join(' & ')}` : 'Only you',
    where: others.length > 0 ? `DM with ${others.join(', ')}` : 'your notes to self',
    people: [me, ...workspace.dmOthers(conversation)],
    agents,
    agentsLine: onlyAsked(agents, 'this DM'),
  };
}

/** The part of it that rows need, which goes through nobody's list of members. */
export function accessBadge(workspace: Workspace, conversationId: string): AccessBadge {
  const conversation = conversationOf(workspace, conversationId);
  if (!conversation) return { scope: 'conversation', short: 'Private' };
  if (conversation.kind === 'room') {
    return { scope: conversation.private ? 'conversation' : 'workspace', short: `#${conversation.name}` };
  }
  if (conversation.kind === 'agent') return { scope: 'private', short: 'Only you' };
  const others = othersIn(workspace, conversation);
  return { scope: 'conversation', short: others.length > 0 ? `You & ${others.join(', ')}` : 'Only you' };
}

function conversationOf({ state }: Workspace, id: string): ConversationRecord | undefined {
  return state.conversations.get(id) ?? state.archived.get(id);
}

/** What goes to a relay leaves the workspace, so that it counts as one of them. */
function othersIn(workspace: Workspace, conversation: ConversationRecord): string[] {
  const people = workspace.dmOthers(conversation).map(({ displayName }) => firstName(displayName));
  return conversation.purpose === 'relay_dm'
    ? [...people, workspace.conversationTitle(conversation)]
    : people;
}

/** The agents brought in that read messages from that time. */
function agentsSince({ member }: Workspace, { agents = [] }: ConversationRecord, time: string): Member[] {
  return agents.flatMap(({ memberId, visibleFrom }) =>
    !visibleFrom || Date.parse(visibleFrom) <= Date.parse(time) ? (member(memberId) ?? []) : [],
  );
}
