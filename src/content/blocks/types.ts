import type { ComponentType } from 'react';
import type { Block, BlockElement, BlockOf, BlockState } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import type { Held } from './held';

/** What is held for an element: one text, or several where several can be chosen. */
export type ElementValue = { value: string; values?: undefined } | { values: string[]; value?: undefined };

export type ElementValues = Readonly<Record<string, ElementValue>>;

/** What a form sends for each field. An untouched field sends its initial value. */
export type FormValues = Record<string, unknown>;

/** What the server had to say of single fields, by action id. */
export type FieldErrors = Readonly<Record<string, string>>;

/** A form that stands in a message, or the one that an answer has opened. */
export type FormTarget =
  { blockId: string; callbackId?: undefined } | { callbackId: string; blockId?: undefined };

/** What members do together in a block. */
export type BlockChange =
  | { op: 'claim' }
  | { op: 'rsvp'; answer: 'going' | 'maybe' | 'no' }
  | { op: 'answer'; values: FormValues }
  | { op: 'vote'; options: number[] }
  | { op: 'check'; item: string; done: boolean }
  | { op: 'approve' }
  | { op: 'reject'; reason?: string };

/** What every block and element knows of the message that it stands in, and can do there. */
export interface BlockContext {
  message: MessageRecord;
  /** By block id. Only the server writes it. */
  state: Readonly<Record<string, BlockState>>;
  /** By action id. */
  values: ElementValues;
  setValues(change: (values: ElementValues) => ElementValues): void;
  /** What a block keeps for itself until the conversation is left: see `useHeld`. */
  held: Held;
  /** The actions on their way, each as "<block id>/<action id>". */
  busy: readonly string[];
  act(blockId: string, element: BlockElement, value?: ElementValue): void;
  /** Answers whether the server took the change. If not, the person has already been told why. */
  change(blockId: string, change: BlockChange): Promise<boolean>;
  /** Answers true once the server took the form, else which fields are wrong. Other errors were shown. */
  submit(target: FormTarget, values: FormValues): Promise<true | FieldErrors>;
  errors: FieldErrors;
  meId: string;
  meRole: string | undefined;
}

export interface BlockProps<Type extends Block['type'] = Block['type']> {
  block: BlockOf<Type>;
  blockId: string;
  ctx: BlockContext;
}

/** How each of these kinds is drawn. */
export type BlockKinds<Type extends Block['type'] = Block['type']> = {
  [Kind in Type]: ComponentType<BlockProps<Kind>>;
};
