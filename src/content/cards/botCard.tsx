import type { BotCardRecord } from '#/core/records/blocks';
import { Shielded } from '../blocks/blockView';
import { ClassicCard } from './classicCard';
import { CompactCard } from './compactCard';
import { cleanCard, isCompactCard } from './rules';

/** A relay's card on an outside object, such as an issue or a deployment. */
export function BotCard({ card }: { card: BotCardRecord }) {
  return (
    <Shielded item={card}>
      <CleanedCard card={card} />
    </Shielded>
  );
}

function CleanedCard({ card }: { card: BotCardRecord }) {
  const clean = cleanCard(card);
  return isCompactCard(clean) ? <CompactCard card={clean} /> : <ClassicCard card={clean} />;
}
