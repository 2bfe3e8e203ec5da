/*
 * Lists what relays offer to do with a message and runs the one a member picks. Both POST routes
 * end in ask, which settles the message, the member's right to write, the relay and its handler in
 * that order, so a refusal comes before any handler runs. What the handler returns is the reply to
 * the call.
 */
import type { ActionResult } from '#/core/records/blocks';
import { readable, writable } from '../conversations/conversations';
import { found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { programOf, programsIn } from '../integrations/programs';
import { readableMessage } from './routes';

/** What relays do with any message of a room, when somebody sends it to them. */
export function relayActionRoutes(all: Router): void {
  const routes = all.needing('message-actions');

  routes.member('GET /api/rooms/:roomId/message-actions', ({ space, me, params }) => {
    // Called for its refusal alone: the result goes unused, and the offers don't depend on the
    // room.
    readable(space, params.roomId, me);
    const actions = programsIn(space).flatMap(({ relay, offers = [] }) =>
      offers.map((offer) => ({ ...offer, relayId: relay.id, relayName: relay.name })),
    );
    return { actions };
  });

  // The first step sends no form, so values is empty. A submit finds its handler in the same
  // answers, by callbackId.
  routes.member('POST /api/messages/:messageId/message-actions/:relayId', (call) =>
    ask(call, call.fields.text('actionId'), {}),
  );
  routes.member('POST /api/messages/:messageId/message-actions/:relayId/submit', (call) =>
    ask(call, call.fields.text('callbackId'), call.fields.record('values')?.values ?? {}),
  );
}

function ask(
  call: MemberCall<'messageId' | 'relayId'>,
  id: string,
  values: Record<string, unknown>,
): ActionResult {
  const { space, me, params } = call;
  const { message, conversation } = readableMessage(call, params.messageId);
  writable(space, conversation.record.id, me);
  const { relay, answers } = found(programOf(space, params.relayId), 'That relay was deleted.');
  const answer = found(answers[id], "That relay doesn't do this anymore.");
  // For a result that comes after the reply: it is pushed to the asking member only, not to the
  // room.
  const later = (ms: number, result: ActionResult) =>
    space.world.later(ms, () =>
      space.push(
        {
          type: 'message_action.answer',
          messageId: message.id,
          roomId: message.roomId,
          relay: { id: relay.id, name: relay.name },
          result,
        },
        [me.id],
      ),
    );
  return answer({ space, me, message, values, later });
}
