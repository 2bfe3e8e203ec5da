import { selectsInside } from '#/platform/insideHeld';
import { useOfferedHold } from './pressable';

/** Whether words here can be selected. Of a message on a phone the sheet copies them, which opens when it's held down. */
export function useSelectable(): boolean {
  const held = useOfferedHold() !== undefined;
  return selectsInside || !held;
}
