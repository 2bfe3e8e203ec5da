import type { BotCardRecord } from '#/core/records/blocks';

/** A relay's card on an outside object, such as an issue or a deployment. */
export function BotCard(_: { card: BotCardRecord }) {
  return null;
}
