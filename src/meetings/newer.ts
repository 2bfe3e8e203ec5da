import type { Meeting } from '#/core/records/meetings';

/** Of two copies of a meeting the one that was changed last: answers and events overtake each other. */
export function newer(held: Meeting, other: Meeting): Meeting {
  return other.updatedAt >= held.updatedAt ? other : held;
}
