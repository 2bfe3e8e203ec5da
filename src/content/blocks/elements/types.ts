import type { BlockElement, ElementOf } from '#/core/records/blocks';
import type { ElementValue } from '../types';

export interface ElementProps<Type extends BlockElement['type'] = BlockElement['type']> {
  element: ElementOf<Type>;
  /** What the person has picked or typed; absent until then. */
  value: ElementValue | undefined;
  disabled: boolean;
  /** The element's last action is on its way to the server. */
  busy: boolean;
  /** Keeps a value that isn't final. */
  hold: (value: ElementValue) => void;
  /** Keeps a final value, and sends it at once unless the element belongs to a form. */
  settle: (value: ElementValue) => void;
  /** What a button does. */
  press: () => void;
  /** The conversation that it stands in. */
  roomId: string;
}
