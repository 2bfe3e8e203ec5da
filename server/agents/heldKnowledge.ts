/*
 * Lets a person share or discard the knowledge that was held for them. An entry stays in heldIn
 * until it is decided; decide then removes it and writes the outcome into the message that told of
 * it.
 */
import type { HeldKnowledge } from '#/core/records/runs';
import { found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { changed } from '../messages/posting';
import { perSpace } from '../state/space';

/** Knowledge that waits for the person whom an agent worked for. */
interface Held extends HeldKnowledge {
  /**
   * Only this member gets the entry listed and may decide about it.
   */
  requesterId: string;
  /** The message that tells the conversation of it. */
  messageId: string;
}

export const heldIn = perSpace(() => new Map<string, Held>());

export function heldKnowledgeRoutes(all: Router): void {
  const routes = all.needing('memory-review');
  routes.member('GET /api/knowledge/held', ({ space, me }): HeldKnowledge[] =>
    [...heldIn(space).values()]
      .filter(({ requesterId }) => requesterId === me.id)
      .map(({ requesterId: _, messageId: __, ...held }) => held),
  );
  routes.member('POST /api/knowledge/held/:heldId/share', (call) => decide(call, 'shared'));
  routes.member('POST /api/knowledge/held/:heldId/discard', (call) => decide(call, 'discarded'));
}

function decide({ space, me, params }: MemberCall<'heldId'>, status: 'shared' | 'discarded'): void {
  const held = heldIn(space).get(params.heldId);
  // Somebody else's entry gets the same refusal as one that is gone.
  const mine = found(held?.requesterId === me.id ? held : null, 'That was decided already.');
  // Once it is deleted, a second decision finds nothing, and the outcome lives on only in the
  // message.
  heldIn(space).delete(mine.id);
  const message = space.messages.get(mine.messageId);
  if (message?.system?.held) {
    message.system = { ...message.system, held: { ...message.system.held, status } };
    changed(space, message);
  }
  space.push({ type: 'knowledge.held' }, [me.id]);
}
