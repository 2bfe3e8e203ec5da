export type Chance = ReturnType<typeof createChance>;

/** Random choices, the same ones for the same seed. */
export function createChance(seed: number) {
  let state = Math.imul(seed, 2654435761);
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  /** A whole number from 0 up to, and without, `limit`. */
  const below = (limit: number) => Math.floor(next() * limit);
  return {
    /** A number from 0 up to, and without, 1. */
    next,
    below,
    pick: <T>(list: T[]): T | undefined => list[below(list.length)],
    /** Does one of these, each as often as its number says. */
    do(acts: [number, () => unknown][]): void {
      let at = next() * acts.reduce((sum, [weight]) => sum + weight, 0);
      acts.find(([weight]) => {
        at -= weight;
        return at < 0;
      })?.[1]();
    },
  };
}
