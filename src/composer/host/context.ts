/*
 * Gathers from the workspace what slash commands need to know, in two steps. `contextOf` describes
 * the conversation or thread while a line is being typed, and `environmentOf` holds what a
 * finished line is read against, such as the time and the people. Both find the agent of an agent
 * chat through `chatAgentOf`, so the two agree on it.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import type { WorkspaceContext } from '#/core/workspace/context';
import { languageTag } from '#/platform/locale';
import type { SlashContext, SlashEnv, SlashPerson, SlashPlace } from '../slash/types';
import { NO_FILE_STORAGE } from '../types';
import { decisionsAt } from './waiting';

/** What commands know of a conversation or thread while they are typed. */
export function contextOf(
  workspace: WorkspaceContext,
  conversation: ConversationRecord,
  threadRootId: string | null,
  running: number,
): SlashContext {
  const { state, capabilities, canManageAgent } = workspace;
  const agent = chatAgentOf(workspace, conversation);
  const { approvals, permissions } = decisionsAt(state, { roomId: conversation.id, threadRootId });
  return {
    place: placeOf(conversation),
    inThread: threadRootId !== null,
    roomId: conversation.id,
    decisions: approvals.length + permissions.length,
    running,
    canAttach: capabilities.files || NO_FILE_STORAGE,
    chatAgentName: agent?.displayName,
    chatRuntime: agent?.agent?.runtime ?? null,
    managesChatAgent: agent !== undefined && canManageAgent(agent),
  };
}

function placeOf({ kind, memberIds }: ConversationRecord): SlashPlace {
  // A direct conversation counts its members: three of them make it a 'group', two or fewer a
  // 'dm'.
  if (kind === 'dm') return memberIds.length > 2 ? 'group' : 'dm';
  return kind;
}

function chatAgentOf({ member }: WorkspaceContext, { kind, agentId }: ConversationRecord) {
  // `undefined` has two causes: the conversation isn't with an agent, or its agent isn't among the
  // known members. Callers treat both alike.
  return kind === 'agent' ? member(agentId) : undefined;
}

/** What a finished line is read with. */
export function environmentOf(workspace: WorkspaceContext, conversation: ConversationRecord): SlashEnv {
  return {
    now: new Date(),
    members: [...workspace.state.members.values()].filter(({ hidden }) => !hidden).map(personOf),
    meId: workspace.me.id,
    dayFirst: writesDayFirst(),
    chatAgentId: chatAgentOf(workspace, conversation)?.id,
    privateRoom: conversation.kind === 'room' && Boolean(conversation.private),
  };
}

export function personOf({ id, handle, displayName, kind }: Member): SlashPerson {
  return { id, handle, name: displayName, kind: kind === 'agent' ? 'agent' : 'human' };
}

function writesDayFirst(): boolean {
  try {
    const format = new Intl.DateTimeFormat(languageTag(), { day: 'numeric', month: 'numeric' });
    // Compares where the parts stand, not their text: en-US gives month, literal, day, so 2 < 0 is
    // false, and en-GB gives 0 < 2.
    const order = format.formatToParts(new Date(2000, 11, 31)).map(({ type }) => type);
    return order.indexOf('day') < order.indexOf('month');
  } catch {
    // `Intl` throws on a malformed language tag; dates are then read month first.
    return false;
  }
}
