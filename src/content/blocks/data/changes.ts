import type { BlockOf } from '#/core/records/blocks';
import { numberOf } from './numbers';

type Compared = Pick<BlockOf<'comparison'>['items'][number], 'before' | 'after' | 'good'>;

/** "+12%", and whether that is welcome. A change from 0 has no percentage, and reads "+0%". */
export function changeOf({ before, after, good = 'up' }: Compared) {
  const from = numberOf(before) ?? 0;
  const to = numberOf(after) ?? 0;
  const percent = from === 0 ? 0 : Math.round(((to - from) / Math.abs(from)) * 100);
  return {
    words: `${percent < 0 ? '−' : '+'}${Math.abs(percent)}%`,
    isGood: good === 'down' ? to <= from : to >= from,
  };
}
