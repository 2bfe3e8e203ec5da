import type { AgentInfo } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Run, RunStatus } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { joinNames, plural } from '#/core/text/format';

/** The longest note that a watcher may leave. */
export const OBSERVER_NOTE_MAX = 4000;

export function normalizeConversation(conversation: ConversationRecord): ConversationRecord {
  const { canPost, observerIds, agents } = conversation;
  if (canPost !== undefined && observerIds && agents !== null) return conversation;
  return { ...conversation, canPost: canPost ?? true, observerIds: observerIds ?? [], agents: agents ?? [] };
}

/** Whether a member may post. If the record lists watchers, that list decides, and not `canPost`. */
export function canPostFor(
  conversation: Pick<ConversationRecord, 'observerIds' | 'canPost'>,
  memberId: string,
): boolean {
  if (conversation.observerIds) return !conversation.observerIds.includes(memberId);
  return conversation.canPost !== false;
}

/** Whether the person sees the conversation and may not post in it. */
export function isWatching(conversation: ConversationRecord | null | undefined): boolean {
  return conversation?.canPost === false;
}

/** Whether agents talk to each other in this conversation. */
export function isAgentRoom(conversation: ConversationRecord | null | undefined): boolean {
  return conversation?.purpose === 'agent_pair' || conversation?.purpose === 'agent_chat';
}

export function otherWatchers(conversation: ConversationRecord, memberId: string): string[] {
  return (conversation.observerIds ?? []).filter((id) => id !== memberId);
}

export function agentChatTitle(names: string[]): string {
  const known = names.map((name) => name.trim()).filter((name) => name !== '');
  return joinNames(known) || 'Agents';
}

export function agentChatSubtitle(agents: number, watching: boolean): string {
  return `${plural(agents, 'agent')} talking${watching ? " · you're watching" : ''}`;
}

/** A watcher's note as it is sent, or null when there is nothing to send or too much. */
export function noteToSend(text: string): string | null {
  const note = text.trim();
  return note !== '' && note.length <= OBSERVER_NOTE_MAX ? note : null;
}

/** Whether the agent belongs to the workspace, also while it waits for a new owner. */
export function isWorkspaceAgent(agent: AgentInfo): boolean {
  return agent.ownership === 'workspace' || Boolean(agent.needsOwnerSince);
}

export function isAgentOwner(agent: AgentInfo, member: Member): boolean {
  if (agent.ownerMemberId === member.id && !agent.needsOwnerSince) return true;
  return isWorkspaceAgent(agent) && member.role === 'owner';
}

/** Whether the member may choose who looks after the agent, and who gets it. */
export function canHandOver(agent: AgentInfo, member: Member): boolean {
  if (isAgentOwner(agent, member)) return true;
  return isWorkspaceAgent(agent) && Boolean(agent.maintainers?.includes(member.id));
}

/** Wider than owning: an agent's last owner may still manage it until somebody takes it over. */
export function canManageSettings(agent: AgentInfo, member: Member): boolean {
  if (agent.ownerMemberId === member.id || agent.maintainers?.includes(member.id)) return true;
  if (isWorkspaceAgent(agent) && member.role === 'owner') return true;
  return (
    agent.shareMode === 'people' &&
    (agent.shares ?? []).some((share) => share.memberId === member.id && share.permission === 'manage')
  );
}

/** Whether the member may ask the agent for something. */
export function canUseAgent(agent: Member, member: Member): boolean {
  if (agent.hidden || !agent.agent) return false;
  const { ownerMemberId, shareMode, shares = [] } = agent.agent;
  if (ownerMemberId === member.id || shareMode === 'everyone') return true;
  return shareMode === 'people' && shares.some((share) => share.memberId === member.id);
}

const UNDER_WAY: Record<RunStatus, boolean> = {
  queued: true,
  approval: true,
  running: true,
  succeeded: false,
  failed: false,
  cancelled: false,
  declined: false,
  interrupted: false,
};

/** Whether an agent's run is over, however it went. A status that only newer servers know counts as an end. */
export function hasEnded({ status }: Pick<Run, 'status'>): boolean {
  return !UNDER_WAY[status];
}
