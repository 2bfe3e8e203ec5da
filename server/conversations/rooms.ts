/*
 * Registers the HTTP routes through which members browse, create, join, edit and leave rooms, and
 * add or remove people. A handler looks the conversation up, passes it through small guards that
 * throw a refusal, changes its record in place and then pushes it to clients, in some routes with
 * a system message after that. Membership lives in two places, the record's memberIds and the
 * seats kept per member, and the helpers at the end change both together.
 */
import type { PublicRoom } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { canUseAgent } from '#/core/workspace/rules';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { postSystem } from '../messages/posting';
import type { Conversation, Space } from '../state/space';
import {
  createConversation,
  GONE,
  isIn,
  pushConversation,
  readable,
  refuseArchived,
  seatOf,
  viewOf,
  writable,
} from './conversations';

const NAME_MAX = 40;
/**
 * Longer topics are cut to this length without an error, while names over their limit are refused.
 */
const TOPIC_MAX = 80;

export function roomRoutes(routes: Router): void {
  // A room without a name is listed with an empty string before the sort, so localeCompare has
  // text to work on.
  routes.member('GET /api/rooms/browse', ({ space, me }) =>
    openRooms(space)
      .map((conversation) => listed(conversation, me))
      .sort((a, b) => a.name.localeCompare(b.name)),
  );

  routes.member('POST /api/rooms', ({ space, me, fields }) => {
    // Name, people and agents are all checked before the conversation is created, so one bad id
    // refuses the request while no room exists yet.
    const name = freeRoomName(space, fields.text('name', 'Give it a name.'));
    const isPrivate = fields.flag('private');
    const people = fields.ids('memberIds').map((id) => personIn(space, id));
    // Checked for a public room too, although the list is dropped there: an agent that the caller
    // can't use refuses the request either way.
    const agents = fields.ids('agentIds').map((id) => usableAgent(space, id, me));
    // The Set drops repeats. When member a creates a room and sends a, b and b, memberIds becomes
    // [a, b], with the creator first.
    const conversation = createConversation(space, {
      kind: 'room',
      name,
      topic: topicFrom(fields.optionalText('topic')),
      private: isPrivate,
      createdBy: me.id,
      memberIds: [...new Set([me.id, ...people.map(({ id }) => id)])],
      // Agents work in public rooms without being added.
      agents: isPrivate ? agents.map(({ id }) => ({ memberId: id, addedBy: me.id, visibleFrom: null })) : [],
    });
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });

  routes.member('POST /api/rooms/:roomId/join', ({ space, me, params }) => {
    const conversation = found(space.conversations.get(params.roomId), GONE);
    // Joining twice is no error: the second call skips the block, posts nothing and gets the same
    // view back.
    if (!isIn(conversation, me.id)) {
      // A private or archived room gets the same refusal as an unknown id. The null stands in for
      // false, since found is about missing values.
      found(openRooms(space).includes(conversation) || null, GONE);
      // Seated before the push, so that the conversation sent out already lists the newcomer.
      seat(space, conversation, me);
      pushConversation(space, conversation);
      postSystem(space, conversation, { event: 'person_joined', actorId: me.id }, `${me.displayName} joined`);
    }
    return viewOf(space, conversation, me.id);
  });

  routes.member('PATCH /api/rooms/:roomId', ({ space, me, params, fields }) => {
    const conversation = room(writable(space, params.roomId, me));
    const { record } = conversation;
    // An unchanged name must not reach freeRoomName, which would count this very room as holding
    // the name and answer with a conflict.
    if (fields.has('name') && fields.text('name', 'Give it a name.') !== record.name) {
      record.name = freeRoomName(space, fields.text('name'));
    }
    // A topic that was not sent stays as it is, while one sent empty clears it.
    if (fields.has('topic')) record.topic = topicFrom(fields.optionalText('topic'));
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });

  routes.member('POST /api/rooms/:roomId/leave', ({ space, me, params }) => {
    const conversation = room(readable(space, params.roomId, me));
    unseat(space, conversation, me.id);
    // Leaving an archived room still unseats the person, but writes nothing into it.
    if (conversation.record.archivedAt) return;
    postSystem(space, conversation, { event: 'person_left', actorId: me.id }, `${me.displayName} left`);
  });

  routes.member('POST /api/rooms/:roomId/members', ({ space, me, params, fields }) => {
    const conversation = room(writable(space, params.roomId, me));
    // Every id is resolved before anyone is seated, so one unknown person refuses the whole
    // request. People who are in already are passed over.
    const added = fields
      .ids('memberIds')
      .map((id) => personIn(space, id))
      .filter(({ id }) => !isIn(conversation, id));
    if (added.length > 0) {
      for (const person of added) seat(space, conversation, person);
      pushConversation(space, conversation);
      const memberIds = added.map(({ id }) => id);
      postSystem(
        space,
        conversation,
        { event: 'people_added', actorId: me.id, memberIds },
        'People were added',
      );
    }
    return viewOf(space, conversation, me.id);
  });

  routes.member('DELETE /api/rooms/:roomId/members/:memberId', ({ space, me, params }) => {
    const conversation = room(readable(space, params.roomId, me));
    refuseArchived(conversation);
    // This holds for removing yourself as well; the leave route asks for no such right.
    if (conversation.record.createdBy !== me.id && me.role !== 'owner') {
      throw forbidden("Only the room's creator or a workspace owner can remove people.");
    }
    // If the person has already gone, nothing is pushed or posted and the caller gets the current
    // view.
    if (isIn(conversation, params.memberId)) {
      unseat(space, conversation, params.memberId);
      const memberIds = [params.memberId];
      postSystem(
        space,
        conversation,
        { event: 'people_removed', actorId: me.id, memberIds },
        'People were removed',
      );
    }
    return viewOf(space, conversation, me.id);
  });

  // Takes the caller off the observer list and leaves memberIds alone. There is no check of the
  // kind here, so it isn't limited to rooms.
  routes.member('POST /api/rooms/:roomId/step-in', ({ space, me, params }) => {
    const conversation = readable(space, params.roomId, me);
    refuseArchived(conversation);
    conversation.record.observerIds = conversation.record.observerIds.filter((id) => id !== me.id);
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });
}

/** The public rooms that anyone may join. */
function openRooms(space: Space): Conversation[] {
  // A room with any purpose set is left out here, though freeRoomName still counts its name as
  // taken.
  return [...space.conversations.values()].filter(
    ({ record }) => record.kind === 'room' && !record.private && !record.purpose && !record.archivedAt,
  );
}

function listed(conversation: Conversation, me: Member): PublicRoom {
  const { id, name, topic, memberIds } = conversation.record;
  return { id, name: name ?? '', topic, memberCount: memberIds.length, joined: isIn(conversation, me.id) };
}

/**
 * Hands its argument back so that it can wrap a lookup; any other kind of conversation ends in a
 * bad request.
 */
function room(conversation: Conversation): Conversation {
  if (conversation.record.kind !== 'room') throw badRequest('That only works in a room.');
  return conversation;
}

/**
 * The first and last characters must be a letter or a digit: "a" and "team-2" pass, "-team",
 * "team-" and "Team" don't.
 */
function freeRoomName(space: Space, name: string): string {
  if (!/^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/.test(name) || name.length > NAME_MAX) {
    throw badRequest(`Room names are lowercase letters, numbers and dashes, at most ${NAME_MAX} of them.`);
  }
  // Private rooms count too, so a name can be taken by a room that browsing doesn't show.
  // Archiving a room frees its name.
  const taken = [...space.conversations.values()].some(
    ({ record }) => record.kind === 'room' && record.name === name && !record.archivedAt,
  );
  if (taken) throw conflict(`#${name} is taken. Try another.`);
  return name;
}

/**
 * Trimmed before the cut, so leading blanks don't use up the length. Null gives an empty topic.
 */
function topicFrom(text: string | null): string {
  return (text ?? '').trim().slice(0, TOPIC_MAX);
}

/**
 * The id of an agent is refused just like an unknown one.
 */
export function personIn(space: Space, id: string): Member {
  const member = space.members.get(id);
  return found(member?.kind === 'human' ? member : null, "That person isn't in this workspace any more.");
}

export function usableAgent(space: Space, id: string, me: Member): Member {
  const agent = found(space.members.get(id), 'That agent was deleted.');
  if (!canUseAgent(agent, me)) throw forbidden(`${agent.displayName} isn't shared with you.`);
  return agent;
}

/** Whoever comes in starts with nothing unread. */
export function seat(space: Space, conversation: Conversation, person: Member): void {
  // Appends without looking for the id, which is why the routes above test isIn first.
  conversation.record.memberIds = [...conversation.record.memberIds, person.id];
  seatOf(conversation, person.id).lastReadAt = space.now();
}

/**
 * The member is off both lists by the time the conversation is pushed, so the removal event is
 * addressed to them by id. Deleting the seat also discards their read position and notify choice.
 */
export function unseat(space: Space, conversation: Conversation, memberId: string): void {
  const { record } = conversation;
  record.memberIds = record.memberIds.filter((id) => id !== memberId);
  record.observerIds = record.observerIds.filter((id) => id !== memberId);
  conversation.seats.delete(memberId);
  space.push({ type: 'conversation.removed', conversationId: record.id }, [memberId]);
  pushConversation(space, conversation);
}
