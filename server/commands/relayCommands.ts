/*
 * Runs a relay's command for a member who may write in the room, and posts the answer there in the
 * relay's name unless it is private.
 */
import { writable } from '../conversations/conversations';
import { conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { programsIn } from '../integrations/programs';
import { post, threadIn } from '../messages/posting';

/** What relays do when somebody types their commands in a room that they are in. */
export function relayCommandRoutes(all: Router): void {
  const routes = all.needing('relays');
  routes.member('POST /api/relay-commands/:commandId/run', ({ space, me, params, fields }) => {
    const conversation = writable(space, fields.text('roomId'), me);
    const parentId = threadIn(space, conversation, fields.optionalText('threadId'));
    // The search covers the programs of the whole space, so whether the relay is in this room has
    // to be checked separately below.
    const program = found(
      programsIn(space).find(({ commands = [] }) => commands.some(({ id }) => id === params.commandId)),
      'That relay was deleted.',
    );
    const { relay, rooms = [], commands = [] } = program;
    if (!rooms.includes(conversation.record.id)) throw conflict(`${relay.name} isn't in this room.`);
    const command = commands.find(({ id }) => id === params.commandId);
    const answer = command?.run({ space, text: fields.optionalText('text')?.trim() ?? '' });
    // A private answer goes back to the caller alone. An answer that is posted is returned as
    // well.
    if (answer && !answer.private) post(space, conversation, { body: answer.text, parentId, bot: relay });
    return answer;
  });
}
