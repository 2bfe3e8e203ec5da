/*
 * Lets members bring agents into private rooms and direct messages, and send them away again. The
 * routes for rooms and direct messages differ only in the parameter that holds the id and meet in
 * the same two functions. An entry in the record's agents keeps who added the agent, which later
 * decides who may remove it, and visibleFrom, the time from which it may read. Null there means no
 * lower bound, and access to files goes by the same field.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { conflict, forbidden } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { checkedBody, post, postSystem } from '../messages/posting';
import type { Conversation } from '../state/space';
import { pushConversation, readable, refuseArchived, viewOf, writable } from './conversations';
import { usableAgent } from './rooms';

const RECENT = 20;

/** How much of a conversation an agent sees that is brought in. */
const SCOPES = {
  recent: `Sees the last ${RECENT} messages`,
  all: 'Sees the whole conversation',
  none: 'Sees messages from now on',
};

/** Agents that are brought into private rooms and direct messages. */
export function visitingAgentRoutes(routes: Router): void {
  routes.member('POST /api/rooms/:roomId/agents', (call) => bringIn(call, call.params.roomId));
  routes.member('POST /api/dms/:dmId/agents', (call) => bringIn(call, call.params.dmId));
  routes.member('DELETE /api/rooms/:roomId/agents/:agentId', (call) => sendAway(call, call.params.roomId));
  routes.member('DELETE /api/dms/:dmId/agents/:agentId', (call) => sendAway(call, call.params.dmId));
}

function bringIn({ space, me, fields }: MemberCall<never>, id: string): ConversationRecord {
  const conversation = writable(space, id, me);
  const { record } = conversation;
  if (record.kind === 'room' && !record.private) {
    throw conflict('Agents need no adding in a public room: mention one and it works here.');
  }
  const agent = usableAgent(space, fields.text('agentId'), me);
  const scope = fields.oneOf('scope', ['recent', 'all', 'none']);
  const brief = fields.optionalText('brief')?.trim();
  // An agent that is already in keeps its entry, so a different scope changes nothing then, while
  // a brief is still posted.
  if (!record.agents.some(({ memberId }) => memberId === agent.id)) {
    const visibleFrom = { all: null, none: space.now(), recent: recentFrom(conversation) }[scope];
    record.agents = [...record.agents, { memberId: agent.id, addedBy: me.id, visibleFrom }];
    pushConversation(space, conversation);
    const event = {
      event: 'agent_joined',
      actorId: me.id,
      agentId: agent.id,
      scopeLabel: SCOPES[scope],
    } as const;
    postSystem(space, conversation, event, `${agent.displayName} joined`);
  }
  // Posted in the caller's name and with a mention of the agent, after the agent has its entry.
  if (brief) {
    post(space, conversation, { body: checkedBody(`@${agent.handle} ${brief}`), authorMemberId: me.id });
  }
  return viewOf(space, conversation, me.id);
}

/**
 * Only entries of kind "message" count towards the limit. With 25 of them, at(-20) is the sixth,
 * and its time becomes the bound; with 20 or fewer the result is null, the same as for the whole
 * conversation.
 */
function recentFrom({ messages }: Conversation): string | null {
  const written = messages.filter(({ kind }) => kind === 'message');
  return written.length > RECENT ? (written.at(-RECENT)?.createdAt ?? null) : null;
}

function sendAway(call: MemberCall<'agentId'>, id: string): ConversationRecord {
  const { space, me, params } = call;
  const conversation = readable(space, id, me);
  refuseArchived(conversation);
  const { record } = conversation;
  const entry = record.agents.find(({ memberId }) => memberId === params.agentId);
  // May be undefined while the entry still exists, so the removal goes by the entry and the text
  // below has a fallback.
  const agent = space.members.get(params.agentId);
  if (entry) {
    if (!mayRemove(conversation, entry.addedBy, agent, me))
      throw forbidden("You can't remove that agent here.");
    record.agents = record.agents.filter((other) => other !== entry);
    // Otherwise the record would keep pointing at an agent that is no longer in its list.
    if (record.answerAgentId === entry.memberId) record.answerAgentId = null;
    pushConversation(space, conversation);
    const event = { event: 'agent_left', actorId: me.id, agentId: params.agentId } as const;
    postSystem(space, conversation, event, `${agent?.displayName ?? 'An agent'} left`);
  }
  return viewOf(space, conversation, me.id);
}

/**
 * Whoever added the agent may remove it anywhere. Beyond that, a direct message goes by who owns
 * the agent, and a room by its creator or a workspace owner, so owning the agent isn't enough in a
 * room.
 */
function mayRemove(
  { record }: Conversation,
  addedBy: string | null | undefined,
  agent: Member | undefined,
  me: Member,
): boolean {
  if (addedBy === me.id) return true;
  if (record.kind !== 'room') return agent?.agent?.ownerMemberId === me.id;
  return record.createdBy === me.id || me.role === 'owner';
}
