/*
 * Checks the unchanging map against a plain `Map` over many steps, then by small cases: old
 * versions stay intact, branches don't mix, and a change that changes nothing returns the same
 * map.
 */
import { drop, mapOf, put } from './recordMap';

test('every version keeps what it held, whatever later versions do', () => {
  let map = mapOf<number>([]);
  const plain = new Map<string, number>();
  const versions: [ReadonlyMap<string, number>, [string, number][]][] = [];
  // A fixed seed gives the same steps in each run, so a failure can be repeated. The first draw is
  // 7 × 16807 = 117649, which makes the first key k49.
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % below;
  };
  for (let step = 0; step < 2000; step++) {
    const key = `k${random(150)}`;
    if (random(4) === 0) {
      map = drop(map, key);
      plain.delete(key);
    } else {
      map = put(map, key, step);
      plain.set(key, step);
    }
    if (step % 100 === 0) versions.push([map, [...plain]]);
  }
  versions.push([map, [...plain]]);
  for (const [version, held] of versions) {
    expect(new Map(version)).toEqual(new Map(held));
    expect(version.size).toBe(held.length);
    expect([...version.values()]).toEqual([...version].map(([, value]) => value));
    for (const [key, value] of held) expect(version.get(key)).toBe(value);
  }
});

test('two branches of one version go their own ways', () => {
  const trunk = mapOf([['a', 1]]);
  const left = put(trunk, 'left', 2);
  // Adding 'left' has lengthened the key list that it shares with the trunk, so 'right' must go on
  // with a copy of it.
  const right = put(put(trunk, 'right', 3), 'a', 4);
  expect([...trunk]).toEqual([['a', 1]]);
  expect([...left]).toEqual([
    ['a', 1],
    ['left', 2],
  ]);
  expect([...right]).toEqual([
    ['a', 4],
    ['right', 3],
  ]);
});

test('a replaced value keeps its place, an unchanged one the map', () => {
  const map = mapOf([
    ['a', 1],
    ['b', 2],
  ]);
  expect([...put(map, 'a', 3).keys()]).toEqual(['a', 'b']);
  expect(put(map, 'a', 1)).toBe(map);
  expect(drop(map, 'c')).toBe(map);
});
