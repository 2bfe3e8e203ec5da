import type { BotCardRecord } from '#/core/records/blocks';

/** Whether the card has any part that only the compact layout shows. */
export function isCompactCard(card: BotCardRecord): boolean {
  return Boolean(
    card.eyebrow || card.state || card.meta?.length || card.body || card.items?.length || card.code,
  );
}
