import { useState } from 'react';
import type { BlockModal } from '#/core/records/blocks';
import { useSourceValue } from '#/core/source';
import { hashOf } from '#/core/text/hash';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';
import { useStillOpen } from '#/ui/stillOpen';
import { useToast } from '#/ui/toast';
import type { RelayForm } from '../messageActions/types';
import { useBlockContext } from './acting';
import { Shielded } from './blockView';
import { FormView } from './formView';
import { createHeld } from './held';
import { closeForm, type OpenForm, openForms } from './openForm';
import { BlockList, useReadOnlyContext } from './readOnly';
import { fieldsOf } from './results';
import type { BlockContext, ElementValue, ElementValues, FieldErrors, FormValues } from './types';

/** The form that an answer has opened, once the conversation of its message is the one on screen. */
export function OpenFormSheet({ roomId }: { roomId: string | null }) {
  const form = useSourceValue(openForms, (forms) => forms.find(({ message }) => message.roomId === roomId));
  return form ? <FormOfMessage key={form.key} form={form} /> : null;
}

function FormOfMessage({ form }: { form: OpenForm }) {
  const { key, message, modal, held } = form;
  const ctx = useBlockContext(message);
  const onClose = () => closeForm(key);
  return (
    <Sheet title={modal.title} onClose={onClose}>
      <ModalBody
        onClose={onClose}
        modal={modal}
        place={message.id}
        errors={ctx.errors}
        ctx={{ ...ctx, held }}
        onSubmit={(values) => ctx.submit({ callbackId: modal.callback_id }, values)}
      />
    </Sheet>
  );
}

interface RelayFormSheetProps {
  form: RelayForm;
  /** The sheet has gone. */
  onClose: () => void;
  /** Answers true once the relay took it, when the sheet closes, and else what is wrong with single fields. */
  onSubmit: (values: FormValues) => Promise<true | FieldErrors>;
}

/** A form in which a relay asks for details before it does what the person chose for a message. */
export function RelayFormSheet({ form, onClose, onSubmit }: RelayFormSheetProps) {
  const { modal, relay, messageId, roomId, errors } = form;
  const [held] = useState(createHeld);
  const ctx = useReadOnlyContext(messageId, roomId, held);
  return (
    <Sheet
      title={modal.title}
      sub={`Asked by ${relay.name}. What you enter is sent to it.`}
      onClose={onClose}
    >
      <ModalBody
        onClose={onClose}
        modal={modal}
        place={`${messageId}:${relay.id}`}
        errors={errors}
        ctx={{ ...ctx, errors }}
        onSubmit={onSubmit}
      />
    </Sheet>
  );
}

function touched(fields: Record<string, ElementValue | null>): ElementValues {
  const given = Object.entries(fields).filter((field): field is [string, ElementValue] => field[1] !== null);
  return Object.fromEntries(given);
}

/** Names a form by all its questions, in few letters: what was filled in is kept for the same ones only. */
function questionsOf(modal: BlockModal): string {
  // Initial values are left out: a time, for instance, may be another by now.
  const asked = JSON.stringify(modal, (name, value) => (name === 'initial' ? undefined : value));
  return `${modal.callback_id}:${hashOf(asked)}`;
}

interface ModalBodyProps extends Pick<RelayFormSheetProps, 'onClose' | 'onSubmit'> {
  modal: BlockModal;
  /** Who asks, and about what. */
  place: string;
  errors: FieldErrors;
  ctx: BlockContext;
}

function ModalBody({ modal, place, errors, ctx, onClose, onSubmit }: ModalBodyProps) {
  const { close, isClosing } = useSheet();
  const stillOpen = useStillOpen();
  const toast = useToast();
  const fields = fieldsOf(modal);
  const untouched = fields.map(({ action_id }): [string, ElementValue | null] => [action_id, null]);
  const form = useForm(`asked:${place}:${questionsOf(modal)}`, Object.fromEntries(untouched));
  const values = touched(form.fields);

  const submit = async (given: FormValues) => {
    let wrong: FieldErrors = {};
    const sending = form.send(async () => {
      const taken = await onSubmit(given);
      if (taken !== true) {
        wrong = taken;
        throw new Error();
      }
      // While another conversation is in front, there is no sheet to close.
      if (stillOpen()) close();
      else onClose();
    }, isClosing);
    await sending.catch(() => {
      // The person no longer sees the errors at the fields. What was filled in is there the next time.
      const [first] = Object.values(wrong);
      if (first && isClosing()) toast.fail(first);
    });
  };

  const shown = modal.blocks.filter(({ type }) => type !== 'form' && type !== 'actions');
  return (
    <Shielded item={modal}>
      <FormFields form={form} gap={12}>
        <BlockList blocks={shown} prefix="m" ctx={ctx} />
        <FormView
          fields={fields}
          submitText={modal.submit || 'Submit'}
          errors={errors}
          values={values}
          setValues={(change) => form.set((now) => change(touched(now)))}
          busy={form.busy}
          onSubmit={submit}
          ctx={ctx}
        />
      </FormFields>
    </Shielded>
  );
}
