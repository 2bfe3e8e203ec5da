/*
 * Archives, restores and deletes rooms and group direct messages. The handlers that change
 * something resolve the conversation with readable, so outsiders are refused as if it didn't
 * exist, and then pass it through managedRoom or startedGroup for the right to manage it. The
 * shared work is in archive, restore and deleteConversation; the first and last of these stop the
 * conversation's runs before anything else. A room has to be archived before it can be deleted,
 * while a group can be deleted directly.
 */
import type { Member } from '#/core/records/workspace';
import { note } from '../account/audit';
import { stopRuns } from '../agents/runs';
import { removeFilesIn } from '../files/removal';
import { badRequest, conflict, forbidden } from '../http/refusal';
import type { Router } from '../http/router';
import type { Conversation, Space } from '../state/space';
import { isIn, pushConversation, readable, viewOf } from './conversations';

/** Archiving, restoring and deleting rooms and group conversations. */
export function lifecycleRoutes(all: Router): void {
  const rooms = all.needing('room-archive');
  const groups = all.needing('dm-archive');

  rooms.member('POST /api/rooms/:roomId/archive', ({ space, me, params }) => {
    const conversation = managedRoom(readable(space, params.roomId, me), me);
    if (conversation.record.autoJoin) throw conflict("Everyone is in this room, so it can't be archived.");
    return archive(space, conversation, me);
  });

  rooms.member('POST /api/rooms/:roomId/restore', ({ space, me, params }) => {
    const conversation = managedRoom(readable(space, params.roomId, me), me);
    const { name } = conversation.record;
    // Archived rooms don't hold on to their names, so another room may have taken this one's in
    // the meantime.
    const taken = [...space.conversations.values()].some(
      ({ record }) => record.kind === 'room' && record.name === name && !record.archivedAt,
    );
    // A room that isn't archived finds itself in the search above. Testing archivedAt keeps it
    // from being refused because of its own name.
    if (conversation.record.archivedAt && taken) {
      throw conflict(`There is another #${name} now. Rename that one first.`);
    }
    return restore(space, conversation, me);
  });

  rooms.member('DELETE /api/rooms/:roomId', ({ space, me, params, fields }) => {
    const conversation = managedRoom(readable(space, params.roomId, me), me);
    const { name, archivedAt } = conversation.record;
    if (!archivedAt) throw conflict('Archive the room before you delete it.');
    // Outer spaces and one leading # are forgiven, so " #design " confirms design. Upper and lower
    // case must match.
    if (fields.optionalText('confirmName')?.trim().replace(/^#/, '') !== name) {
      throw badRequest("That isn't the room's name.");
    }
    deleteConversation(space, conversation);
  });

  groups.member('GET /api/dms/archived', ({ space, me }) =>
    [...space.conversations.values()]
      .filter((c) => c.record.kind === 'dm' && c.record.archivedAt && isIn(c, me.id))
      .map((c) => viewOf(space, c, me.id)),
  );

  groups.member('POST /api/dms/:dmId/archive', ({ space, me, params }) => {
    const group = startedGroup(readable(space, params.dmId, me), me);
    note(space, { action: 'conversation.archived', actorId: me.id });
    return archive(space, group, me);
  });

  groups.member('POST /api/dms/:dmId/restore', ({ space, me, params }) => {
    const group = startedGroup(readable(space, params.dmId, me), me);
    note(space, { action: 'conversation.restored', actorId: me.id });
    return restore(space, group, me);
  });

  groups.member('DELETE /api/dms/:dmId', ({ space, me, params }) => {
    const group = startedGroup(readable(space, params.dmId, me), me);
    note(space, { action: 'conversation.deleted', actorId: me.id });
    deleteConversation(space, group);
  });
}

/**
 * Conversations with a purpose are refused even to the creator and to owners.
 */
function managedRoom(conversation: Conversation, me: Member): Conversation {
  const { kind, purpose, createdBy } = conversation.record;
  if (kind !== 'room' || purpose || (createdBy !== me.id && me.role !== 'owner')) {
    throw forbidden("Only the room's creator or a workspace owner can do that.");
  }
  return conversation;
}

function startedGroup(conversation: Conversation, me: Member): Conversation {
  const { kind, purpose, createdBy, memberIds } = conversation.record;
  // The count includes the person who started it, so a group has at least two others. Unlike with
  // rooms, being a workspace owner gives no right here.
  if (kind !== 'dm' || purpose || memberIds.length < 3 || createdBy !== me.id) {
    throw forbidden('Only the person who started this group conversation can do that.');
  }
  return conversation;
}

function archive(space: Space, conversation: Conversation, me: Member): unknown {
  stopRunsIn(space, conversation.record.id);
  // Archiving again keeps the first time.
  conversation.record.archivedAt ??= space.now();
  pushConversation(space, conversation);
  return viewOf(space, conversation, me.id);
}

function stopRunsIn(space: Space, conversationId: string): void {
  // Picks the runs by their room and writes one audit note for each one that was stopped, naming
  // the agent and the person who asked.
  for (const { agentMemberId: agentId, requestedBy: requesterId } of stopRuns(
    space,
    ({ roomId }) => roomId === conversationId,
  )) {
    note(space, { action: 'run.stopped_conversation_closed', agentId, requesterId });
  }
}

function restore(space: Space, conversation: Conversation, me: Member): unknown {
  conversation.record.archivedAt = null;
  pushConversation(space, conversation);
  return viewOf(space, conversation, me.id);
}

function deleteConversation(space: Space, conversation: Conversation): void {
  // The member list is read up front because it is needed at the end, when the conversation is no
  // longer in the space.
  const { id, memberIds } = conversation.record;
  stopRunsIn(space, id);
  removeFilesIn(space, id);
  // Messages are also indexed by id for the whole space. Without this loop they could still be
  // found there after their conversation is gone.
  for (const message of conversation.messages) space.messages.delete(message.id);
  space.conversations.delete(id);
  // Sent last, so that members are told only once the conversation has been removed.
  space.push({ type: 'conversation.removed', conversationId: id }, memberIds);
}
