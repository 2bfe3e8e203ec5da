import { useEffect, useEffectEvent, useRef } from 'react';
import type { AcceptedEvent, BlockAnswerEvent } from '#/core/records/events';
import { useSourceValue } from '#/core/source';
import { blockAnswers, onAcceptedEvent } from '#/core/workspace/buses';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { showResult } from './blocks/acting';
import { OpenFormSheet, RelayFormSheet } from './blocks/formSheets';
import { heldStill } from './blocks/held';
import { readResult } from './blocks/results';
import type { FieldErrors, FormValues } from './blocks/types';
import { useMessageActionsApi } from './messageActions/api';
import { clearActionAnswers, closeActionForm, shownActions } from './messageActions/store';
import { useTakeIn } from './messageActions/takeIn';
import type { RelayForm } from './messageActions/types';

/** What messages' actions need for as long as the app is open: late answers, and the forms that answers open. */
export function MessageActionsHost() {
  useLateAnswers();
  useForgetting();
  const { meId, roomId } = useWorkspaceValue(({ me, state }) => ({
    meId: me.id,
    roomId: state.activeConversationId,
  }));
  // A form waits until its conversation is in front: a notification may have led to another one.
  const form = useSourceValue(shownActions, ({ open }) =>
    open.find((one) => one.viewerId === meId && one.roomId === roomId),
  );
  return (
    <>
      <OpenFormSheet roomId={roomId} />
      {form && <OpenRelayForm key={form.key} form={form} />}
    </>
  );
}

function OpenRelayForm({ form }: { form: RelayForm }) {
  const { key, modal, messageId, relay } = form;
  const api = useMessageActionsApi();
  const toast = useToast();
  const takeIn = useTakeIn();

  const submit = (values: FormValues): Promise<true | FieldErrors> =>
    api.submit(messageId, relay.id, { callbackId: modal.callback_id, values }).then(takeAnswer, (error) => {
      toast.fail(error);
      return {};
    });

  function takeAnswer(answer: unknown): true | FieldErrors {
    const result = readResult(answer) ?? {};
    const accepted = !result.error && !result.errors;
    // The relay answered with another form, which can only open once this one is closed.
    if (accepted && result.open) closeActionForm(key);
    takeIn(form, result);
    return accepted || (result.errors ?? {});
  }

  return <RelayFormSheet form={form} onClose={() => closeActionForm(key)} onSubmit={submit} />;
}

/** Shows answers that relays and agents send only after the call has ended. */
function useLateAnswers() {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const takeIn = useTakeIn();

  const onRelayAnswer = useEffectEvent((event: AcceptedEvent) => {
    if (event.type !== 'message_action.answer') return;
    const { messageId, roomId, relay } = event;
    const result = readResult(event.result);
    if (result) takeIn({ viewerId: workspaceNow().me.id, messageId, roomId, relay }, result, 'later');
  });
  const onBlockAnswer = useEffectEvent(({ messageId: id, result: answer }: BlockAnswerEvent) => {
    const result = readResult(answer);
    const message = heldStill(id) && workspaceNow().findMessage(id);
    if (message && result) showResult(message, result, toast);
  });

  useEffect(() => onAcceptedEvent((event) => onRelayAnswer(event)), []);
  useEffect(() => blockAnswers.subscribe((event) => onBlockAnswer(event)), []);
}

/** Forgets what relays answered in a conversation once the person opens another one. Going home keeps it. */
function useForgetting() {
  const active = useWorkspaceValue(({ state }) => state.activeConversationId);
  const last = useRef<string>(null);
  useEffect(() => {
    if (!active) return;
    if (last.current && last.current !== active) clearActionAnswers(last.current);
    last.current = active;
  }, [active]);
}
