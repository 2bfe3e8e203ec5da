import type { ActionResult, Block, BlockElement, BlockModal } from '#/core/records/blocks';
import { type Check, listOf, recordOf, text } from '#/core/records/check';

/*
 * Reads what relays and agents answer before any of it shows. The forms in it open outside the messages,
 * where a malformed one would take the whole screen with it.
 */

/** What of an answer can be shown; undefined when that is nothing. */
export function readResult(answer: unknown): ActionResult | undefined {
  const fields = asFields(answer);
  const result: ActionResult = {
    error: text(fields?.error) || undefined,
    toast: text(fields?.toast) || undefined,
    private: asPrivate(fields?.private),
    open: asModal(fields?.open),
    errors: asErrors(fields?.errors),
  };
  return Object.values(result).some((part) => part !== undefined) ? result : undefined;
}

const asFields = recordOf<Record<string, unknown>>({});
const asBlock: Check<Block> = (value) =>
  recordOf<{ type: string }>({ type: text })(value) as Block | undefined;
const asBlocks = listOf(asBlock);

const asPrivate: Check<NonNullable<ActionResult['private']>> = (value) => {
  const fields = asFields(value);
  return fields && { text: text(fields.text), blocks: asBlocks(fields.blocks) };
};

const asModal: Check<BlockModal> = (value) => {
  const fields = asFields(value);
  if (!fields) return undefined;
  return {
    title: text(fields.title) ?? '',
    blocks: asBlocks(fields.blocks) ?? [],
    submit: text(fields.submit),
    callback_id: text(fields.callback_id) ?? '',
  };
};

const asErrors: Check<Record<string, string>> = (value) => {
  const errors = Object.entries(asFields(value) ?? {}).filter(([, error]) => text(error));
  return errors.length > 0 ? (Object.fromEntries(errors) as Record<string, string>) : undefined;
};

const asElement: Check<BlockElement> = (value) =>
  recordOf<{ type: string; action_id: string }>({ type: text, action_id: text })(value) as
    | BlockElement
    | undefined;

/** The elements of a block without what isn't one. */
export const elementsOf = (elements: unknown): BlockElement[] => listOf(asElement)(elements) ?? [];

/** The fields of a form that an answer has opened. */
export function fieldsOf({ blocks }: BlockModal): BlockElement[] {
  return blocks.flatMap((block) => {
    if (block.type === 'form') return elementsOf(block.fields);
    return block.type === 'actions' ? elementsOf(block.elements) : [];
  });
}
