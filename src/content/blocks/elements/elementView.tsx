import type { ComponentType } from 'react';
import type { BlockElement, BlockState } from '#/core/records/blocks';
import type { BlockContext, ElementValue } from '../types';
import { Checkboxes, Radio } from './boxes';
import { ButtonElement } from './button';
import { Menu, Overflow } from './menu';
import { Rating } from './rating';
import { Toggle } from './toggle';
import { DateInput, TextElement, TimeInput } from './typed';
import type { ElementProps } from './types';

const ELEMENTS: { [Type in BlockElement['type']]: ComponentType<ElementProps<Type>> } = {
  button: ButtonElement,
  overflow: Overflow,
  menu: Menu,
  datepicker: DateInput,
  timepicker: TimeInput,
  checkboxes: Checkboxes,
  radio: Radio,
  toggle: Toggle,
  rating: Rating,
  input: TextElement,
};

interface ElementViewProps {
  element: BlockElement;
  blockId: string;
  ctx: BlockContext;
  /** The element belongs to a form, and its value is sent with the form only. */
  inForm?: boolean;
}

/** Something to press, pick or fill in; nothing for a type that this client doesn't know. */
export function ElementView({ element, blockId, ctx, inForm = false }: ElementViewProps) {
  const Element =
    Object.hasOwn(ELEMENTS, element.type) && (ELEMENTS[element.type] as ComponentType<ElementProps>);
  if (!Element) return null;
  const id = element.action_id;
  const hold = (value: ElementValue) => ctx.setValues((values) => ({ ...values, [id]: value }));
  const act = (value?: ElementValue) => ctx.act(blockId, element, value);
  return (
    <Element
      // A relay can replace this element. Its open "Are you sure?" mustn't then count for the new one.
      key={id}
      element={element}
      value={Object.hasOwn(ctx.values, id) ? ctx.values[id] : undefined}
      disabled={!mayUse(element, ctx.state[blockId], ctx)}
      busy={ctx.busy.includes(`${blockId}/${id}`)}
      hold={hold}
      settle={(value) => {
        hold(value);
        if (!inForm) act(value);
      }}
      press={() => act()}
      roomId={ctx.message.roomId}
    />
  );
}

export function mayUse(
  element: BlockElement,
  { spent, used }: BlockState = {},
  { meId, meRole }: Pick<BlockContext, 'meId' | 'meRole'>,
): boolean {
  const { who, once, action_id: id } = element;
  const { people = [], owners = false } = who ?? {};
  const named = people.includes(meId) || (owners && meRole === 'owner');
  if ((people.length > 0 || owners) && !named) return false;
  if (spent?.includes(id) || (once && used?.[id]?.includes(meId))) return false;
  return !(element.type === 'button' && element.disabled);
}
