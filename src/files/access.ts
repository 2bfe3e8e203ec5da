import { findConversation } from '#/conversations/lookup';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';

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
export function fileAccess(
  workspace: WorkspaceContext,
  conversationId: string,
  createdAt: string,
): FileAccess {
  return accessIn(placeOf(workspace, conversationId), createdAt);
}

/** The same, worked out anew only when somebody or something in it has changed. */
export function useFileAccess({ roomId, createdAt }: { roomId: string; createdAt: string }): FileAccess {
  return accessIn(
    useWorkspaceValue((workspace) => placeOf(workspace, roomId)),
    createdAt,
  );
}

/**
 * The part that rows need, worked out without any list of members. Undefined for a conversation that the app
 * doesn't hold: it may be a public room that was archived.
 */
export function accessBadge(workspace: WorkspaceContext, conversationId: string): AccessBadge | undefined {
  const conversation = findConversation(workspace, conversationId);
  return conversation && badgeOf(conversation, workspace);
}

type Names = Pick<WorkspaceContext, 'dmOthers' | 'conversationTitle'>;

type Place = Names &
  Pick<WorkspaceContext, 'me' | 'people' | 'agents' | 'member'> & {
    conversation: ConversationRecord | undefined;
    workspaceName: string;
  };

function placeOf(workspace: WorkspaceContext, conversationId: string): Place {
  const { state, me, people, agents, member, dmOthers, conversationTitle } = workspace;
  return {
    conversation: findConversation(workspace, conversationId),
    workspaceName: state.workspace.name,
    me,
    people,
    agents,
    member,
    dmOthers,
    conversationTitle,
  };
}

function accessIn(place: Place, createdAt: string): FileAccess {
  const { conversation, workspaceName, me, member } = place;
  const badge = badgeOf(conversation, place);
  if (!conversation) {
    return {
      ...badge,
      label: 'Only the people in it',
      where: 'a conversation',
      people: [],
      agents: [],
      agentsLine: agentsLine(),
    };
  }

  if (conversation.kind === 'room') {
    const people = conversation.memberIds.flatMap((id) => member(id) ?? []);
    if (conversation.private) {
      const agents = agentsSince(conversation, createdAt, member);
      return {
        ...badge,
        label: `Only the people in ${badge.short}`,
        where: `${badge.short}, a private room`,
        people,
        agents,
        agentsLine: askedLine(agents, 'room'),
        conversation,
      };
    }
    const inside = new Set(conversation.memberIds);
    const everybody = place.people.every(({ id }) => inside.has(id));
    return {
      ...badge,
      label: `Everyone in ${everybody ? workspaceName : badge.short}`,
      where: badge.short,
      people,
      agents: place.agents,
      agentsLine: agentsLine('Agents can read it when someone asks them to, in any room or chat.'),
      conversation,
    };
  }

  if (conversation.kind === 'agent') {
    const agent = member(conversation.agentId);
    const name = agent?.displayName ?? 'the agent';
    return {
      ...badge,
      label: 'Only you',
      where: `Your chat with ${name}`,
      people: [me],
      agents: agent ? [agent] : [],
      agentsLine: agentsLine(`${name} can read it, only when you ask in your chat.`),
      conversation,
    };
  }

  const others = othersIn(conversation, place);
  const agents = agentsSince(conversation, createdAt, member);
  return {
    ...badge,
    label: others.length > 0 ? `Only you and ${others.join(' & ')}` : 'Only you',
    where: others.length > 0 ? `DM with ${others.join(', ')}` : 'your notes to self',
    people: [me, ...place.dmOthers(conversation)],
    agents,
    agentsLine: askedLine(agents, 'DM'),
    conversation,
  };
}

function badgeOf(conversation: ConversationRecord | undefined, names: Names): AccessBadge {
  if (!conversation) return { scope: 'conversation', short: 'Private' };
  if (conversation.kind === 'room') {
    return { scope: conversation.private ? 'conversation' : 'workspace', short: `#${conversation.name}` };
  }
  if (conversation.kind === 'agent') return { scope: 'private', short: 'Only you' };
  const others = othersIn(conversation, names);
  return { scope: 'conversation', short: others.length > 0 ? `You & ${others.join(', ')}` : 'Only you' };
}

/** What goes to a relay leaves the workspace, so the relay counts as one of the others. */
function othersIn(conversation: ConversationRecord, { dmOthers, conversationTitle }: Names): string[] {
  const people = dmOthers(conversation).map(({ displayName }) => firstName(displayName));
  return conversation.purpose === 'relay_dm' ? [...people, conversationTitle(conversation)] : people;
}

/** The agents brought in that read what was shared at that time. */
function agentsSince(
  { agents = [] }: ConversationRecord,
  time: string,
  member: WorkspaceContext['member'],
): Member[] {
  return agents.flatMap(({ memberId, visibleFrom }) =>
    !visibleFrom || Date.parse(visibleFrom) <= Date.parse(time) ? (member(memberId) ?? []) : [],
  );
}

function askedLine(agents: Member[], place: 'room' | 'DM'): string {
  if (agents.length === 0) return agentsLine('No agent can read it.');
  const names = agents.map(({ displayName }) => displayName).join(', ');
  return agentsLine(`${names} can read it, only when asked in this ${place}.`);
}

function agentsLine(readers = ''): string {
  return `${readers} Agents never browse Files on their own.`.trim();
}
