/*
 * Checks the arithmetic behind charts without rendering: values go through seriesOf, then into
 * scales, grid lines, bars, slices and paths. The expected numbers pin down the drawing's
 * proportions, so a change to its margins or height shows up here.
 */
import type { BlockOf } from '#/core/records/blocks';
import { lineThrough } from './path';
import { barScale, barsOf, gridOf, labelStep, lineScale, type Plot, pointsOf } from './plot';
import { seriesOf } from './series';
import { slicesOf } from './slices';

/**
 * Each list becomes one series, and the first list also supplies the labels, so its length sets
 * how many there are. The cast lets in values that the block's type forbids.
 */
const series = (...lists: unknown[][]) =>
  seriesOf(
    {
      labels: lists[0]?.map(String),
      series: lists.map((values) => ({ name: '', values })),
    } as unknown as BlockOf<'chart'>,
    () => '',
  );
const plot: Plot = { width: 336, left: 30, count: 3, top: 10, bottom: 0 };

test.each([
  ['a line', lineScale(series([10, 20]), undefined), 21.2, 8.8],
  ['a line below zero', lineScale(series([-5, 5]), undefined), 6.2, -6.2],
  ['a line close to zero', lineScale(series([0, 10]), undefined), 11.2, 0],
  ['a line without values', lineScale(series([null, 'x']), undefined), 0.12, 0],
  ['a line with bounds', lineScale(series([10, 20]), { min: 0, max: 50 }), 50, 0],
  ['bars', barScale(series([12, 37], [30, 1]), false, undefined), 40, 0],
  ['bars on top of each other', barScale(series([12, 37], [30, -9]), true, undefined), 50, 0],
  ['bars of nothing', barScale(series([0, null]), false, undefined), 1.5, 0],
])('the scale of %s', (_, scale, top, bottom) => {
  // Compared loosely because the margins are fractions: 10 to 20 gains 12% of its range, 1.2, at
  // either end. From 0 to 10 the bottom stays at 0 instead of falling to -1.2.
  expect(scale.top).toBeCloseTo(top);
  expect(scale.bottom).toBeCloseTo(bottom);
});

test.each([
  [{ top: 40, bottom: 0 }, [40, 27, 13, 0]],
  [{ top: 1.5, bottom: 0 }, [1.5, 1, 0.5, 0]],
  [{ top: 100, bottom: 98.5 }, [100, 99.5, 99, 98.5]],
  [{ top: 4, bottom: -0.2 }, [4, 3, 1, 0]],
])('the lines across %p', (scale, values) => {
  // Four lines lie a third of the range apart: 40 gives 26.67 and 13.33, written as 27 and 13. The
  // last case also needs a plain 0, as toEqual tells it from -0.
  expect(gridOf(scale).map(({ value }) => value)).toEqual(values);
});

test('thirteen labels are too many to write', () => {
  expect([labelStep(6), labelStep(7), labelStep(13)]).toEqual([1, 2, 3]);
});

test('bars stand beside each other, or on top of each other', () => {
  const [one, two] = [series([5, -1, 10], [5, 2, 'x']), { ...plot, top: 20 }];
  const heights = (isStacked: boolean) =>
    barsOf(one, two, isStacked).map(({ x, y, height }) => [x, y, height].map(Math.round));
  // With a top of 20, a value of 5 is 34 high and 10 is 68. Both -1 and 'x' leave a bar of height
  // 1.
  expect(heights(false)).toEqual([
    [65, 108, 34],
    [80, 108, 34],
    [165, 141, 1],
    [180, 128, 14],
    [265, 74, 68],
    [280, 141, 1],
  ]);
  // Stacked, the second bar keeps the x of the first and ends where that one starts: 108 - 34 =
  // 74.
  expect(heights(true).slice(0, 2)).toEqual([
    [65, 108, 34],
    [65, 74, 34],
  ]);
});

test('a pie has slices only for those with a share of it', () => {
  // Slices keep the place of their value in the full list, so skipped values don't shift the ones
  // after them.
  expect(slicesOf([5, 0, undefined, -3, 5], false).map(({ place }) => place)).toEqual([0, 4]);
  expect(slicesOf([0, 0], true)).toEqual([]);
  // The outer edge goes nearly the whole way round, and the inner edge back.
  expect(slicesOf([100], true)).toEqual([
    {
      place: 0,
      path: 'M75.000 15.000A60 60 0 1 1 74.994 15.000L74.996 37.000A38 38 0 1 0 75.000 37.000Z',
    },
  ]);
});

/** On a phone any other path ends the app. */
test('whatever agents give for a number, paths are made of numbers', () => {
  // Mixes text, NaN, infinities and numbers near the largest a double can hold, whose sums and
  // differences may overflow. The bounds add ranges that are empty, nearly empty or unreadable.
  const odd = series(['x', Number.NaN, 1e308, 4, null], [-1e308, {}, Number.POSITIVE_INFINITY, [1], 2]);
  for (const y of [undefined, { min: 3, max: 3 }, { min: 0, max: 1e-320 }, { min: Number.NaN, max: 'x' }]) {
    const bounds = y as BlockOf<'chart'>['y'];
    const across = { ...plot, count: 5 };
    const drawn = [
      ...odd.map((one) => lineThrough(pointsOf(one, { ...across, ...lineScale(odd, bounds) }))),
      ...barsOf(odd, { ...across, ...barScale(odd, true, bounds) }, true).map((bar) =>
        Object.values(bar).join(),
      ),
      ...odd.flatMap(({ values }) => slicesOf(values, true).map(({ path }) => path)),
    ];
    // The "e" catches exponents such as 1e+21, which toFixed writes for very large numbers.
    expect(drawn.join(' ')).not.toMatch(/NaN|Infinity|undefined|e/);
  }
});
