import { createBus } from '#/core/bus';
import type { BlockModal } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import type { Source } from '#/core/source';
import { newKey } from '../newKey';
import { createHeld, type Held, onPlaceLeft } from './held';

/** A form that an answer has opened. It's kept outside its message's row, which the list may take away. */
export interface OpenForm {
  key: number;
  message: MessageRecord;
  modal: BlockModal;
  held: Held;
}

const changes = createBus();
let forms: readonly OpenForm[] = [];

function change(next: readonly OpenForm[]): void {
  forms = next;
  changes.emit();
}

/** One shows at a time in each conversation: those of other messages wait until it is closed. */
export const openForms: Source<readonly OpenForm[]> = { current: () => forms, subscribe: changes.subscribe };

/** Opens a form, in place of one that the same message has open. */
export function showForm(message: MessageRecord, modal: BlockModal): void {
  const form = { key: newKey(), message, modal, held: createHeld() };
  const replaces = forms.some((other) => other.message.id === message.id);
  change(
    replaces ? forms.map((other) => (other.message.id === message.id ? form : other)) : [...forms, form],
  );
}

export function closeForm(key: number): void {
  change(forms.filter((form) => form.key !== key));
}

onPlaceLeft((conversationId) => change(forms.filter(({ message }) => message.roomId !== conversationId)));
