import type { HeldKnowledge } from '#/core/records/runs';

/** Knowledge that waits until the person shares or discards it. */
export function HeldCard(_: { item: HeldKnowledge }) {
  return null;
}
