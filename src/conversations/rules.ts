import { memoized } from '#/core/memoized';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { calledHandles } from '#/core/text/mentions';
import type { WorkspaceContext } from '#/core/workspace/context';

/** Whether an agent takes part only once somebody has brought it in. */
export function needsBringIn(conversation: ConversationRecord | null | undefined): boolean {
  return conversation?.kind === 'dm' || (conversation?.kind === 'room' && Boolean(conversation.private));
}

/** Whether the person may archive, restore and delete the room. */
export function mayManageRoom(room: ConversationRecord, me: Member): boolean {
  return room.kind === 'room' && !room.purpose && (room.createdBy === me.id || me.role === 'owner');
}

/** A private room goes without the "#" of those that everybody can find. */
export function roomLabel({ name, private: hidden }: Pick<ConversationRecord, 'name' | 'private'>): string {
  return `${hidden ? '' : '#'}${name ?? ''}`;
}

/** Whether the typed text is the room's name, as a deletion asks for it. */
export function confirmsRoomName(typed: string, name: string | null | undefined): boolean {
  const text = typed.trim();
  return Boolean(name) && (text === name || text === `#${name}`);
}

/** Whether the person began this group message: archiving it is up to them. */
export function startedGroupDm(conversation: ConversationRecord, memberId: string): boolean {
  const { kind, purpose, memberIds, createdBy } = conversation;
  return kind === 'dm' && !purpose && memberIds.length >= 3 && createdBy === memberId;
}

export function mayRemovePeople(conversation: ConversationRecord, me: Member): boolean {
  return conversation.createdBy === me.id || me.role === 'owner';
}

export function mayRemoveAgent(
  conversation: ConversationRecord,
  addedBy: string | null | undefined,
  me: Member,
): boolean {
  return conversation.kind === 'dm' || addedBy === me.id || mayRemovePeople(conversation, me);
}

/** The agents that the person can set to work. A stand-in only ever answers for somebody. */
export function callableAgents({
  agents,
  canUseAgent,
}: Pick<WorkspaceContext, 'agents' | 'canUseAgent'>): Member[] {
  return callable(agents, canUseAgent);
}

/** Worked out once for the same agents: screens ask for them with every change of the workspace. */
const callable = memoized((agents: Member[], canUse: WorkspaceContext['canUseAgent']) =>
  agents.filter((agent) => canUse(agent) && agent.agent?.job !== 'stand_in'),
);

interface Mentioned {
  people: Member[];
  agents: Member[];
}

/** The people and agents that a text calls on although they wouldn't see it. */
export function outsidersMentioned(
  text: string,
  conversation: ConversationRecord | null | undefined,
  workspace: Pick<WorkspaceContext, 'people' | 'agents' | 'me' | 'canUseAgent'>,
): Mentioned {
  const handles = calledHandles(text);
  if (!conversation || !needsBringIn(conversation) || handles.size === 0) return { people: [], agents: [] };
  const { kind, memberIds, agents = [] } = conversation;
  const inside = new Set([workspace.me.id, ...memberIds, ...agents.map(({ memberId }) => memberId)]);
  const called = ({ id, handle }: Member) => handles.has(handle.toLowerCase()) && !inside.has(id);
  return {
    // Nobody can be added to a direct message.
    people: kind === 'room' ? workspace.people.filter(called) : [],
    agents: callableAgents(workspace).filter(called),
  };
}

/** Whose an agent is, in a word: "yours" or "Ben's". */
export function ownerLabel(
  agent: Member,
  { me, displayName }: Pick<WorkspaceContext, 'me' | 'displayName'>,
): string {
  const owner = agent.agent?.ownerMemberId;
  return owner === me.id ? 'yours' : `${firstName(displayName(owner))}'s`;
}
