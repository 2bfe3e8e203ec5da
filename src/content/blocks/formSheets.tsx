import { useState } from 'react';
import { View } from 'react-native';
import type { BlockModal } from '#/core/records/blocks';
import { useSource } from '#/core/source';
import { Sheet, useSheet } from '#/ui/sheet';
import type { RelayForm } from '../messageActions/types';
import { useBlockContext } from './acting';
import { Shielded } from './blockView';
import { FormView } from './formView';
import { createHeld } from './held';
import { closeForm, type OpenForm, openForm } from './openForm';
import { BlockList, useReadOnlyContext } from './readOnly';
import { fieldsOf } from './results';
import type { BlockContext, FormValues } from './types';

/** The form that an answer to something in a message has opened. */
export function OpenFormSheet() {
  const form = useSource(openForm);
  return form ? <FormOfMessage key={form.key} form={form} /> : null;
}

function FormOfMessage({ form }: { form: OpenForm }) {
  const { key, message, modal, held } = form;
  const ctx = useBlockContext(message);
  return (
    <Sheet title={modal.title} onClose={() => closeForm(key)}>
      <ModalBody
        modal={modal}
        errors={ctx.errors}
        ctx={{ ...ctx, held }}
        onSubmit={(values) => ctx.submit({ callbackId: modal.callback_id }, values)}
      />
    </Sheet>
  );
}

interface RelayFormSheetProps {
  form: RelayForm;
  /** It has gone. */
  onClose: () => void;
  /** Answers whether the relay took it: the sheet closes then. */
  onSubmit: (values: FormValues) => Promise<boolean>;
}

/** A form by which a relay asks for more before it does what it was asked to do with a message. */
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
      <ModalBody modal={modal} errors={errors} ctx={{ ...ctx, errors }} onSubmit={onSubmit} />
    </Sheet>
  );
}

interface ModalBodyProps {
  modal: BlockModal;
  errors: Readonly<Record<string, string>>;
  ctx: BlockContext;
  onSubmit: (values: FormValues) => Promise<boolean>;
}

function ModalBody({ modal, errors, ctx, onSubmit }: ModalBodyProps) {
  const { close } = useSheet();
  const shown = modal.blocks.filter(({ type }) => type !== 'form' && type !== 'actions');
  return (
    <Shielded item={modal}>
      <View style={{ gap: 12 }}>
        <BlockList blocks={shown} prefix="m" ctx={ctx} />
        <FormView
          formId={modal.callback_id}
          fields={fieldsOf(modal)}
          submitText={modal.submit || 'Submit'}
          errors={errors}
          onSubmit={async (values) => {
            if (await onSubmit(values)) close();
            // What was entered stays readable while the sheet goes.
            return false;
          }}
          ctx={ctx}
        />
      </View>
    </Shielded>
  );
}
