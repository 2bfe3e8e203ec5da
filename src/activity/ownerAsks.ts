/*
 * Needs no provider: `asks` and `waiting` are one shared empty array.
 */
import type { OwnerAsk } from '#/core/records/inbox';

const none: OwnerAsk[] = [];

export function useOwnerAsks(): { asks: OwnerAsk[]; waiting: OwnerAsk[] } {
  return { asks: none, waiting: none };
}
