/*
 * Gathers the server calls behind the actions on a message: listing what a room offers, running an
 * action, submitting its form and proposing a page. The offered list is checked field by field
 * before it reaches the caller.
 */
import type { ActionResult } from '#/core/records/blocks';
import { type Check, listOf, recordOf, text } from '#/core/records/check';
import type { Calls } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';
import type { RelayMessageAction } from './types';

export function useMessageActionsApi() {
  return messageActionCalls(useCalls());
}

const asAction: Check<RelayMessageAction> = recordOf<RelayMessageAction>({
  id: text,
  relayId: text,
  relayName: text,
  label: text,
});
const asOffer = recordOf<{ actions: RelayMessageAction[] }>({ actions: listOf(asAction) });

function messageActionCalls({ send, read, answer }: Calls) {
  // The relay's id is encoded so that it stays one path segment: "a/b" becomes "a%2Fb".
  const of = (messageId: string, relayId: string) =>
    `/api/messages/${messageId}/message-actions/${encodeURIComponent(relayId)}`;
  return {
    list: (roomId: string) => read(asOffer, 'GET', `/api/rooms/${roomId}/message-actions`),
    // The click id is made per call, so calling this again counts as another press.
    run: (messageId: string, relayId: string, actionId: string) =>
      answer<ActionResult>([], 'POST', of(messageId, relayId), { actionId, clickId: newClickId() }),
    submit: (messageId: string, relayId: string, form: { callbackId: string; values: object }) =>
      answer<ActionResult>([], 'POST', `${of(messageId, relayId)}/submit`, form),
    /** Proposes a page made from the message. */
    saveToKnowledge: (messageId: string) => send('POST', `/api/messages/${messageId}/knowledge`),
  };
}

/** Tells the server whether the person pressed twice, or one press arrived twice. */
function newClickId(): string {
  // The time in base 36, then up to ten random characters; the slice starts at 2 to drop the
  // leading "0.".
  return Date.now().toString(36) + Math.random().toString(36).slice(2, 12);
}
