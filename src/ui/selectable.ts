import { selectsInside } from '#/platform/insideHeld';
import { useOfferedHold } from './pressable';

/**
 * Whether words here can be selected. On a phone, holding a message opens its sheet instead, which copies the
 * words.
 */
export function useSelectable(): boolean {
  const held = useOfferedHold() !== undefined;
  return selectsInside || !held;
}
