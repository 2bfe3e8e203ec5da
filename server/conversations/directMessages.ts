/*
 * Opens a direct message between the caller and the people named, returning the one they already
 * share or else creating and announcing it.
 */
import { badRequest } from '../http/refusal';
import type { Router } from '../http/router';
import type { Conversation, Space } from '../state/space';
import { createConversation, pushConversation, viewOf } from './conversations';
import { personIn } from './rooms';

export function directMessageRoutes(routes: Router): void {
  routes.member('POST /api/dms', ({ space, me, fields }) => {
    const others = fields.ids('memberIds').map((id) => personIn(space, id).id);
    // The Set drops repeated ids and the caller's own, so naming only oneself leaves one member,
    // which is allowed just where the space has notes.
    const memberIds = [...new Set([me.id, ...others])];
    if (memberIds.length === 1 && !space.has('notes')) throw badRequest('Pick someone to write to.');
    const existing = between(space, memberIds);
    if (existing) return viewOf(space, existing, me.id);
    const conversation = createConversation(space, {
      kind: 'dm',
      private: true,
      createdBy: me.id,
      memberIds,
    });
    pushConversation(space, conversation);
    return viewOf(space, conversation, me.id);
  });
}

/** The direct message that exactly these people have. */
function between(space: Space, memberIds: string[]): Conversation | undefined {
  // Neither list should hold duplicates: then equal length and every id present mean the same
  // people, in whatever order. Archived ones are passed over, so a new conversation is started
  // beside them.
  return [...space.conversations.values()].find(
    ({ record }) =>
      record.kind === 'dm' &&
      !record.purpose &&
      !record.archivedAt &&
      record.memberIds.length === memberIds.length &&
      memberIds.every((id) => record.memberIds.includes(id)),
  );
}
