import type { BlockOf } from '#/core/records/blocks';
import { numberOf } from '../numbers';

export interface Series {
  name: string;
  colour: string;
  /** One for each label. */
  values: (number | undefined)[];
}

type ChartBlock = BlockOf<'chart'>;

/** The series of a chart as it is drawn: what isn't a number is missing, and so is what has no label. */
export function seriesOf(
  { labels, series }: ChartBlock,
  colourOf: (tone: string | undefined, place: number) => string,
): Series[] {
  return series.map(({ name, values, tone }, place) => ({
    name,
    colour: colourOf(tone, place),
    values: labels.map((_, i) => numberOf(values[i])),
  }));
}
